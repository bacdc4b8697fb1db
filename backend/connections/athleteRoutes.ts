import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { DiscoveredAthlete, InvitationInfo } from '@/features/sharing/model/athleteConnection';
import { requireSession } from '../accounts/sessions';
import type { SignInContext } from '../accounts/signInContext';
import { hashToken } from '../accounts/tokens';
import { findUser, preferencesOf, wantsNews } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import { callersNetwork } from '../http/callersNetwork';
import { countRequest, limitRequests } from '../http/limitRequests';
import { notFound, Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { requestMail } from '../mail/connectionMails';
import { mailedName, mailedText } from '../mail/mailedText';
import { sendUnnoticed } from '../mail/sendMail';
import { changeAsUser, type Turn } from '../sync/changeAsUser';
import { endedStatuses } from '../sync/heldBackAthletes';
import { emailLookup } from '../sync/placement';
import { connect, endConnection, findFormer, forgetExpired } from './changeConnection';
import {
  answeredConnection,
  type ConnectionRow,
  connectionsIn,
  fullName,
  readConnections,
} from './readConnections';

const connectionRequest = z.object({ athlete_id: z.string().min(1).max(100) });
const params = z.object({ id: z.string().min(1).max(100) });
const ofToken = z.object({ token: z.string().min(1).max(200) });

const ownProfile: Texts = {
  en: 'You keep this profile yourself. The athlete has to accept with their own account.',
  cs: 'Tento profil vedete vy. Pozvánku musí přijmout sportovec ze svého účtu.',
  de: 'Dieses Profil führen Sie selbst. Der Athlet muss mit seinem eigenen Konto annehmen.',
  pl: 'Ten profil prowadzisz Ty. Zawodnik musi przyjąć zaproszenie ze swojego konta.',
  fr: 'Vous tenez ce profil vous-même. L’athlète doit accepter avec son propre compte.',
};

const takenBack: Texts = {
  en: 'This invitation was taken back, used or has expired. Ask your coach for a new one.',
  cs: 'Pozvánka už neplatí: trenér ji vzal zpět, vypršela nebo ji někdo přijal. Požádejte ho o novou.',
  de: 'Diese Einladung gilt nicht mehr: Sie wurde zurückgezogen, angenommen oder ist abgelaufen. Bitten Sie Ihren Trainer um eine neue.',
  pl: 'To zaproszenie zostało wycofane, wykorzystane lub wygasło. Poproś trenera o nowe.',
  fr: 'Cette invitation a été retirée, a déjà servi ou a expiré. Demandez-en une nouvelle à votre entraîneur.',
};

/** The athlete's side: whoever a coach keeps a profile of can be connected with it. */
export function addMyConnections(api: Api, context: SignInContext): void {
  const { database } = context;

  api.get('/my-connections', async (request) => {
    const { userId } = await requireSession(database, request);
    return { data: await readConnections(database, userId) };
  });

  api.get('/my-connections/discover', async (request) => {
    const { userId } = await requireSession(database, request);
    return { data: await findOfferedProfiles(database, userId) };
  });

  api.post('/my-connections/request', { schema: { body: connectionRequest } }, async (request) => {
    const { athlete_id } = request.body;
    const { data, isNew, userId } = await changeAsUser(database, request, async (turn) => {
      const { transaction, session } = turn;
      const offered = await findOfferedProfiles(transaction, session.userId);
      const isOffered = offered.some(({ id }) => id === athlete_id);
      if (isOffered) {
        await findFormer(turn, athlete_id, session.userId);
        await forgetExpired(turn, athlete_id);
        const connection = { id: randomUUID(), athlete_id, user_id: session.userId };
        await transaction
          .insertInto('connections')
          .values({ ...connection, status: 'pending', initiated_by: 'athlete' })
          .execute();
      }
      // There already when the first answer was lost.
      const connections = await readConnections(transaction, session.userId);
      const made = connections.find((connection) => connection.athlete_id === athlete_id);
      if (!made) throw new Refusal(404, notFound);
      return { data: made, isNew: isOffered, userId: session.userId };
    });
    // Whoever takes a request back and asks again fills no mailbox.
    const asked = `requests of ${userId} for ${athlete_id}`;
    const isFirst =
      isNew && (await countRequest(database, asked, { limit: 1, seconds: 3600 })) === 0;
    if (isFirst) await tellCoach(context, athlete_id, userId);
    return { data };
  });

  api.post('/my-connections/accept', { schema: { body: ofToken } }, async (request) => {
    const { userId } = await requireSession(database, request);
    await limitRequests(database, `invitations taken by ${userId}`, { limit: 30, seconds: 600 });
    return changeAsUser(database, request, async (turn) => {
      const row = await findByToken(turn.transaction, request.body.token);
      // Whoever has taken it gets the same answer again.
      const isTaken = row?.status === 'accepted' && row.user_id !== userId;
      if (!row || isTaken) throw new Refusal(404, takenBack);
      return { data: await accept(turn, row) };
    });
  });

  api.post('/my-connections/:id/accept', { schema: { params } }, (request) =>
    changeAsUser(database, request, async (turn) => {
      const row = await findInvitation(turn, request.params.id);
      if (!row) throw new Refusal(404, takenBack);
      return { data: await accept(turn, row) };
    }),
  );

  api.post('/my-connections/:id/reject', { schema: { params } }, async (request, reply) => {
    await changeAsUser(database, request, async (turn) => {
      const row = await findInvitation(turn, request.params.id);
      if (row?.status === 'pending') await endConnection(turn, row);
    });
    return reply.status(204).send();
  });

  api.delete('/my-connections/:id', { schema: { params } }, async (request, reply) => {
    await changeAsUser(database, request, async (turn) => {
      const { userId } = turn.session;
      const row = await connectionsIn(turn.transaction)
        .where('connections.id', '=', request.params.id)
        .executeTakeFirst();
      if (!row) return;
      if (row.user_id !== userId && row.owner_id !== userId) throw new Refusal(404, notFound);
      await endConnection(turn, row);
    });
    return reply.status(204).send();
  });

  // Whoever holds a link may have no account yet.
  api.get('/athlete-invite/:token', { schema: { params: ofToken } }, async (request) => {
    const origin = `invitations read from ${callersNetwork(request)}`;
    await limitRequests(database, origin, { limit: 100, seconds: 600 });
    const row = await findByToken(database, request.params.token);
    if (row?.status !== 'pending') throw new Refusal(404, notFound);
    const answer: InvitationInfo = {
      athlete_name: fullName(JSON.parse(row.data)),
      coach_name: row.coach_name,
    };
    return answer;
  });
}

function findByToken(database: Database, token: string) {
  return connectionsIn(database)
    .where('connections.token_hash', '=', hashToken(token.trim()))
    .executeTakeFirst();
}

/** Of those in the user's list: it went to the address that the account has confirmed. */
async function findInvitation(
  { transaction, session }: Turn,
  id: string,
): Promise<ConnectionRow | undefined> {
  const listed = await readConnections(transaction, session.userId);
  if (!listed.some((each) => each.id === id && each.initiated_by === 'coach')) return undefined;
  return connectionsIn(transaction).where('connections.id', '=', id).executeTakeFirst();
}

async function accept(turn: Turn, row: ConnectionRow) {
  const { transaction, session } = turn;
  if (row.owner_id === session.userId) throw new Refusal(422, ownProfile);
  if (row.status === 'pending') await connect(turn, row, session.userId);
  const accepted = connectionsIn(transaction).where('connections.id', '=', row.id);
  return answeredConnection(await accepted.executeTakeFirstOrThrow());
}

/** Or nobody would notice the request. */
async function tellCoach(
  { database, sendMail, publicUrl }: SignInContext,
  athleteId: string,
  userId: string,
): Promise<void> {
  const row = await connectionsIn(database)
    .where('connections.athlete_id', '=', athleteId)
    .where('connections.user_id', '=', userId)
    .executeTakeFirst();
  if (!row) return;
  const coach = await findUser(database, row.owner_id);
  if (!wantsNews(coach, 'sharing_connections')) return;
  const { language = 'en' } = preferencesOf(coach);
  const letter = {
    coach: coach.name,
    name: mailedName(row.name!),
    email: row.email!,
    athlete: mailedText(fullName(JSON.parse(row.data))),
    link: `${publicUrl()}/athletes/${athleteId}/connection-request`,
  };
  sendUnnoticed(sendMail, { to: coach.email, ...requestMail(language, letter) });
}

/** Athletes whom coaches keep under the user's e-mail address, which the user has confirmed. */
async function findOfferedProfiles(
  database: Database,
  userId: string,
): Promise<DiscoveredAthlete[]> {
  const user = await findUser(database, userId);
  if (!preferencesOf(user).email_verified) return [];
  const now = new Date().toISOString();
  const rows = await database
    .selectFrom('records')
    .innerJoin('users', 'users.id', 'records.owner_id')
    .select(['records.id', 'records.data', 'users.name as coach_name'])
    .where('records.type', '=', 'athlete')
    .where('records.lookup', '=', emailLookup(user.email))
    .where('records.deleted_at', 'is', null)
    .where('records.owner_id', '!=', userId)
    // A profile has one connection at most.
    .where(({ exists, not, selectFrom }) =>
      not(
        exists(
          selectFrom('connections')
            .select('id')
            .whereRef('athlete_id', '=', 'records.id')
            .where('status', 'not in', endedStatuses)
            .where(({ eb, or }) => or([eb('expires_at', 'is', null), eb('expires_at', '>', now)])),
        ),
      ),
    )
    .execute();
  return rows.map(({ id, data, coach_name }) => {
    const { firstname = null, lastname = null } = JSON.parse(data);
    return { id, firstname, lastname, full_name: fullName({ firstname, lastname }), coach_name };
  });
}
