import { rowsBy } from '@/data/rows';
import { comparedShotFields } from '@/server/comparedFields';
import { toDateString } from '@/shared/days';
import { buildDryFireResults } from '../../model/dryFireBoard';
import type { ShootingSession } from '../../model/shootingSession';
import type { Shot } from '../../model/shot';
import { pairSplitsToShots } from '../../model/timerLaps';
import type { WeatherValue } from '../../model/weather';
import type { RecorderTarget } from './recorderTarget';

/** The session's shots as they are stored: with the laps of their targets. */
export function shotsToSave(targets: readonly RecorderTarget[]): Shot[] {
  return targets.flatMap(({ shots, splits, stance }) => {
    const ordered = [...shots].sort((one, other) => one.shot_number - other.shot_number);
    return pairSplitsToShots(ordered, splits).map((shot) => ({ ...shot, stance }));
  });
}

/** What tells the server and other devices of a removed shot; only the ids mean anything. */
export function tombstone(sessionId: string, shotId: string): Shot {
  return {
    id: shotId,
    shooting_session_id: sessionId,
    target_number: 1,
    position_x: 0,
    position_y: 0,
    stance: 'prone',
    shot_number: 1,
    deleted: true,
  };
}

export function weatherText(weather: WeatherValue | undefined): string | null {
  if (!weather || (weather.conditions === null && weather.temperature === null)) return null;
  const { temperature, conditions } = weather;
  return JSON.stringify({ temperature, conditions });
}

export function boardsToSave(targets: readonly RecorderTarget[]) {
  const results = buildDryFireResults(targets);
  return results.length > 0 ? results : null;
}

/** What a session that is saved for the first time takes from its targets. */
export function fieldsOfNewSession(targets: readonly RecorderTarget[], now: Date) {
  const first = targets[0]!;
  return {
    type: first.type,
    session_date: first.date ?? toDateString(now),
    session_time: first.time,
    weather_conditions: weatherText(first.weather),
    correction_horizontal: first.correctionHorizontal ?? 0,
    correction_vertical: first.correctionVertical ?? 0,
    wind: first.wind ?? null,
    stance: first.stance,
    dry_fire_results: boardsToSave(targets),
  };
}

const comparedFields = [
  'athlete_id',
  'user_id',
  'event_id',
  'equipment_id',
  'type',
  'session_date',
  'session_time',
  'notes',
  'weather_conditions',
  'correction_horizontal',
  'correction_vertical',
  'wind',
  'stance',
] as const satisfies (keyof ShootingSession)[];

const signature = (shot: Shot) =>
  [shot.id, ...comparedShotFields.map((field) => shot[field] ?? '')].join('|');

type Fields = Pick<ShootingSession, 'type' | 'session_date'> & Partial<ShootingSession>;

/** Null and missing are the same, 0 and null are not. Stamps don't count. */
export function isSameSession(one: Fields, other: Fields): boolean {
  return (
    comparedFields.every((field) => (one[field] ?? null) === (other[field] ?? null)) &&
    JSON.stringify(one.dry_fire_results ?? null) === JSON.stringify(other.dry_fire_results ?? null)
  );
}

export function areSameShots(shots: readonly Shot[], others: readonly Shot[]): boolean {
  if (shots === others) return true;
  if (shots.length !== others.length) return false;
  const signatures = new Set(others.map(signature));
  return shots.every((shot) => signatures.has(signature(shot)));
}

/** Whether a save would change nothing. A removed shot always has to be told. */
export function isShootingSessionSaveNoop(
  session: ShootingSession,
  shots: readonly Shot[],
  stored: ShootingSession | undefined,
  allStoredShots: readonly Shot[],
): boolean {
  return (
    stored !== undefined &&
    !shots.some((shot) => shot.deleted) &&
    isSameSession(session, stored) &&
    areSameShots(shots, rowsBy(allStoredShots, 'shooting_session_id', session.id))
  );
}
