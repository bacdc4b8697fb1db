import { createHash } from 'node:crypto';
import { ALL_METRIC_TYPES } from '@/features/health/model/fitnessMetric';
import { normalizeHealthSharingSettings, sharesKind } from '@/features/health/model/healthSharing';
import type { Tables } from '../database/tables';
import { kindOfType } from './recordKinds';

/** Of shootings also the event. */
type Seen = Pick<Tables['records'], 'type' | 'scope' | 'athlete_id' | 'owner_id'> &
  Partial<Pick<Tables['records'], 'second_parent_id'>>;

/**
 * "self" is the connected athlete, and "coach" the owner of the profile when that is somebody else. A
 * "derived" event is seen only because an athlete takes part, and a "listed" athlete only because an event
 * is seen. "paused" are health records while the user restricts their synchronisation: devices keep what they have,
 * and hear of deletes alone. So is what an athlete wrote while she restricts her coach's access, but it leaves his
 * devices; only his edits of it wait there.
 */
export type Level = 'own' | 'self' | 'coach' | 'edit' | 'view' | 'listed' | 'derived' | 'paused';

const canEdit = (level: Level | undefined) =>
  level !== undefined && ['own', 'self', 'coach', 'edit'].includes(level);

/** The athlete, or the owner of a profile that nobody else is connected to. */
export const isTrusted = (level: Level | undefined) => level === 'self' || level === 'own';

/**
 * What one user may see and do, worked out from the server's own rows. Records name their scope, and
 * whoever sees the scope sees them, but for the exceptions in `sees`.
 */
export class Access {
  readonly scopes = new Map<string, Level>();
  /** By event that is seen through them alone: the athletes in it whom the user sees. */
  readonly derivedAthletes = new Map<string, readonly string[]>();
  /** Own athletes whose person has left, and whose data stay withheld. */
  readonly formerlyConnected = new Set<string>();
  /** Own athletes whose person, for now, shares nothing with the user: by the athlete, who that is. */
  readonly withheld = new Map<string, string>();
  /** By event, whoever is or was entered in it; only of the events that a request is about. */
  readonly entrants = new Map<string, Set<string>>();
  /** By athlete whom the user sees on start lists alone: the events. */
  readonly listed = new Map<string, Set<string>>();

  constructor(
    readonly userId: string,
    readonly consents: ReadonlySet<string>,
    readonly isHealthPaused: boolean,
  ) {}

  /** Whatever tells a user of a record asks this first. */
  sees(record: Seen): boolean {
    const { type, scope, athlete_id } = record;
    const level = this.levelOn(record);
    if (!level || level === 'paused') return false;
    if (type.startsWith('zeroing')) return level !== 'derived';
    // They go with an event, a rifle or a team that may have athletes whom the user doesn't see.
    if (type === 'event_athlete') return this.seesIn(scope.slice('event:'.length), athlete_id);
    if (!['athlete_equipment', 'athlete_team'].includes(type)) return true;
    return this.level('athlete', athlete_id) !== undefined;
  }

  /** Whoever is seen on an event's start list alone is there in this event, and nowhere else. */
  seesIn(eventId: unknown, athleteId: string | null): boolean {
    if (this.level('athlete', athleteId)) return true;
    return this.listed.get(athleteId ?? '')?.has(String(eventId)) === true;
  }

  isListed({ type, scope }: Pick<Seen, 'type' | 'scope'>): boolean {
    if (type !== 'athlete' || this.scopes.has(scope)) return false;
    return this.listed.has(scope.slice('athlete:'.length));
  }

  /** Of what hangs on an athlete whom the user doesn't see, the device still gets a tombstone. */
  levelOn(record: Seen): Level | undefined {
    const { type, scope, athlete_id, second_parent_id, owner_id } = record;
    const level = this.scopes.get(scope);
    if (level === 'coach' && owner_id === this.withheld.get(athlete_id ?? '')) return 'paused';
    if (!level && type === 'shooting_session') {
      return this.seesIn(second_parent_id, athlete_id) ? 'listed' : undefined;
    }
    if (this.isListed(record)) return 'listed';
    const consent = kindOfType.get(type)?.consent;
    if (level || !consent || owner_id !== this.userId) return level;
    return this.scopes.get(recordedScope(athlete_id!, consent));
  }

  /** The level, and what else decides about the fields that the user gets. */
  viewOf(scope: string): string | undefined {
    const level = this.scopes.get(scope);
    if (level === 'coach' && this.withheld.has(scope.split(':')[1]!)) return 'coach:withheld';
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

  /** An entry that the same request brings as the athlete's shootings. */
  enter(eventId: string, athleteId: string): void {
    this.entrants.set(eventId, (this.entrants.get(eventId) ?? new Set()).add(athleteId));
  }

  grant(scope: string, level: Level): void {
    if (rank(level) > rank(this.scopes.get(scope))) this.scopes.set(scope, level);
  }

  grantListed(eventId: string, athleteId: string): void {
    this.grant(listedScope(eventId, athleteId), 'listed');
    this.listed.set(athleteId, (this.listed.get(athleteId) ?? new Set()).add(eventId));
  }

  /** Whoever the athlete is sees all, and the owner of one without an account; others what is shared. */
  grantAthlete(id: string, level: Level, details: AthleteDetails = {}): void {
    this.grant(rootScope('athlete', id), level);
    // Those who only look at a team are no coaches.
    if (details.isThroughTeam && level === 'view') return;
    this.grant(diaryScope(id, 'coach'), level);
    this.grant(diaryScope(id, 'private', this.userId), level);
    if (level === 'coach' && details.heldBackBy) {
      this.withheld.set(id, details.heldBackBy);
      return;
    }
    if (level === 'coach') {
      for (const consent of ['health_data', 'cycle_data'] as const) {
        this.grantUnder(consent, recordedScope(id, consent), level);
      }
    }
    const scopes = isTrusted(level) ? privateScopes(id) : sharedScopes(id, details);
    for (const scope of scopes) {
      this.grantUnder(scope.startsWith('cycle:') ? 'cycle_data' : 'health_data', scope, level);
    }
  }

  private grantUnder(consent: 'health_data' | 'cycle_data', scope: string, level: Level): void {
    if (!this.consents.has(consent)) return;
    this.grant(scope, consent === 'health_data' && this.isHealthPaused ? 'paused' : level);
  }
}

/** What an athlete lets coaches see. */
export interface Sharing {
  health?: unknown;
  hasPhases?: boolean;
}

interface AthleteDetails extends Sharing {
  isThroughTeam?: boolean;
  /** The athlete is this other user, who shares nothing for now. */
  heldBackBy?: string | null;
}

const levels = ['paused', 'derived', 'listed', 'view', 'edit', 'coach', 'self', 'own'] as const;
const rank = (level: Level | undefined) => (level ? levels.indexOf(level) : -1);

export const rootScope = (type: string, id: string) => `${type}:${id}`;
/** Of an athlete who has an account: what the user recorded, whether she shares the kind or not. */
const recordedScope = (athleteId: string, consent: string) => `recorded:${athleteId}:${consent}`;
/** No record lies in it. It tells since when the user sees the athlete on the event's start list alone. */
export const listedScope = (eventId: string, athleteId: string) => `listed:${eventId}:${athleteId}`;
export const userScope = (userId: string) => `user:${userId}`;
/** Of plan templates that everybody sees, and only their owners change. */
export const publicScope = 'public';
/** No record lies in it. It tells since when the athlete wants nothing worked out by others. */
export const limitedScope = (athleteId: string) => `limited:${athleteId}`;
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

const allHealthKinds = ['sleep', ...ALL_METRIC_TYPES] as const;

const privateScopes = (athleteId: string): string[] => [
  ...allHealthKinds.map((kind) => healthScope(athleteId, kind)),
  cycleScope(athleteId, 'all'),
  cycleScope(athleteId, 'phases'),
];

/** Those of an athlete's health and cycle records that coaches see. */
function sharedScopes(athleteId: string, { health, hasPhases }: Sharing): string[] {
  const flags = normalizeHealthSharingSettings(health);
  const scopes = allHealthKinds
    .filter((kind) => sharesKind(flags, kind))
    .map((kind) => healthScope(athleteId, kind));
  return hasPhases ? [...scopes, cycleScope(athleteId, 'phases')] : scopes;
}
