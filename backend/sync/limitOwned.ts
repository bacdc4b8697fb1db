import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { Refusal, type Texts } from '../http/refusal';
import { invalidInput, tooManyKept } from '../http/validation';
import type { ChangeSet } from './changeSet';
import { type Item, recordKinds, rootTypes } from './recordKinds';

/**
 * How many athletes somebody can have, and events, teams and items. Who sees what hangs on them: each request of the
 * account reads them all, also those that were deleted, and others wait for it.
 */
export const ownedLimit = { most: 5000 };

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
    const fresh = [...(changes.get(list) ?? []).entries()].filter(
      ([, item]) => !item.deleted && !records.find(type, item.id),
    );
    if (fresh.length === 0) continue;
    const { count } = await transaction
      .selectFrom('records')
      .select(({ fn }) => fn.countAll<number>().as('count'))
      .where('owner_id', '=', userId)
      .where('type', '=', type)
      .executeTakeFirstOrThrow();
    const room = Math.max(ownedLimit.most - Number(count), 0);
    for (const [index] of fresh.slice(room)) errors[`changes.${list}.${index}.id`] = [tooManyKept];
  }
  if (Object.keys(errors).length > 0) throw new Refusal(422, invalidInput, { errors });
}
