import type { ActivityType, DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry, DiaryVisibility } from '@/features/diary/model/diaryEntry';
import { type DiaryLap, MAX_DIARY_LAPS } from '@/features/diary/model/diaryLap';
import { toDateString, toTimeString } from '@/shared/days';
import { formatLapDuration } from '@/shared/durations';
import { generateId } from '@/shared/ids';
import { lapFigures, type StopwatchLap } from './stopwatchState';

const DAY_MS = 86_400_000;
const LONGEST_NOTE = 500;

interface Session {
  laps: readonly StopwatchLap[];
  elapsedMs: number;
}

const withinADay = (ms: number) =>
  Number.isFinite(ms) ? Math.min(Math.max(0, Math.round(ms)), DAY_MS) : 0;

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

interface NewActivity extends Session {
  activityId: string;
  entryId: string;
  activityType: ActivityType;
}

export function buildStopwatchActivity(activity: NewActivity): DiaryActivity {
  return {
    id: activity.activityId,
    diary_entry_id: activity.entryId,
    activity_type: activity.activityType,
    custom_activity_name: null,
    intensity: null,
    distance_km: null,
    duration_minutes: msToDurationMinutes(activity.elapsedMs),
    heart_rate_avg: null,
    heart_rate_max: null,
    calories: null,
    notes: null,
    laps: toDiaryLaps(activity.laps),
    sort_order: 0,
    synced_at: null,
    is_dirty: true,
  };
}

/** Of several equally fast or slow laps the first counts. */
export function computeLapStats(laps: readonly StopwatchLap[]) {
  const { bestLapMs, worstLapMs, averageLapMs } = lapFigures(laps);
  if (bestLapMs === null || worstLapMs === null || averageLapMs === null) return null;
  const numberOf = (ms: number) => laps.find(({ lap_time_ms }) => lap_time_ms === ms)!.lap_number;
  return {
    bestLapMs,
    worstLapMs,
    averageLapMs,
    bestLapNumber: numberOf(bestLapMs),
    worstLapNumber: numberOf(worstLapMs),
  };
}

/** As the summary and the form write times. */
export const formatSummaryTime = formatLapDuration;

const english = {
  total: 'Total',
  laps: 'Laps',
  lap: 'Lap',
  best: 'Best',
  worst: 'Worst',
  average: 'Average',
};
export type LapSummaryLabels = Partial<typeof english>;

/** "Total: 2:10.0", as a language writes it. */
type Labelled = (label: string, value: string | number) => string;

/** All laps in words, also those that the activity can't carry. */
export function formatLapSummary(
  { laps, elapsedMs }: Session,
  labels: LapSummaryLabels = {},
  labelled: Labelled = (label, value) => `${label}: ${value}`,
): string {
  const words = { ...english, ...labels };
  const time = formatSummaryTime;
  const lines = [
    `${labelled(words.total, time(elapsedMs))} · ${labelled(words.laps, laps.length)}`,
  ];
  const stats = computeLapStats(laps);
  if (stats && laps.length > 1) {
    const named = (ms: number, lap: number) => `${time(ms)} (${words.lap} ${lap})`;
    lines.push(
      labelled(words.best, named(stats.bestLapMs, stats.bestLapNumber)),
      labelled(words.worst, named(stats.worstLapMs, stats.worstLapNumber)),
      labelled(words.average, time(stats.averageLapMs)),
    );
  }
  if (laps.length > 0) lines.push('');
  for (const { lap_number, lap_time_ms, total_time_ms, note } of laps) {
    const times = `${time(lap_time_ms)} (${time(total_time_ms)})`;
    const remark = note?.trim();
    lines.push(labelled(`${words.lap} ${lap_number}`, times) + (remark ? ` – ${remark}` : ''));
  }
  return lines.join('\n');
}

interface NewEntry extends Session {
  athleteId: string;
  userId: string;
  visibility: DiaryVisibility;
  title: string;
  activityType?: ActivityType;
  /** The same ids again when a save is tried once more. */
  activityId?: string;
  entryId?: string;
  now?: Date;
  labels?: LapSummaryLabels;
  labelled?: Labelled;
}

/** What a stopwatch knows nothing of. */
const open = {
  activity_type: null,
  distance_km: null,
  duration_minutes: null,
  heart_rate_avg: null,
  heart_rate_max: null,
  calories: null,
  mood: null,
  energy_level: null,
  sleep_quality: null,
  sleep_hours: null,
  muscle_soreness: null,
  stress_level: null,
  temperature: null,
  weather: null,
  wind_conditions: null,
  goals: null,
  went_well: null,
  to_improve: null,
  event_id: null,
} satisfies Partial<DiaryEntry>;

export function buildStopwatchDiaryEntry(entry: NewEntry) {
  const { laps, elapsedMs, activityType = 'running', now = new Date() } = entry;
  const { activityId = generateId(), entryId = generateId() } = entry;
  const activity = { activityId, entryId, activityType, elapsedMs, laps };
  return {
    ...open,
    id: entryId,
    athlete_id: entry.athleteId,
    user_id: entry.userId,
    entry_date: toDateString(now),
    entry_time: toTimeString(now),
    title: entry.title,
    content: formatLapSummary({ laps, elapsedMs }, entry.labels, entry.labelled),
    entry_type: 'training',
    visibility: entry.visibility,
    shooting_session_ids: [],
    activities: [buildStopwatchActivity(activity)],
    synced_at: null,
    is_dirty: true,
    created_at: now.toISOString(),
    updated_at: now.toISOString(),
  } satisfies DiaryEntry;
}
