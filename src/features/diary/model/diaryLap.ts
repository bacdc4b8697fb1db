/** A lap of the stopwatch, kept with a diary activity. */
export interface DiaryLap {
  lap_number: number;
  lap_time_ms: number;
  /** Elapsed at the end of the lap. */
  total_time_ms: number;
  note?: string;
}

/** The most that one activity carries. */
export const MAX_DIARY_LAPS = 200;

/** As numbers are read from what other writers stored; missing fields and words are none. */
function readNumber(value: unknown): number {
  const isReadable = value === null || ['number', 'string', 'boolean'].includes(typeof value);
  return isReadable ? Number(value) : Number.NaN;
}

const wholeMilliseconds = (value: number) =>
  Number.isFinite(value) ? Math.max(0, Math.round(value)) : 0;

/** In order, whatever was stored. A lap without any time is left out. */
export function normalizeDiaryLaps(raw: unknown): DiaryLap[] {
  if (!Array.isArray(raw)) return [];
  const laps = raw.flatMap((stored: Partial<Record<keyof DiaryLap, unknown>> | null, index) => {
    if (typeof stored !== 'object' || stored === null) return [];
    const time = readNumber(stored.lap_time_ms);
    const total = readNumber(stored.total_time_ms);
    if (!Number.isFinite(time) && !Number.isFinite(total)) return [];
    const number = readNumber(stored.lap_number);
    const note = typeof stored.note === 'string' && stored.note.trim();
    const lap: DiaryLap = {
      lap_number: Number.isFinite(number) && number >= 1 ? Math.round(number) : index + 1,
      lap_time_ms: wholeMilliseconds(time),
      total_time_ms: wholeMilliseconds(total),
      ...(note && { note }),
    };
    return [lap];
  });
  return laps.sort((a, b) => a.lap_number - b.lap_number).slice(0, MAX_DIARY_LAPS);
}

export interface DiaryLapStats {
  laps: DiaryLap[];
  count: number;
  totalMs: number;
  bestMs: number;
  bestLapNumber: number;
  worstMs: number;
  worstLapNumber: number;
  averageMs: number;
}

/** Of whatever was stored; null without a single lap. */
export function diaryLapStats(raw: unknown): DiaryLapStats | null {
  const laps = normalizeDiaryLaps(raw);
  const [first] = laps;
  if (!first) return null;
  let best = first;
  let worst = first;
  let sum = 0;
  let elapsed = 0;
  for (const lap of laps) {
    if (lap.lap_time_ms < best.lap_time_ms) best = lap;
    if (lap.lap_time_ms > worst.lap_time_ms) worst = lap;
    sum += lap.lap_time_ms;
    elapsed = Math.max(elapsed, lap.total_time_ms);
  }
  return {
    laps,
    count: laps.length,
    totalMs: Math.max(elapsed, sum),
    bestMs: best.lap_time_ms,
    bestLapNumber: best.lap_number,
    worstMs: worst.lap_time_ms,
    worstLapNumber: worst.lap_number,
    averageMs: Math.round(sum / laps.length),
  };
}
