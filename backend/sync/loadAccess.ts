import type { Transaction } from 'kysely';
import type { SharePermission } from '@/shared/records';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import {
  Access,
  type Level,
  publicScope,
  reasonScope,
  rootScope,
  type Sharing,
  userScope,
} from './access';
import { heldBackAthletes, withholdingStatuses } from './heldBackAthletes';
import { ownProfiles } from './ownProfiles';
import { rootTypes } from './recordKinds';
import { batchesOf } from './records';

type Root = { type: string; id: string };
type Share = Root & { permission: string };
type Guest = Pick<Tables['records'], 'id' | 'parent_id' | 'second_parent_id'>;

/** What the user sees of events, teams and equipment first, since most athletes are seen through them. */
export async function loadAccess(
  transaction: Transaction<Tables>,
  userId: string,
): Promise<Access> {
  const access = new Access(
    userId,
    await consentsInForce(transaction, userId),
    await restrictsHealthSync(transaction, userId),
  );
  access.grant(userScope(userId), 'own');
  access.grant(publicScope, 'view');

  const owned = await ownedBy(transaction, userId);
  const shares = await sharesWith(transaction, userId);
  for (const { type, id } of owned) {
    if (type !== 'athlete') access.grant(rootScope(type, id), 'own');
  }
  for (const { type, id, permission } of shares) {
    if (type !== 'athlete') access.grant(rootScope(type, id), permission as SharePermission);
  }
  const profiles = await profilesOf(transaction, userId);
  for (const { parent_id } of profiles.length > 0 ? await carriedBy(transaction, profiles) : []) {
    access.grant(rootScope('equipment', parent_id!), 'view');
  }

  const guests = await guestsOf(transaction, access);
  const athletes = await findAthletes(transaction, access, { owned, profiles, shares, guests });
  // Whoever else stands on a start list is seen there alone.
  const eventsOfSeveral = new Set([
    ...(await eventsSharedBy(transaction, userId)),
    ...shares.flatMap(({ type, id }) => (type === 'event' ? id : [])),
    ...guests.flatMap(({ second_parent_id }) => second_parent_id ?? []),
  ]);
  const entries = await membersOf(transaction, 'event', eventsOfSeveral);
  const listed = entries.filter(({ athlete_id }) => !athletes.has(athlete_id!));

  const heldBack = await heldBackAthletes(
    transaction,
    userId,
    new Set([...athletes.keys(), ...listed.map(({ athlete_id }) => athlete_id!)]),
  );
  for (const [id, { level }] of athletes) {
    if (heldBack.has(id) && (level === 'edit' || level === 'view')) athletes.delete(id);
  }

  const others = [...athletes].filter(([, { level }]) => level !== 'own' && level !== 'self');
  const sharing = await readSharing(
    transaction,
    others.map(([id]) => id),
    userId,
  );
  for (const [id, { level, isThroughTeam, person }] of athletes) {
    access.grantAthlete(id, level, {
      isThroughTeam,
      heldBackBy: heldBack.has(id) ? person : null,
      ...sharing.get(id),
    });
  }
  for (const { parent_id, athlete_id } of listed) {
    if (!heldBack.has(athlete_id!)) access.grantListed(parent_id!, athlete_id!);
  }
  for (const { id } of await ownProfiles(transaction, userId).execute()) {
    access.grant(reasonScope(id), 'self');
  }
  // Events that the user sees for no other reason.
  for (const [eventId, athleteIds] of await eventsOf(transaction, athletes.keys())) {
    access.grant(rootScope('event', eventId), 'derived');
    if (access.level('event', eventId) === 'derived') {
      access.derivedAthletes.set(eventId, [...athleteIds].sort());
    }
  }
  return access;
}

interface Known {
  level: Level;
  isThroughTeam?: boolean;
  /** Who the athlete is or was, of those whom the user coaches. */
  person?: string | null;
}

interface Reasons {
  owned: readonly Root[];
  /** Of athletes whom the user is. */
  profiles: readonly string[];
  shares: readonly Share[];
  guests: readonly Guest[];
}

/** Of several reasons to see an athlete the first one here counts, and among teams one that may edit. */
async function findAthletes(
  transaction: Transaction<Tables>,
  access: Access,
  { owned, profiles, shares, guests }: Reasons,
): Promise<Map<string, Known>> {
  const athletes = new Map<string, Known>();
  const add = (id: string, level: Level) => {
    if (!athletes.has(id)) athletes.set(id, { level });
  };
  const coached = await coachedBy(transaction, access.userId);
  for (const { athlete_id: id, user_id: person, status } of coached) {
    athletes.set(id, { level: 'coach', person });
    if (status === 'ended') access.formerlyConnected.add(id);
  }
  for (const { type, id } of owned) if (type === 'athlete') add(id, 'own');
  for (const id of profiles) add(id, 'self');
  for (const { type, id, permission } of shares) {
    if (type === 'athlete') add(id, permission as SharePermission);
  }

  const ownTeams = owned.flatMap(({ type, id }) =>
    type === 'team' ? { id, permission: 'edit' } : [],
  );
  const teams = [...ownTeams, ...shares.filter(({ type }) => type === 'team')];
  const teamIds = teams.map(({ id }) => id);
  for (const { parent_id, athlete_id } of await membersOf(transaction, 'team', teamIds)) {
    const { permission } = teams.find(({ id }) => id === parent_id)!;
    const known = athletes.get(athlete_id!);
    if (known && (!known.isThroughTeam || known.level === 'edit')) continue;
    athletes.set(athlete_id!, { level: permission as SharePermission, isThroughTeam: true });
  }

  for (const { id, parent_id, second_parent_id } of guests) {
    // Former ones are seen on its start list.
    if (!second_parent_id) add(id, access.canEdit('event', parent_id) ? 'edit' : 'view');
  }
  return athletes;
}

/**
 * Whom the events' editors may record for, besides their own athletes. Who was taken off a start list counts,
 * too: what was shot before a device heard of it is the athlete's all the same.
 */
export async function loadEntrants(
  transaction: Transaction<Tables>,
  access: Access,
  eventIds: ReadonlySet<unknown>,
): Promise<void> {
  for (const id of eventIds) {
    if (typeof id !== 'string' || !access.canEdit('event', id)) continue;
    const entries = await transaction
      .selectFrom('records')
      .select('athlete_id')
      .distinct()
      .where('type', '=', 'event_athlete')
      .where('parent_id', '=', id)
      .execute();
    const entrants = new Set(entries.map(({ athlete_id }) => athlete_id!));
    const unseen = [...entrants].filter((athlete) => !access.seesIn(id, athlete));
    for (const athlete of await heldBackAthletes(transaction, access.userId, unseen)) {
      entrants.delete(athlete);
    }
    access.entrants.set(id, entrants);
  }
}

async function consentsInForce(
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

async function restrictsHealthSync(
  transaction: Transaction<Tables>,
  userId: string,
): Promise<boolean> {
  const limit = await transaction
    .selectFrom('processing_limits')
    .select('since')
    .where('user_id', '=', userId)
    .where('purpose', '=', 'health_sync')
    .executeTakeFirst();
  return limit !== undefined;
}

function ownedBy(transaction: Transaction<Tables>, userId: string): Promise<Root[]> {
  return transaction
    .selectFrom('records')
    .select(['type', 'id'])
    .where('owner_id', '=', userId)
    .where('type', 'in', [...rootTypes])
    .execute();
}

/** The athletes whom the user is, in profiles that a coach keeps. */
async function profilesOf(transaction: Transaction<Tables>, userId: string): Promise<string[]> {
  const connections = await transaction
    .selectFrom('connections')
    .select('athlete_id')
    .where('user_id', '=', userId)
    .where('status', '=', 'accepted')
    .execute();
  return connections.map(({ athlete_id }) => athlete_id);
}

/** The user's own athletes who are somebody else, or were. */
function coachedBy(transaction: Transaction<Tables>, userId: string) {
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

/** Whoever carries an item reads it without a share: what they shoot counts for its service. */
function carriedBy(transaction: Transaction<Tables>, athleteIds: readonly string[]) {
  return transaction
    .selectFrom('records as link')
    .innerJoin('records as item', (join) =>
      join.onRef('item.id', '=', 'link.parent_id').on('item.type', '=', 'equipment'),
    )
    .select('link.parent_id')
    .distinct()
    .where('link.type', '=', 'athlete_equipment')
    .where('link.athlete_id', 'in', athleteIds)
    .where('link.deleted_at', 'is', null)
    .where(({ not, exists, selectFrom }) =>
      not(
        exists(
          selectFrom('processing_limits as limit')
            .select('limit.since')
            .whereRef('limit.user_id', '=', 'item.owner_id')
            .where('limit.purpose', '=', 'sharing'),
        ),
      ),
    )
    .execute();
}

/** As long as an owner has restricted sharing, nobody else sees the items. */
function sharesWith(transaction: Transaction<Tables>, userId: string) {
  return transaction
    .selectFrom('shares')
    .select(['item_type as type', 'item_id as id', 'permission'])
    .where('user_id', '=', userId)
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
async function eventsSharedBy(transaction: Transaction<Tables>, userId: string): Promise<string[]> {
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

const membershipTypes = { team: 'athlete_team', event: 'event_athlete' } as const;

/**
 * Athletes in these teams or events, as far as the owner there or whoever entered them may pass them on.
 * Who has left passes nobody on. An event's former guests stay in it.
 */
export async function membersOf(
  database: Database,
  type: keyof typeof membershipTypes,
  ids: Iterable<string>,
) {
  const members: { parent_id: string | null; athlete_id: string | null }[] = [];
  for (const batch of batchesOf(ids)) {
    members.push(...(await membersIn(database, type, batch).execute()));
  }
  return members;
}

function membersIn(database: Database, type: keyof typeof membershipTypes, ids: string[]) {
  return database
    .selectFrom('records as member')
    .innerJoin('records as place', (join) =>
      join.onRef('place.id', '=', 'member.parent_id').on('place.type', '=', type),
    )
    .innerJoin('records as athlete', (join) =>
      join.onRef('athlete.id', '=', 'member.athlete_id').on('athlete.type', '=', 'athlete'),
    )
    .leftJoin('shares', (join) =>
      join
        .onRef('shares.item_id', '=', 'athlete.id')
        .on('shares.item_type', '=', 'athlete')
        .on('shares.permission', '=', 'edit'),
    )
    .select(['member.parent_id', 'member.athlete_id'])
    .distinct()
    .where('member.type', '=', membershipTypes[type])
    .where('member.deleted_at', 'is', null)
    .where('member.parent_id', 'in', ids)
    .where(({ and, eb, exists, ref, or, selectFrom }) =>
      or([
        ...(type === 'event' ? [eb('athlete.second_parent_id', '=', ref('place.id'))] : []),
        ...(['athlete.owner_id', 'shares.user_id'] as const).flatMap((entitled) => [
          eb(entitled, '=', ref('place.owner_id')),
          and([
            eb(entitled, '=', ref('member.owner_id')),
            exists(
              selectFrom('shares as present')
                .select('present.id')
                .where('present.item_type', '=', type)
                .whereRef('present.item_id', '=', 'place.id')
                .whereRef('present.user_id', '=', 'member.owner_id'),
            ),
          ]),
        ]),
      ]),
    );
}

/** Athletes who exist only for an event that the user sees, or did so once: see `addGuestPromotion`. */
async function guestsOf(transaction: Transaction<Tables>, access: Access): Promise<Guest[]> {
  const guests: Guest[] = [];
  for (const batch of batchesOf(access.idsInSight('event'))) {
    guests.push(
      ...(await transaction
        .selectFrom('records')
        .select(['id', 'parent_id', 'second_parent_id'])
        .where('type', '=', 'athlete')
        .where('parent_id', 'in', batch)
        .execute()),
    );
  }
  return guests;
}

/**
 * What athletes let this coach see. What a coach has set himself opens nothing to him, and of somebody who is or
 * was connected nobody else can open anything. What was shared ends with the connection.
 */
export async function readSharing(
  transaction: Transaction<Tables>,
  athleteIds: readonly string[],
  coachId: string,
): Promise<Map<string, Sharing>> {
  const sharing = new Map<string, Sharing>();
  for (const batch of batchesOf(athleteIds)) {
    const connected = await transaction
      .selectFrom('connections')
      .select(['athlete_id', 'user_id', 'status'])
      .where('athlete_id', 'in', batch)
      .where('status', 'in', withholdingStatuses)
      .execute();
    const persons = new Map(connected.map(({ athlete_id, user_id }) => [athlete_id, user_id]));
    const isLeave = (athleteId: string, userId: string) =>
      userId === (persons.get(athleteId) ?? userId) && userId !== coachId;
    const rows = await transaction
      .selectFrom('records')
      .select(['type', 'id', 'owner_id', 'data'])
      .where('type', 'in', ['athlete', 'cycle_settings'])
      .where('id', 'in', batch)
      .where('deleted_at', 'is', null)
      .execute();
    const former = new Set(
      connected.flatMap(({ athlete_id, status }) => (status === 'ended' ? athlete_id : [])),
    );
    for (const { type, id, owner_id, data } of rows) {
      if (former.has(id)) continue;
      const settings = JSON.parse(data);
      const found =
        type === 'athlete'
          ? { health: settings.health_sharing_settings }
          : { hasPhases: settings.share_phases_with_coach === true && isLeave(id, owner_id) };
      sharing.set(id, { ...sharing.get(id), ...found });
    }
  }
  return sharing;
}

/** Events in which one of the athletes has an entry or a shooting session, each with these athletes. */
async function eventsOf(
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
