import type { ShareableType } from '@/features/sharing/model/shares';
import { fullName } from '../connections/readConnections';
import { notFound, Refusal, type Texts } from '../http/refusal';
import type { Turn } from '../sync/changeAsUser';
import { hasLimit } from '../sync/hasLimit';
import { heldBackAthletes } from '../sync/heldBackAthletes';
import { loadAccess } from '../sync/loadAccess';
import { notAllowed } from '../sync/rights';

/** As the addresses name them. */
export const sharedItems = {
  athlete: 'athletes',
  event: 'events',
  team: 'teams',
  equipment: 'equipment',
} as const satisfies Record<ShareableType, string>;

export interface SharedItem {
  type: ShareableType;
  id: string;
  ownerId: string;
  name: string;
}

type Asked = Pick<Turn, 'transaction'> & { userId: string };

const withheld: Texts = {
  en: 'Sharing is restricted for this at the moment: nobody else would see it.',
  cs: 'Sdílení je tu právě omezené: nikdo další by nic neviděl.',
  de: 'Das Teilen ist hier gerade eingeschränkt: Niemand sonst würde etwas sehen.',
  pl: 'Udostępnianie jest tu teraz ograniczone: nikt inny nic by nie zobaczył.',
  fr: 'Le partage est limité ici pour le moment : personne d’autre ne verrait rien.',
};

export async function findItem(
  { transaction }: Pick<Turn, 'transaction'>,
  type: string,
  id: string,
): Promise<SharedItem | null> {
  const item = await transaction
    .selectFrom('records')
    .select(['owner_id', 'data'])
    .where('type', '=', type)
    .where('id', '=', id)
    .where('deleted_at', 'is', null)
    .executeTakeFirst();
  if (!item) return null;
  const { name, firstname, lastname } = JSON.parse(item.data);
  return {
    type: type as ShareableType,
    id,
    ownerId: item.owner_id,
    name: type === 'athlete' ? fullName({ firstname, lastname }) : (name ?? ''),
  };
}

/** Owner and editors say who else sees an item. Without the right it gives null. */
export async function findItemToShare(
  asked: Asked,
  type: string,
  id: string,
): Promise<SharedItem | null> {
  const access = await loadAccess(asked.transaction, asked.userId);
  if (!access.canEdit(type, id)) return null;
  // Who sees an athlete through a team or an event would keep her after leaving it.
  const needsShare = type === 'athlete' && access.level(type, id) === 'edit';
  if (needsShare && !(await hasShareToEdit(asked, id))) return null;
  return findItem(asked, type, id);
}

/** Neither a team nor an event counts. */
export async function hasShareToEdit(asked: Asked, athleteId: string): Promise<boolean> {
  return (await findShare(asked, 'athlete', athleteId))?.permission === 'edit';
}

/** What the user was given by name, whatever else lets them see the item. */
export function findShare({ transaction, userId }: Asked, type: string, id: string) {
  return transaction
    .selectFrom('shares')
    .select(['id', 'permission'])
    .where('item_type', '=', type)
    .where('item_id', '=', id)
    .where('user_id', '=', userId)
    .executeTakeFirst();
}

/** The same for whoever asks for it, and is told why not. */
export async function requireItemToShare(
  asked: Asked,
  type: string,
  id: string,
): Promise<SharedItem> {
  const item = await findItemToShare(asked, type, id);
  if (item) return item;
  const access = await loadAccess(asked.transaction, asked.userId);
  throw access.level(type, id) ? new Refusal(403, notAllowed) : new Refusal(404, notFound);
}

/** Somebody has restricted it: nobody sees what is shared with them. */
export async function isWithheld(
  { transaction }: Pick<Turn, 'transaction'>,
  { type, id, ownerId }: SharedItem,
): Promise<boolean> {
  if (await hasLimit(transaction, ownerId, 'sharing')) return true;
  const nobody = '';
  return type === 'athlete' && (await heldBackAthletes(transaction, nobody, [id])).size > 0;
}

/** A share would not arrive. */
export async function refuseWithheld(
  turn: Pick<Turn, 'transaction'>,
  item: SharedItem,
): Promise<void> {
  if (await isWithheld(turn, item)) throw new Refusal(409, withheld);
}
