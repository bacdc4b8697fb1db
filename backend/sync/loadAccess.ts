import type { Transaction } from 'kysely';
import type { SharePermission } from '@/shared/records';
import type { Tables } from '../database/tables';
import {
  Access,
  type Level,
  limitedScope,
  listedScope,
  publicScope,
  reasonScope,
  rootScope,
  userScope,
} from './access';
import {
  carriedBy,
  coachedBy,
  consentsInForce,
  eventsOf,
  eventsSharedBy,
  type Guest,
  guestsOf,
  ownedBy,
  profilesOf,
  type Root,
  sharesWith,
} from './accessQueries';
import { hasLimit } from './hasLimit';
import { heldBackAthletes } from './heldBackAthletes';
import { limitingAthletes } from './limitingAthletes';
import { membersOf } from './membersOf';
import { ownProfiles } from './ownProfiles';
import { readSharing } from './readSharing';
import { batchesOf } from './records';

type Share = Root & { permission: string };

/**
 * What the user sees of events, teams and equipment first, since most athletes are seen through them. Without
 * `heedsLimits` it tells what others let the user do as soon as nobody restricts the use of their data.
 */
export async function loadAccess(
  transaction: Transaction<Tables>,
  userId: string,
  { heedsLimits = true } = {},
): Promise<Access> {
  const access = new Access(
    userId,
    await consentsInForce(transaction, userId),
    await hasLimit(transaction, userId, 'health_sync'),
  );
  access.grant(userScope(userId), 'own');
  access.grant(publicScope, 'view');

  const owned = await ownedBy(transaction, userId);
  const shares = await sharesWith(transaction, userId, heedsLimits);
  for (const { type, id } of owned) {
    if (type !== 'athlete') access.grant(rootScope(type, id), 'own');
  }
  for (const { type, id, permission } of shares) {
    if (type !== 'athlete') access.grant(rootScope(type, id), permission as SharePermission);
  }
  const profiles = await profilesOf(transaction, userId);
  const carried = carriedBy(transaction, profiles).select('item.id').distinct();
  for (const { id } of profiles.length > 0 ? await carried.execute() : []) {
    access.grant(rootScope('equipment', id), 'view');
  }

  const guests = await guestsOf(transaction, access);
  const athletes = await findAthletes(transaction, access, { owned, profiles, shares, guests });
  // Whoever else stands on a start list is seen there alone.
  const eventsOfSeveral = new Set([
    ...(await eventsSharedBy(transaction, userId)),
    ...shares.flatMap(({ type, id }) => (type === 'event' ? id : [])),
    ...guests.flatMap(({ event_id, isFormer }) => (isFormer ? event_id : [])),
  ]);
  const entries = await membersOf(transaction, 'event', eventsOfSeveral);
  const listed = entries.filter(({ athlete_id }) => !athletes.has(athlete_id!));

  const seen = new Set([...athletes.keys(), ...listed.map(({ athlete_id }) => athlete_id!)]);
  const heldBack = await heldBackAthletes(transaction, userId, heedsLimits ? seen : []);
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
  const othersIds = heedsLimits ? others.map(([id]) => id) : [];
  for (const id of await limitingAthletes({ transaction, access }, othersIds)) {
    access.grant(limitedScope(id), 'view');
  }
  for (const { parent_id, athlete_id } of listed) {
    if (!heldBack.has(athlete_id!)) access.grantListed(parent_id!, athlete_id!);
  }
  for (const { id } of await ownProfiles(transaction, userId).execute()) {
    access.grant(reasonScope(id), 'self');
  }
  // Events that the user sees for no other reason. Whoever withholds their data tells of none.
  const tellingOf = [...athletes.keys()].filter((id) => !access.withheld.has(id));
  for (const [eventId, athleteIds] of await eventsOf(transaction, tellingOf)) {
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
    if (status !== 'accepted') access.formerlyConnected.add(id);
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

  for (const { id, event_id, isFormer } of guests) {
    if (!isFormer) add(id, access.canEdit('event', event_id) ? 'edit' : 'view');
  }
  return athletes;
}

/**
 * For so long after they lost sight of an athlete, devices may bring what they recorded before they heard of it: some
 * camps have no network for weeks.
 */
const LATE_MS = 30 * 24 * 3_600_000;

/**
 * Whom the events' editors may record for, besides their own athletes. Who was taken off a start list counts,
 * too, for a while: what was shot before a device heard of it is the athlete's all the same.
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
    const late = await seenLately(transaction, access.userId, id, unseen);
    for (const athlete of unseen) if (!late.has(athlete)) entrants.delete(athlete);
    for (const athlete of await heldBackAthletes(transaction, access.userId, unseen)) {
      entrants.delete(athlete);
    }
    access.entrants.set(id, entrants);
  }
}

async function seenLately(
  transaction: Transaction<Tables>,
  userId: string,
  eventId: string,
  athleteIds: readonly string[],
): Promise<Set<string>> {
  const athleteOf = new Map(
    athleteIds.flatMap((id) => [
      [rootScope('athlete', id), id],
      [listedScope(eventId, id), id],
    ]),
  );
  const seen = new Set<string>();
  for (const batch of batchesOf(athleteOf.keys())) {
    const views = await transaction
      .selectFrom('views')
      .select('scope')
      .where('user_id', '=', userId)
      .where('scope', 'in', batch)
      .where('gone_at', '>', new Date(Date.now() - LATE_MS).toISOString())
      .execute();
    for (const { scope } of views) seen.add(athleteOf.get(scope)!);
  }
  return seen;
}
