import { createHash } from 'node:crypto';
import { ALL_METRIC_TYPES } from '@/features/health/model/fitnessMetric';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import type { Tables } from '../database/tables';

type Seen = Pick<Tables['records'], 'type' | 'scope' | 'athlete_id'>;

/** "self" is the connected athlete; a "derived" event is seen only because an athlete takes part. */
export type Level = 'own' | 'self' | 'edit' | 'view' | 'derived';

const canEdit = (level: Level | undefined) =>
  level === 'own' || level === 'self' || level === 'edit';

/**
 * What one user may see and do, worked out from the server's own rows. Records name their scope, and
 * whoever sees the scope sees them, but for the exceptions in `sees`.
 */
export class Access {
  readonly scopes = new Map<string, Level>();
  /** By event that is seen through them alone: the athletes in it whom the user sees. */
  readonly derivedAthletes = new Map<string, readonly string[]>();
  /** By event, whoever is entered in it; only of the events that a request is about. */
  readonly entrants = new Map<string, ReadonlySet<string>>();

  constructor(
    readonly userId: string,
    readonly consents: ReadonlySet<string>,
  ) {}

  /** Whatever tells a user of a record asks this first. */
  sees({ type, scope, athlete_id }: Seen): boolean {
    const level = this.scopes.get(scope);
    if (!level) return false;
    if (type.startsWith('zeroing')) return level !== 'derived';
    // They go with an event, a rifle or a team that may have athletes whom the user doesn't see.
    if (!['event_athlete', 'athlete_equipment', 'athlete_team'].includes(type)) return true;
    return this.level('athlete', athlete_id) !== undefined;
  }

  /** The event's coach wrote them for those who share it. */
  hidesNotes({ type, scope }: Pick<Seen, 'type' | 'scope'>): boolean {
    return type === 'event_athlete' && this.scopes.get(scope) === 'derived';
  }

  /** The level, and what else decides about the fields that the user gets. */
  viewOf(scope: string): string | undefined {
    const level = this.scopes.get(scope);
    if (level !== 'derived') return level;
    const athletes = this.derivedAthletes.get(scope.slice('event:'.length)) ?? [];
    return `derived:${createHash('sha256').update(athletes.join()).digest('base64url')}`;
  }

  idsInSight(type: string): string[] {
    const prefix = rootScope(type, '');
    return [...this.scopes.keys()].flatMap((scope) =>
      scope.startsWith(prefix) ? scope.slice(prefix.length) : [],
    );
  }

  level(type: string, id: string | null): Level | undefined {
    return id === null ? undefined : this.scopes.get(rootScope(type, id));
  }

  canEdit(type: string, id: string | null): boolean {
    return canEdit(this.level(type, id));
  }

  /** The athlete's editors, and in an event its editors for whoever is entered in it. */
  canRecord(athleteId: string, eventId: string | null): boolean {
    if (this.canEdit('athlete', athleteId)) return true;
    return this.canEdit('event', eventId) && Boolean(this.entrants.get(eventId!)?.has(athleteId));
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
    const isTrusted = level === 'self' || (level === 'own' && !details.isHeldBack);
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
  /** The athlete, another person, shares nothing for now. */
  isHeldBack?: boolean;
  sharing?: unknown;
  sharesPhases?: boolean;
}

function rank(level: Level | undefined): number {
  return level ? ['derived', 'view', 'edit', 'self', 'own'].indexOf(level) : -1;
}

export const rootScope = (type: string, id: string) => `${type}:${id}`;
export const userScope = (userId: string) => `user:${userId}`;
/** Whoever sees it is the athlete. */
export const reasonScope = (athleteId: string) => `reason:${athleteId}`;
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
