import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { ShareableType } from '@/features/sharing/model/shares';
import type { SharePermission } from '@/shared/records';
import { typedEmail } from '../accounts/emailAddress';
import { requireSession } from '../accounts/sessions';
import type { SignInContext } from '../accounts/signInContext';
import { findUser, findUserByEmail, preferencesOf, wantsNews } from '../accounts/users';
import { limitRequests } from '../http/limitRequests';
import { notFound, Refusal, refuseField, requestLanguage, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { mayMailTo } from '../mail/limitMailsTo';
import { mailedName, mailedText } from '../mail/mailedText';
import { sendUnnoticed } from '../mail/sendMail';
import { invitationMail, shareMail } from '../mail/shareMails';
import { rootScope } from '../sync/access';
import { changeAsUser, type Turn } from '../sync/changeAsUser';
import { readAsCaller } from '../sync/readAsCaller';
import { noteViewers, noteViews, type Sight } from '../sync/readAsUser';
import { grant } from './grants';
import { readTeamReaders } from './readTeamReaders';
import {
  isWithheld,
  refuseWithheld,
  requireItemToShare,
  type SharedItem,
  sharedItems,
} from './sharedItem';

const id = z.string().min(1).max(100);
const type = z.enum(Object.keys(sharedItems) as [ShareableType]);
const permission = z.enum(['view', 'edit']);
const ofItem = z.object({ id });
const ofShare = z.object({ id, userId: id });
const offer = z.object({ email: typedEmail, permission });

const DAY_MS = 86_400_000;
const INVITATION_MS = 30 * DAY_MS;
/** An invitation that is given again sooner has only just been mailed. */
const REPEAT_MS = 3_600_000;

const ownersAddress: Texts = {
  en: 'This is the address of the owner, who sees it anyway.',
  cs: 'To je adresa vlastníka, který to vidí i tak.',
  de: 'Das ist die Adresse des Besitzers, der es ohnehin sieht.',
  pl: 'To adres właściciela, który i tak to widzi.',
  fr: 'C’est l’adresse du propriétaire, qui voit déjà tout.',
};

/** Who else sees an item: accounts at once, other addresses once somebody has confirmed them. */
export function addShares(api: Api, context: SignInContext): void {
  const { database, sendMail, publicUrl } = context;
  for (const [kind, address] of Object.entries(sharedItems) as [ShareableType, string][]) {
    const schema = { params: ofItem, body: offer };
    api.post(`/${address}/:id/share`, { schema }, async (request) => {
      const { userId } = await requireSession(database, request);
      // Each may send a mail to a stranger.
      await limitRequests(database, `shares of ${userId}`, { limit: 60, seconds: 3600 });
      const answer = await changeAsUser(database, request, async (turn) => {
        const item = await requireItemToShare(askedIn(turn), kind, request.params.id);
        await refuseWithheld(turn, item);
        return offerTo(turn, item, request.body);
      });
      const { item, reader, invitationId } = answer;
      const isNews = reader ? answer.isNew : invitationId;
      const isMailed = isNews && (await mayMailTo(database, request, request.body.email));
      const sharer = mailedName((await findUser(database, userId)).name);
      const link = publicUrl();
      if (reader && isMailed) {
        const { language = 'en' } = preferencesOf(reader);
        const letter = { name: reader.name, sharer, item: mailedText(item.name), link };
        const mail = { to: reader.email, ...shareMail(language, letter) };
        if (wantsNews(reader, 'sharing_connections')) sendUnnoticed(sendMail, mail);
      } else if (invitationId && isMailed) {
        // A mistyped address must not learn whom it is about.
        const mail = invitationMail(requestLanguage(request), { sharer, kind, link });
        try {
          await sendMail({ to: request.body.email, ...mail });
        } catch (failure) {
          // An earlier mail has arrived all the same.
          if (!answer.isRepeated) {
            await database.deleteFrom('pending_shares').where('id', '=', invitationId).execute();
          }
          throw failure;
        }
      }
      return { data: { shared_with_name: reader?.name ?? null } };
    });

    api.get(`/${address}/:id/shares`, { schema: { params: ofItem } }, (request) =>
      readAsCaller(database, request, async (sight) => {
        const item = await requireItemToShare(askedBy(sight), kind, request.params.id);
        const data = await readShares(sight, item);
        const is_withheld = await isWithheld(sight, item);
        return kind === 'athlete'
          ? { data, is_withheld, through_teams: await readTeamReaders(sight, item) }
          : { data, is_withheld };
      }),
    );

    api.delete(
      `/${address}/:id/share/:userId`,
      { schema: { params: ofShare } },
      async (request, reply) => {
        await changeAsUser(database, request, async (turn) => {
          const item = await requireItemToShare(askedIn(turn), kind, request.params.id);
          const { numDeletedRows } = await turn.transaction
            .deleteFrom('shares')
            .where('item_type', '=', kind)
            .where('item_id', '=', item.id)
            .where('user_id', '=', request.params.userId)
            .executeTakeFirstOrThrow();
          // Gone already when the first answer was lost.
          if (numDeletedRows === 0n) return;
          await noteViews(turn, request.params.userId);
          // He may have lent it to athletes, or brought some into it.
          await noteViewers(turn, [rootScope(kind, item.id)]);
        });
        return reply.status(204).send();
      },
    );
  }

  const querystring = z.object({ type, id });
  api.get('/pending-shares', { schema: { querystring } }, async (request) => ({
    data: await readAsCaller(database, request, async (sight) => {
      const { type: kind, id: itemId } = request.query;
      const item = await requireItemToShare(askedBy(sight), kind, itemId);
      return sight.transaction
        .selectFrom('pending_shares')
        .select(['id', 'email', 'permission', 'expires_at'])
        .where('item_type', '=', kind)
        .where('item_id', '=', item.id)
        .where('expires_at', '>', new Date().toISOString())
        .orderBy('email')
        .execute();
    }),
  }));

  api.delete('/pending-shares/:id', { schema: { params: ofItem } }, async (request, reply) => {
    await changeAsUser(database, request, async (turn) => {
      const pending = await turn.transaction
        .selectFrom('pending_shares')
        .select(['id', 'item_type', 'item_id'])
        .where('id', '=', request.params.id)
        .executeTakeFirst();
      // Gone already when the first answer was lost.
      if (!pending) return;
      const { item_type, item_id } = pending;
      await requireItemToShare(askedIn(turn), item_type, item_id).catch(() => {
        throw new Refusal(404, notFound);
      });
      await turn.transaction.deleteFrom('pending_shares').where('id', '=', pending.id).execute();
    });
    return reply.status(204).send();
  });
}

const askedIn = ({ transaction, session }: Turn) => ({ transaction, userId: session.userId });
const askedBy = ({ transaction, access }: Sight) => ({ transaction, userId: access.userId });

async function offerTo(
  turn: Turn,
  item: SharedItem,
  { email, permission }: { email: string; permission: SharePermission },
) {
  const { transaction, session } = turn;
  const owner = await findUser(transaction, item.ownerId);
  if (owner.email === email) throw refuseField('email', ownersAddress);
  const user = await findUserByEmail(transaction, email);
  const isTheirs = user && preferencesOf(user).email_verified === true;
  const ofAddress = transaction
    .selectFrom('pending_shares')
    .select('id')
    .where('item_type', '=', item.type)
    .where('item_id', '=', item.id)
    .where('email', '=', email);
  if (isTheirs) {
    const before = await grant(turn, item, user.id, permission);
    if (before === 'edit') await noteViews(turn, user.id);
    await transaction.deleteFrom('pending_shares').where('id', 'in', ofAddress).execute();
    return { item, reader: user, isNew: before === null };
  }
  const now = Date.now();
  await transaction
    .deleteFrom('pending_shares')
    .where('expires_at', '<=', new Date(now).toISOString())
    .execute();
  const expires_at = new Date(now + INVITATION_MS).toISOString();
  const invitation = { permission, user_id: session.userId, expires_at };
  const known = await ofAddress.select('expires_at').executeTakeFirst();
  if (known) {
    const mailedAt = Date.parse(known.expires_at) - INVITATION_MS;
    const isRepeated = now - mailedAt >= REPEAT_MS;
    await transaction
      .updateTable('pending_shares')
      .set(isRepeated ? invitation : { ...invitation, expires_at: known.expires_at })
      .where('id', '=', known.id)
      .execute();
    return { item, isRepeated, invitationId: isRepeated ? known.id : undefined };
  }
  const invitationId = randomUUID();
  const ofItem = { item_type: item.type, item_id: item.id };
  await transaction
    .insertInto('pending_shares')
    .values({ id: invitationId, ...ofItem, email, ...invitation })
    .execute();
  return { item, invitationId, isRepeated: false };
}

function readShares({ transaction }: Sight, { type, id }: SharedItem) {
  return transaction
    .selectFrom('shares')
    .innerJoin('users', 'users.id', 'shares.user_id')
    .select([
      'shares.id',
      'shares.user_id as shared_with_user_id',
      'users.email as shared_with_email',
      'users.name as shared_with_name',
      'permission',
    ])
    .where('item_type', '=', type)
    .where('item_id', '=', id)
    .orderBy('users.name')
    .execute();
}
