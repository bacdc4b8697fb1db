import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { type DiaryLap, MAX_DIARY_LAPS } from '@/features/diary/model/diaryLap';
import { formatLapDuration } from '@/shared/durations';
import { lapFigures, type StopwatchLap } from './stopwatchState';

const DAY_MS = 86_400_000;
const LONGEST_NOTE = 500;

const withinADay = (ms: number) => Math.min(Math.max(0, Math.round(ms)), DAY_MS);

/** As many as an activity carries, numbered anew. */
export function toDiaryLaps(laps: readonly StopwatchLap[]): DiaryLap[] {
  return laps.slice(0, MAX_DIARY_LAPS).map(({ lap_time_ms, total_time_ms, note }, index) => {
    const kept = note?.trim().slice(0, LONGEST_NOTE);
    return {
      lap_number: index + 1,
      lap_time_ms: withinADay(lap_time_ms),
      total_time_ms: withinADay(total_time_ms),
      ...(kept && { note: kept }),
    };
  });
}

/** With two decimals, a day at most. */
export const msToDurationMinutes = (ms: number): number =>
  Math.min(Math.round(Math.max(0, ms) / 600) / 100, 1440);

export function buildStopwatchActivity(
  activity: Pick<DiaryActivity, 'id' | 'diary_entry_id' | 'activity_type'>,
  session: { laps: readonly StopwatchLap[]; elapsedMs: number },
): DiaryActivity {
  return {
    ...activity,
    custom_activity_name: null,
    intensity: null,
    distance_km: null,
    duration_minutes: msToDurationMinutes(session.elapsedMs),
    heart_rate_avg: null,
    heart_rate_max: null,
    calories: null,
    notes: null,
    laps: toDiaryLaps(session.laps),
    sort_order: 0,
    synced_at: null,
    is_dirty: true,
  };
}

export interface LapSummaryLabels {
  total: string;
  laps: string;
  lap: string;
  best: string;
  worst: string;
  average: string;
}

/** All laps in words, also those that the activity can't carry. */
export function formatLapSummary(
  { laps, elapsedMs }: { laps: readonly StopwatchLap[]; elapsedMs: number },
  labels: LapSummaryLabels,
  /** "Total: 2:10.0", as the language writes it. */
  labelled: (label: string, value: string | number) => string,
): string {
  const time = formatLapDuration;
  const lines = [
    `${labelled(labels.total, time(elapsedMs))} · ${labelled(labels.laps, laps.length)}`,
  ];
  const { bestLapMs, worstLapMs, averageLapMs } = lapFigures(laps);
  const numberOf = (ms: number) => laps.find(({ lap_time_ms }) => lap_time_ms === ms)!.lap_number;
  if (laps.length > 1 && bestLapMs !== null && worstLapMs !== null && averageLapMs !== null) {
    const named = (ms: number) => `${time(ms)} (${labels.lap} ${numberOf(ms)})`;
    lines.push(
      labelled(labels.best, named(bestLapMs)),
      labelled(labels.worst, named(worstLapMs)),
      labelled(labels.average, time(averageLapMs)),
    );
  }
  if (laps.length > 0) lines.push('');
  for (const { lap_number, lap_time_ms, total_time_ms, note } of laps) {
    const times = `${time(lap_time_ms)} (${time(total_time_ms)})`;
    const words = note?.trim();
    lines.push(labelled(`${labels.lap} ${lap_number}`, times) + (words ? ` – ${words}` : ''));
  }
  return lines.join('\n');
}
