import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import {
  SHARE_CODE_MINUTES,
  type ShareableType,
  type ShareRedemption,
} from '@/features/sharing/model/shares';
import type { SharePermission } from '@/shared/records';
import { requireSession } from '../accounts/sessions';
import type { SignInContext } from '../accounts/signInContext';
import { hashToken } from '../accounts/tokens';
import { limitRequests, uncountRequest } from '../http/limitRequests';
import { Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { changeAsUser, type Turn } from '../sync/changeAsUser';
import { grantAtLeast } from './grants';
import {
  findItem,
  findItemToShare,
  findShare,
  refuseWithheld,
  requireItemToShare,
  sharedItems,
} from './sharedItem';

const newCode = z.object({
  type: z.enum(Object.keys(sharedItems) as [ShareableType]),
  item_id: z.string().min(1).max(100),
  permission: z.enum(['view', 'edit']),
});
const givenCode = z.object({ token: z.string().max(200) });

/** For so long whoever has used a code gets the same answer again. */
const KEPT_MS = 24 * 3_600_000;

const unknown: Texts = {
  en: 'There is no such code.',
  cs: 'Takový kód neexistuje.',
  de: 'Diesen Code gibt es nicht.',
  pl: 'Nie ma takiego kodu.',
  fr: 'Ce code n’existe pas.',
};
const spent: Texts = {
  en: 'This code has expired or was used already. Ask for a new one.',
  cs: 'Kód už neplatí, nebo ho někdo použil. Požádejte o nový.',
  de: 'Dieser Code ist abgelaufen oder wurde schon verwendet. Bitten Sie um einen neuen.',
  pl: 'Ten kod wygasł lub został już użyty. Poproś o nowy.',
  fr: 'Ce code a expiré ou a déjà servi. Demandez-en un nouveau.',
};
const ownItem: Texts = {
  en: 'This is yours already.',
  cs: 'Tohle už je vaše.',
  de: 'Das gehört Ihnen schon.',
  pl: 'To już należy do Ciebie.',
  fr: 'C’est déjà à vous.',
};

/** Codes that are shown and scanned: each gives access to one account, for a quarter of an hour. */
export function addShareCodes(api: Api, { database }: SignInContext): void {
  api.post('/share-tokens', { schema: { body: newCode } }, async (request) => {
    const { type, item_id, permission } = request.body;
    return changeAsUser(database, request, async (turn) => {
      const { transaction, session } = turn;
      const item = await requireItemToShare({ ...turn, userId: session.userId }, type, item_id);
      await refuseWithheld(turn, item);
      const now = Date.now();
      await transaction
        .deleteFrom('share_codes')
        .where('expires_at', '<=', new Date(now - KEPT_MS).toISOString())
        .execute();
      const token = randomBytes(16).toString('hex');
      const expires_at = new Date(now + SHARE_CODE_MINUTES * 60_000).toISOString();
      await transaction
        .insertInto('share_codes')
        .values({
          code_hash: hashToken(token),
          item_type: type,
          item_id,
          permission,
          user_id: session.userId,
          expires_at,
          redeemed_by: null,
        })
        .execute();
      return { data: { token, expires_at } };
    });
  });

  api.post('/share-tokens/redeem', { schema: { body: givenCode } }, async (request) => {
    const { userId } = await requireSession(database, request);
    // Nobody gets to guess.
    const tries = `share codes of ${userId}`;
    await limitRequests(database, tries, { limit: 20, seconds: 600 });
    const token = request.body.token.trim().toLowerCase();
    const data = await changeAsUser(database, request, (turn) => redeem(turn, token));
    await uncountRequest(database, [tries]);
    return { success: true, data };
  });
}

async function redeem(turn: Turn, token: string): Promise<ShareRedemption> {
  const { transaction, session } = turn;
  const { userId } = session;
  const code = await transaction
    .selectFrom('share_codes')
    .selectAll()
    .where('code_hash', '=', hashToken(token))
    .executeTakeFirst();
  if (!code) throw new Refusal(404, unknown);
  const { item_type, item_id, redeemed_by } = code;
  const permission = code.permission as SharePermission;
  const answer = (name: string, given: SharePermission): ShareRedemption => ({
    type: item_type as ShareableType,
    item_id,
    item_name: name,
    permission: given,
  });
  if (redeemed_by === userId && (await findShare({ transaction, userId }, item_type, item_id))) {
    // The first answer was lost, perhaps.
    const item = await findItem(turn, item_type, item_id);
    if (item) return answer(item.name, permission);
  }
  if (redeemed_by || code.expires_at <= new Date().toISOString()) throw new Refusal(410, spent);
  const maker = { transaction, userId: code.user_id };
  const item = await findItemToShare(maker, item_type, item_id);
  if (!item) throw new Refusal(410, spent);
  if (item.ownerId === userId) throw new Refusal(422, ownItem);
  await refuseWithheld(turn, item);
  await transaction
    .updateTable('share_codes')
    .set({ redeemed_by: userId })
    .where('code_hash', '=', code.code_hash)
    .execute();
  return answer(item.name, await grantAtLeast(turn, item, userId, permission));
}
