import type { Selectable, Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import type { Access } from './access';
import type { Clock } from './clock';
import { batchesOf } from './records';

/** Since when a user sees a scope, and until when. */
export type View = Selectable<Tables['views']>;

export function readViews(transaction: Transaction<Tables>, userId: string): Promise<View[]> {
  return transaction.selectFrom('views').selectAll().where('user_id', '=', userId).execute();
}

/**
 * What the user came to see, or lost sight of, since the views were written. Whatever brought it
 * about (a share, a consent, a new athlete in a team), it counts from now on as a change for all of
 * the user's devices.
 */
export function changedViews(access: Access, views: readonly View[], { time }: Clock): View[] {
  const known = new Map(views.map((view) => [view.scope, view]));
  const changed: View[] = [];
  const { userId, scopes } = access;
  for (const scope of scopes.keys()) {
    const view = known.get(scope);
    const level = access.viewOf(scope)!;
    // Another level shows other records and other fields.
    if (view?.level === level && !view.gone_at) continue;
    changed.push({ user_id: userId, scope, level, since: time, gone_at: null });
  }
  for (const view of views) {
    if (!view.gone_at && !scopes.has(view.scope)) changed.push({ ...view, gone_at: time });
  }
  return changed;
}

export async function saveViews(
  transaction: Transaction<Tables>,
  views: readonly View[],
): Promise<void> {
  for (const batch of batchesOf(views)) {
    await transaction
      .insertInto('views')
      .values(batch)
      .onConflict((conflict) =>
        conflict.columns(['user_id', 'scope']).doUpdateSet((excluded) => ({
          level: excluded.ref('excluded.level'),
          since: excluded.ref('excluded.since'),
          gone_at: excluded.ref('excluded.gone_at'),
        })),
      )
      .execute();
  }
}
