import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import type { Access } from './access';
import { withholdingStatuses } from './heldBackAthletes';
import { rootTypes } from './recordKinds';
import { batchesOf } from './records';

export type Root = { type: string; id: string };

export interface Guest {
  id: string;
  event_id: string;
  /** A regular athlete by now, or their coach has left: others see them on the start list alone. */
  isFormer: boolean;
}

export async function consentsInForce(
  transaction: Transaction<Tables>,
  userId: string,
): Promise<Set<string>> {
  const granted = await transaction
    .selectFrom('consents')
    .select('type')
    .where('user_id', '=', userId)
    .where('is_granted', '=', 1)
    .execute();
  return new Set(granted.map(({ type }) => type));
}

export function ownedBy(transaction: Transaction<Tables>, userId: string): Promise<Root[]> {
  return transaction
    .selectFrom('records')
    .select(['type', 'id'])
    .where('owner_id', '=', userId)
    .where('type', 'in', [...rootTypes])
    .execute();
}

/** The athletes whom the user is, in profiles that a coach keeps. */
export async function profilesOf(
  transaction: Transaction<Tables>,
  userId: string,
): Promise<string[]> {
  const connections = await transaction
    .selectFrom('connections')
    .select('athlete_id')
    .where('user_id', '=', userId)
    .where('status', '=', 'accepted')
    .execute();
  return connections.map(({ athlete_id }) => athlete_id);
}

/** The user's own athletes who are somebody else, or were. */
export function coachedBy(transaction: Transaction<Tables>, userId: string) {
  return transaction
    .selectFrom('connections')
    .innerJoin('records as athlete', 'athlete.id', 'connections.athlete_id')
    .select(['connections.athlete_id', 'connections.user_id', 'connections.status'])
    .where('athlete.type', '=', 'athlete')
    .where('athlete.owner_id', '=', userId)
    .where('connections.user_id', '!=', userId)
    .where('status', 'in', withholdingStatuses)
    .execute();
}

/**
 * A query for the items that these athletes carry, each with its "link". They read it without a share: what they shoot
 * counts for its service. Somebody whose own share has ended lends it to nobody.
 */
export function carriedBy(transaction: Transaction<Tables>, athleteIds: readonly string[]) {
  return transaction
    .selectFrom('records as link')
    .innerJoin('records as item', (join) =>
      join.onRef('item.id', '=', 'link.parent_id').on('item.type', '=', 'equipment'),
    )
    .where('link.type', '=', 'athlete_equipment')
    .where('link.athlete_id', 'in', athleteIds)
    .where('link.deleted_at', 'is', null)
    .where(({ eb, exists, or, ref, selectFrom }) =>
      or([
        eb('link.owner_id', '=', ref('item.owner_id')),
        exists(
          selectFrom('shares')
            .select('shares.id')
            .where('shares.item_type', '=', 'equipment')
            .whereRef('shares.item_id', '=', 'item.id')
            .whereRef('shares.user_id', '=', 'link.owner_id'),
        ),
      ]),
    )
    .where(({ not, exists, selectFrom }) =>
      not(
        exists(
          selectFrom('processing_limits as limit')
            .select('limit.since')
            .whereRef('limit.user_id', '=', 'item.owner_id')
            .where('limit.purpose', '=', 'sharing'),
        ),
      ),
    );
}

/** As long as an owner has restricted sharing, nobody else sees the items. */
export function sharesWith(transaction: Transaction<Tables>, userId: string, heedsLimits: boolean) {
  const shares = transaction
    .selectFrom('shares')
    .select(['item_type as type', 'item_id as id', 'permission'])
    .where('user_id', '=', userId);
  if (!heedsLimits) return shares.execute();
  return shares
    .where(({ not, exists, selectFrom }) =>
      not(
        exists(
          selectFrom('records')
            .innerJoin('processing_limits as limit', 'limit.user_id', 'records.owner_id')
            .select('limit.since')
            .whereRef('records.id', '=', 'shares.item_id')
            .whereRef('records.type', '=', 'shares.item_type')
            .where('limit.purpose', '=', 'sharing'),
        ),
      ),
    )
    .execute();
}

/** The user's own events that others see, too: only there can be athletes whom the user doesn't know. */
export async function eventsSharedBy(
  transaction: Transaction<Tables>,
  userId: string,
): Promise<string[]> {
  const events = await transaction
    .selectFrom('records')
    .innerJoin('shares', (join) =>
      join.onRef('shares.item_id', '=', 'records.id').on('shares.item_type', '=', 'event'),
    )
    .select('records.id')
    .where('records.owner_id', '=', userId)
    .where('records.type', '=', 'event')
    .execute();
  return events.map(({ id }) => id);
}

/** Athletes who exist only for an event that the user sees, or did so once: see `addGuestPromotion`. */
export async function guestsOf(transaction: Transaction<Tables>, access: Access): Promise<Guest[]> {
  const guests: Guest[] = [];
  for (const batch of batchesOf(access.idsInSight('event'))) {
    const rows = await transaction
      .selectFrom('records as guest')
      .innerJoin('records as event', (join) =>
        join.onRef('event.id', '=', 'guest.parent_id').on('event.type', '=', 'event'),
      )
      .leftJoin('shares', (join) =>
        join
          .on('shares.item_type', '=', 'event')
          .onRef('shares.item_id', '=', 'event.id')
          .onRef('shares.user_id', '=', 'guest.owner_id'),
      )
      .select(['guest.id', 'guest.owner_id', 'guest.second_parent_id'])
      .select(['event.id as event_id', 'event.owner_id as host', 'shares.user_id as colleague'])
      .where('guest.type', '=', 'athlete')
      .where('guest.parent_id', 'in', batch)
      .where('event.deleted_at', 'is', null)
      .execute();
    for (const { id, owner_id, second_parent_id, event_id, host, colleague } of rows) {
      const isLeft = owner_id !== host && owner_id !== colleague;
      guests.push({ id, event_id, isFormer: second_parent_id !== null || isLeft });
    }
  }
  return guests;
}

/** Events in which one of the athletes has an entry or a shooting session, each with these athletes. */
export async function eventsOf(
  transaction: Transaction<Tables>,
  athleteIds: Iterable<string>,
): Promise<Map<string, Set<string>>> {
  const events = new Map<string, Set<string>>();
  for (const batch of batchesOf(athleteIds)) {
    const live = transaction
      .selectFrom('records')
      .where('athlete_id', 'in', batch)
      .where('deleted_at', 'is', null);
    const entries = live
      .where('type', '=', 'event_athlete')
      .select(['parent_id as event_id', 'athlete_id']);
    const sessions = live
      .where('type', '=', 'shooting_session')
      .where('second_parent_id', 'is not', null)
      .select(['second_parent_id as event_id', 'athlete_id']);
    for (const { event_id, athlete_id } of await entries.union(sessions).execute()) {
      if (event_id) events.set(event_id, (events.get(event_id) ?? new Set()).add(athlete_id!));
    }
  }
  return events;
}
