import type { Transaction } from 'kysely';
import type { SharePermission } from '@/app/shared/records';
import { ALL_METRIC_TYPES } from '@/features/health/model/fitnessMetric';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import type { Tables } from '../database/tables';
import { batchesOf } from './records';

/** "self" is the connected athlete; a "derived" event is seen only because an athlete takes part. */
export type Level = 'own' | 'self' | 'edit' | 'view' | 'derived';

const canEdit = (level: Level | undefined) =>
  level === 'own' || level === 'self' || level === 'edit';

/**
 * What one user may see and do, worked out from the server's own rows. Records name their scope;
 * the user sees a record whose scope is in here.
 */
export class Access {
  readonly scopes = new Map<string, Level>();

  constructor(
    readonly userId: string,
    readonly consents: ReadonlySet<string>,
  ) {}

  level(type: string, id: string | null): Level | undefined {
    return id === null ? undefined : this.scopes.get(rootScope(type, id));
  }

  canEdit(type: string, id: string | null): boolean {
    return canEdit(this.level(type, id));
  }

  grant(scope: string, level: Level): void {
    if (rank(level) > rank(this.scopes.get(scope))) this.scopes.set(scope, level);
  }

  /** Owners and connected athletes see all; what others see hangs on the athlete's settings. */
  grantAthlete(id: string, level: Level, details: AthleteDetails = {}): void {
    this.grant(rootScope('athlete', id), level);
    // Those who only look at a team are no coaches.
    if (details.isThroughTeam && level === 'view') return;
    this.grant(diaryScope(id, 'coach'), level);
    this.grant(diaryScope(id, 'private', this.userId), level);
    const isTrusted = level === 'own' || level === 'self';
    if (this.consents.has('health_data')) {
      for (const kind of sharedHealthKinds(details.sharing, isTrusted)) {
        this.grant(healthScope(id, kind), level);
      }
    }
    if (!this.consents.has('cycle_data')) return;
    if (isTrusted) this.grant(cycleScope(id, 'all'), level);
    if (isTrusted || details.sharesPhases) this.grant(cycleScope(id, 'phases'), level);
  }
}

interface AthleteDetails {
  isThroughTeam?: boolean;
  sharing?: unknown;
  sharesPhases?: boolean;
}

function rank(level: Level | undefined): number {
  return level ? ['derived', 'view', 'edit', 'self', 'own'].indexOf(level) : -1;
}

export const rootScope = (type: string, id: string) => `${type}:${id}`;
export const userScope = (userId: string) => `user:${userId}`;
export const healthScope = (athleteId: string, kind: string) => `health:${athleteId}:${kind}`;
export const cycleScope = (athleteId: string, part: 'all' | 'phases') =>
  `cycle:${athleteId}:${part}`;

/** A diary entry for the team is seen by whoever sees the athlete. */
export function diaryScope(athleteId: string, visibility: unknown, authorId = ''): string {
  if (visibility === 'team') return rootScope('athlete', athleteId);
  return visibility === 'private' ? `diary:${athleteId}:${authorId}` : `diary:${athleteId}:coaches`;
}

const metricFlags = {
  share_sleep: ['sleep'],
  share_hrv: ['hrv'],
  share_resting_hr: ['resting_hr'],
  share_weight: ['weight', 'body_fat'],
  share_vo2max: ['vo2max'],
  // The device works the readiness score out from these.
  share_recovery: ['sleep', 'hrv', 'resting_hr'],
  share_training_load: [],
} as const;

const allHealthKinds = ['sleep', ...ALL_METRIC_TYPES];

function sharedHealthKinds(sharing: unknown, isTrusted: boolean): readonly string[] {
  if (isTrusted) return allHealthKinds;
  const flags = normalizeHealthSharingSettings(sharing);
  return Object.entries(metricFlags).flatMap(([flag, kinds]) =>
    flags[flag as keyof typeof metricFlags] ? kinds : [],
  );
}

export async function loadAccess(
  transaction: Transaction<Tables>,
  userId: string,
): Promise<Access> {
  const consents = await transaction
    .selectFrom('consents')
    .select('type')
    .where('user_id', '=', userId)
    .where('is_granted', '=', 1)
    .execute();
  const access = new Access(userId, new Set(consents.map(({ type }) => type)));
  access.grant(userScope(userId), 'own');

  const owned = await transaction
    .selectFrom('records')
    .select(['type', 'id'])
    .where('owner_id', '=', userId)
    .where('type', 'in', ['athlete', 'event', 'equipment', 'team'])
    .execute();
  const shares = await transaction
    .selectFrom('shares')
    .select(['item_type as type', 'item_id as id', 'permission'])
    .where('user_id', '=', userId)
    .execute();
  const connections = await transaction
    .selectFrom('connections')
    .select('athlete_id')
    .where('user_id', '=', userId)
    .where('status', '=', 'accepted')
    .execute();

  const athletes = new Map<string, { level: Level; isThroughTeam?: boolean }>();
  for (const { type, id } of owned) {
    if (type === 'athlete') athletes.set(id, { level: 'own' });
    else access.grant(rootScope(type, id), 'own');
  }
  for (const { athlete_id: id } of connections) {
    if (!athletes.has(id)) athletes.set(id, { level: 'self' });
  }
  for (const { type, id, permission } of shares) {
    if (type !== 'athlete') access.grant(rootScope(type, id), permission as SharePermission);
    else if (!athletes.has(id)) athletes.set(id, { level: permission as SharePermission });
  }
  const sharedTeams = shares.filter(({ type }) => type === 'team');
  for (const { parent_id, athlete_id } of await membersOf(transaction, sharedTeams)) {
    const permission = sharedTeams.find(({ id }) => id === parent_id)!.permission;
    const known = athletes.get(athlete_id!);
    if (known && !known.isThroughTeam) continue;
    if (known?.level === 'edit') continue;
    athletes.set(athlete_id!, { level: permission as SharePermission, isThroughTeam: true });
  }
  for (const { id, parent_id } of await guestsOf(transaction, access)) {
    if (athletes.has(id)) continue;
    athletes.set(id, { level: access.canEdit('event', parent_id) ? 'edit' : 'view' });
  }

  const settings = await sharingSettingsOf(transaction, athletes);
  for (const [id, { level, isThroughTeam }] of athletes) {
    access.grantAthlete(id, level, {
      isThroughTeam,
      sharing: settings.health.get(id),
      sharesPhases: settings.phases.has(id),
    });
  }
  for (const eventId of await eventsOf(transaction, athletes.keys())) {
    access.grant(rootScope('event', eventId), 'derived');
  }
  return access;
}

/** Athletes in these teams, as far as the team's owner or whoever put them there may pass them on. */
async function membersOf(transaction: Transaction<Tables>, teams: readonly { id: string }[]) {
  if (teams.length === 0) return [];
  const ids = teams.map(({ id }) => id);
  return transaction
    .selectFrom('records as member')
    .innerJoin('records as team', (join) =>
      join.onRef('team.id', '=', 'member.parent_id').on('team.type', '=', 'team'),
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
    .where('member.type', '=', 'athlete_team')
    .where('member.deleted_at', 'is', null)
    .where('member.parent_id', 'in', ids)
    .where(({ eb, ref, or }) =>
      or(
        (['athlete.owner_id', 'shares.user_id'] as const).map((entitled) =>
          eb(ref(entitled), 'in', [ref('member.owner_id'), ref('team.owner_id')]),
        ),
      ),
    )
    .execute();
}

/** Athletes who exist only for an event that the user sees. */
async function guestsOf(transaction: Transaction<Tables>, access: Access) {
  const events = [...access.scopes.keys()]
    .filter((scope) => scope.startsWith('event:'))
    .map((scope) => scope.slice('event:'.length));
  const guests: { id: string; parent_id: string | null }[] = [];
  for (const batch of batchesOf(events)) {
    guests.push(
      ...(await transaction
        .selectFrom('records')
        .select(['id', 'parent_id'])
        .where('type', '=', 'athlete')
        .where('parent_id', 'in', batch)
        .execute()),
    );
  }
  return guests;
}

/** What athletes who are not the user's own let their coaches see. */
async function sharingSettingsOf(
  transaction: Transaction<Tables>,
  athletes: ReadonlyMap<string, { level: Level }>,
) {
  const others = [...athletes].filter(([, { level }]) => level !== 'own' && level !== 'self');
  const health = new Map<string, unknown>();
  const phases = new Set<string>();
  for (const batch of batchesOf(others.map(([id]) => id))) {
    const rows = await transaction
      .selectFrom('records')
      .select(['type', 'id', 'data'])
      .where('type', 'in', ['athlete', 'cycle_settings'])
      .where('id', 'in', batch)
      .where('deleted_at', 'is', null)
      .execute();
    for (const { type, id, data } of rows) {
      const settings = JSON.parse(data);
      if (type === 'athlete') health.set(id, settings.health_sharing_settings);
      else if (settings.share_phases_with_coach === true) phases.add(id);
    }
  }
  return { health, phases };
}

/** Events in which one of the athletes has an entry or a shooting session. */
async function eventsOf(
  transaction: Transaction<Tables>,
  athleteIds: Iterable<string>,
): Promise<Set<string>> {
  const events = new Set<string>();
  for (const batch of batchesOf(athleteIds)) {
    const live = transaction
      .selectFrom('records')
      .where('athlete_id', 'in', batch)
      .where('deleted_at', 'is', null);
    const entries = live.where('type', '=', 'event_athlete').select('parent_id as event_id');
    const sessions = live
      .where('type', '=', 'shooting_session')
      .where('second_parent_id', 'is not', null)
      .select('second_parent_id as event_id');
    for (const { event_id } of await entries.union(sessions).execute()) {
      if (event_id) events.add(event_id);
    }
  }
  return events;
}
