import { randomUUID } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { typedEmail } from '../accounts/emailAddress';
import { decrypt, encrypt } from '../accounts/secretKey';
import { requireSession } from '../accounts/sessions';
import type { SignInContext } from '../accounts/signInContext';
import { hashToken, newToken } from '../accounts/tokens';
import { findUser, findUserByEmail, preferencesOf } from '../accounts/users';
import { limitRequests, uncountRequest } from '../http/limitRequests';
import { notFound, Refusal, refuseField, requestLanguage, type Texts } from '../http/refusal';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import type { Api } from '../http/validation';
import { invitationMail } from '../mail/connectionMails';
import { limitMailsTo } from '../mail/limitMailsTo';
import { mailedName } from '../mail/mailedText';
import { changeAsUser, type Turn } from '../sync/changeAsUser';
import { findFormer, forgetExpired } from './changeConnection';
import { answeredToCoach, connectionOf, requireOwnAthlete } from './coachConnection';
import type { ConnectionRow } from './readConnections';

const params = z.object({ id: z.string().min(1).max(100) });
const invitation = z.object({ email: typedEmail });

const INVITATION_MS = 30 * 86_400_000;

const invitedAlready: Texts = {
  en: 'An invitation is pending already.',
  cs: 'Jedna pozvánka už čeká.',
  de: 'Es gibt schon eine offene Einladung.',
  pl: 'Jedno zaproszenie już oczekuje.',
  fr: 'Une invitation attend déjà.',
};
const connectedAlready: Texts = {
  en: 'Somebody is connected with this profile or has asked to be.',
  cs: 'S tímto profilem už je někdo propojen, nebo o to požádal.',
  de: 'Mit diesem Profil ist schon jemand verbunden oder hat darum gebeten.',
  pl: 'Z tym profilem ktoś jest już połączony lub o to poprosił.',
  fr: 'Quelqu’un est déjà relié à ce profil ou l’a demandé.',
};
const ownAddress: Texts = {
  en: 'This is your own address.',
  cs: 'To je vaše vlastní adresa.',
  de: 'Das ist Ihre eigene Adresse.',
  pl: 'To Twój własny adres.',
  fr: 'C’est votre propre adresse.',
};

/** The owner of a profile invites by mail whoever it is about. */
export function addInvitations(api: Api, context: SignInContext): void {
  const { database, secretKey } = context;

  const newInvitation = () => {
    const token = newToken();
    return { token: encrypt(token, secretKey), token_hash: hashToken(token) };
  };

  /** One mail a minute for a profile, and 30 an hour for an account. */
  const countMail = async (userId: string, athleteId: string) => {
    const names = [`invitation to ${athleteId}`, `invitations by ${userId}`];
    await limitRequests(database, names[0]!, { limit: 1, seconds: 60 });
    await limitRequests(database, names[1]!, { limit: 30, seconds: 3600 });
    return names;
  };

  const mailInvitation = async (row: ConnectionRow, request: FastifyRequest) => {
    const to = row.invitation_email!;
    await limitMailsTo(database, request, to);
    const reader = await findUserByEmail(database, to);
    const link = `${context.publicUrl()}/invite/${decrypt(row.token!, secretKey)}`;
    const spoken = (reader && preferencesOf(reader).language) || requestLanguage(request);
    const coach = mailedName(row.coach_name);
    await context.sendMail({ to, ...invitationMail(spoken, { coach, link }) });
  };

  api.post(
    '/athletes/:id/connection/invite',
    { schema: { params, body: invitation } },
    async (request) => {
      const { id } = request.params;
      const { email } = request.body;
      const { userId } = await requireSession(database, request);
      const hash = hashRequest(request, secretKey);
      await allowRepeated(database, hash, async () => {
        const invite = async (turn: Turn) => {
          const { transaction } = turn;
          await requireOwnAthlete({ transaction, userId }, id);
          if ((await findUser(transaction, userId)).email === email) {
            throw refuseField('email', ownAddress);
          }
          await forgetExpired(turn, id);
          const known = await connectionOf(transaction, id);
          if (known) {
            const isInvitation = known.status === 'pending' && known.initiated_by === 'coach';
            const members = { can_resend: true };
            throw isInvitation
              ? new Refusal(409, invitedAlready, { members })
              : new Refusal(409, connectedAlready);
          }
          const reader = await findUserByEmail(transaction, email);
          await findFormer(turn, id, reader?.id ?? null);
          await transaction
            .insertInto('connections')
            .values({
              id: randomUUID(),
              athlete_id: id,
              user_id: null,
              status: 'pending',
              initiated_by: 'coach',
              email,
              ...newInvitation(),
              expires_at: new Date(Date.now() + INVITATION_MS).toISOString(),
            })
            .execute();
          await noteAnswered(transaction, hash);
          return (await connectionOf(transaction, id))!;
        };
        const row = await changeAsUser(database, request, invite);
        let counted: string[] = [];
        try {
          counted = await countMail(userId, id);
          await mailInvitation(row, request);
        } catch (failure) {
          await uncountRequest(database, counted);
          // Whoever was faster than the mail stays connected.
          await database
            .deleteFrom('connections')
            .where('id', '=', row.id)
            .where('status', '=', 'pending')
            .execute();
          await database.deleteFrom('answered_requests').where('hash', '=', hash).execute();
          throw failure;
        }
      });
      const row = await connectionOf(database, id);
      if (!row) throw new Refusal(404, notFound);
      return { data: answeredToCoach(row, secretKey) };
    },
  );

  api.post('/athletes/:id/connection/resend', { schema: { params } }, async (request) => {
    const { id } = request.params;
    const { userId } = await requireSession(database, request);
    const hash = hashRequest(request, secretKey);
    await allowRepeated(database, hash, async () => {
      const row = await changeAsUser(database, request, async ({ transaction }) => {
        await requireOwnAthlete({ transaction, userId }, id);
        const known = await connectionOf(transaction, id);
        if (!known?.token || known.status !== 'pending') throw new Refusal(404, notFound);
        if (decrypt(known.token, secretKey)) return known;
        const { token, token_hash } = newInvitation();
        await transaction
          .updateTable('connections')
          .set({ token, token_hash })
          .where('id', '=', known.id)
          .execute();
        return { ...known, token };
      });
      const counted = await countMail(userId, id);
      try {
        await mailInvitation(row, request);
      } catch (failure) {
        await uncountRequest(database, counted);
        throw failure;
      }
      await changeAsUser(database, request, async ({ transaction }) => {
        await transaction
          .updateTable('connections')
          .set({ expires_at: new Date(Date.now() + INVITATION_MS).toISOString() })
          .where('id', '=', row.id)
          .where('status', '=', 'pending')
          .execute();
        await noteAnswered(transaction, hash);
      });
    });
    const row = await connectionOf(database, id);
    if (!row) throw new Refusal(404, notFound);
    return { data: answeredToCoach(row, secretKey) };
  });
}
