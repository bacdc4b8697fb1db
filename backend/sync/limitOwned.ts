import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { countRequest } from '../http/limitRequests';
import { Refusal, type Texts } from '../http/refusal';
import { invalidInput, tooManyKept } from '../http/validation';
import type { ChangeSet } from './changeSet';
import { contentsOf } from './contents';
import { type Item, recordKinds, rootTypes } from './recordKinds';
import { bytesOfAll, type StoredRecord } from './records';

/**
 * How many athletes somebody can have, and events, teams and items. Who sees what hangs on them: each request of the
 * account reads them all, also those that were deleted, and others wait for it.
 */
export const ownedLimit = {
  most: 5000,
  /**
   * In characters: how long all of a kind may be together. Whoever they are shared with has them read whole with each
   * request. Short ones have room in any case.
   */
  text: 20_000_000,
  /** So many copies somebody can add to what others have, in a month. */
  copies: 200,
};
const SHORT = 4000;

const lengthOf = (contents: object) => JSON.stringify(contents).length;

/** Names each item that is too many, as devices expect it: they set these aside. */
export async function limitOwned(
  transaction: Transaction<Tables>,
  userId: string,
  changes: ReadonlyMap<string, readonly Item[]>,
  records: ChangeSet,
): Promise<void> {
  const errors: Record<string, Texts[]> = {};
  for (const { list, type } of recordKinds) {
    if (!rootTypes.has(type)) continue;
    const kept = [...(changes.get(list) ?? []).entries()].filter(([, item]) => !item.deleted);
    const fresh = kept.filter(([, item]) => !records.find(type, item.id));
    // Who has reached the limit can still edit what is there, and shorten it.
    const addedBy = (item: Item) =>
      lengthOf(contentsOf(item)) - lengthOf(records.find(type, item.id)?.data ?? {});
    const long = kept.filter(([, item]) => lengthOf(item) > SHORT && addedBy(item) > 0);
    if (fresh.length + long.length === 0) continue;
    const { count, bytes } = await transaction
      .selectFrom('records')
      .select(({ fn }) => [fn.countAll<number>().as('count'), bytesOfAll])
      .where('owner_id', '=', userId)
      .where('type', '=', type)
      .executeTakeFirstOrThrow();
    const room = Math.max(ownedLimit.most - Number(count), 0);
    for (const [index] of fresh.slice(room)) errors[`changes.${list}.${index}.id`] = [tooManyKept];
    let length = Number(bytes);
    for (const [index, item] of long) {
      length += addedBy(item);
      if (length > ownedLimit.text) errors[`changes.${list}.${index}.id`] = [tooManyKept];
    }
  }
  if (Object.keys(errors).length > 0) throw new Refusal(422, invalidInput, { errors });
}

/** Copies belong to the owner of what was copied, but count against whoever makes them. */
export async function mayCopy(
  transaction: Transaction<Tables>,
  userId: string,
  { type, owner_id }: Pick<StoredRecord, 'type' | 'owner_id'>,
): Promise<boolean> {
  if (owner_id === userId || !rootTypes.has(type)) return true;
  const limit = { limit: ownedLimit.copies, seconds: 30 * 86_400 };
  return (await countRequest(transaction, `copies by ${userId}`, limit)) === 0;
}
