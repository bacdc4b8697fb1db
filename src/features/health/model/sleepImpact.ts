import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DailySleep } from '@/features/health/model/dailySleep';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { isShotHit, percentage } from '@/features/shooting/model/targetGeometry';
import { groupBy } from '@/shared/groupBy';
import { meanOf } from '@/shared/mean';
import { median } from '@/shared/median';
import { rounded } from '@/shared/rounded';
import { resolveSleepReadings } from './sleepReadings';

/** Fewer days say nothing. */
export const MIN_DAYS_PER_SIDE = 5;

/** The days after shorter nights, or those after longer ones. */
export interface SleepImpactSide {
  days: number;
  meanHours: number;
  /** Percent. */
  accuracy: number | null;
  /** How hard trainings felt, 1..10. */
  rpe: number | null;
}

export interface SleepImpact {
  /** The night in the middle; as long as it counts as rested. */
  splitHours: number;
  short: SleepImpactSide;
  rested: SleepImpactSide;
  /** What short nights cost: points of accuracy, and how much harder trainings felt. */
  accuracyDelta: number | null;
  rpeDelta: number | null;
}

type ByDay = ReadonlyMap<string, number>;
/** Some come with their own verdict, which stands. */
type JudgedShot = Shot & { is_hit?: boolean | null };

/** Percent of the recorded shots, not rounded; dry firing and zeroing are no measure. */
export function accuracyByDay(
  sessions: readonly ShootingSession[],
  shots: readonly JudgedShot[],
): ByDay {
  const counted = filterLiveSessions(sessions).filter(({ type }) => type !== 'zeroing');
  const live = shots.filter(({ deleted_at }) => !deleted_at);
  const bySession = groupBy(live, ({ shooting_session_id }) => shooting_session_id);
  const accuracies = new Map<string, number>();
  for (const [day, ofDay] of groupBy(counted, ({ session_date }) => session_date.slice(0, 10))) {
    const hits = ofDay.flatMap(({ id, stance }) =>
      (bySession.get(id) ?? []).map((shot) => shot.is_hit ?? isShotHit(shot, stance)),
    );
    if (hits.length > 0) accuracies.set(day, percentage(hits.filter(Boolean).length, hits.length));
  }
  return accuracies;
}

/** The mean effort; an entry's own copies of its activities count only where there are no records. */
export function rpeByDay(
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
): ByDay {
  const byEntry = groupBy(activities, ({ diary_entry_id }) => diary_entry_id);
  const efforts = new Map<string, number>();
  for (const [day, ofDay] of groupBy(entries, ({ entry_date }) => entry_date)) {
    const done = ofDay.flatMap((entry) => byEntry.get(entry.id) ?? entry.activities ?? []);
    const mean = meanOf(done.map(({ intensity }) => intensity));
    if (mean !== null) efforts.set(day, mean);
  }
  return efforts;
}

interface Day {
  hours: number;
  accuracy: number | undefined;
  rpe: number | undefined;
}

function sideOf(days: readonly Day[]): SleepImpactSide | null {
  if (days.length < MIN_DAYS_PER_SIDE) return null;
  const mean = (field: 'accuracy' | 'rpe', stepsPerUnit: number) => {
    const values = days.flatMap((day) => day[field] ?? []);
    return values.length >= MIN_DAYS_PER_SIDE ? rounded(meanOf(values)!, stepsPerUnit) : null;
  };
  return {
    days: days.length,
    meanHours: rounded(meanOf(days.map(({ hours }) => hours))!, 10),
    accuracy: mean('accuracy', 1),
    rpe: mean('rpe', 10),
  };
}

const difference = (a: number | null, b: number | null) =>
  a === null || b === null ? null : rounded(a - b, 10);

/** How an athlete shoots and feels after short nights; null while too few days tell it. */
export function sleepImpact(
  sleeps: readonly DailySleep[],
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
): SleepImpact | null {
  const [accuracies, efforts] = [accuracyByDay(sessions, shots), rpeByDay(entries, activities)];
  const days = resolveSleepReadings(sleeps, entries)
    .map(({ date, sleep_hours }): Day => {
      return {
        hours: Number(sleep_hours),
        accuracy: accuracies.get(date),
        rpe: efforts.get(date),
      };
    })
    .filter(({ hours, accuracy, rpe }) => hours > 0 && (accuracy ?? rpe) !== undefined);
  if (days.length < 2 * MIN_DAYS_PER_SIDE) return null;
  const splitHours = rounded(median(days.map(({ hours }) => hours)), 4);
  const short = sideOf(days.filter(({ hours }) => hours < splitHours));
  const rested = sideOf(days.filter(({ hours }) => hours >= splitHours));
  if (!short || !rested) return null;
  return {
    splitHours,
    short,
    rested,
    accuracyDelta: difference(rested.accuracy, short.accuracy),
    rpeDelta: difference(short.rpe, rested.rpe),
  };
}
