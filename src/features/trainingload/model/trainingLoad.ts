import { addDays, lastNDayKeys, parseDate, toDateString } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import type { ThresholdResolver } from './thresholdHeartRate';
import { calculateActivityTss, type ScoredActivity } from './trainingStress';

/** Days over which fitness and fatigue are averaged. */
const CTL_SPAN = 42;
const ATL_SPAN = 7;
/** Days before a day that enter its averages. */
export const LOAD_LOOKBACK_DAYS = 90;
/** Fitness and fatigue begin at 0, and until then every beginner would look worn out. */
const DAYS_UNTIL_FORM = 28;

export interface LoadEntry {
  entry_date: string;
  activities?: readonly ScoredActivity[] | null;
}

/** The stress of each day that had any. */
export type DailyTss = ReadonlyMap<string, number>;

/** All with one decimal. */
export interface TrainingLoad {
  /** Fitness. */
  ctl: number;
  /** Fatigue. */
  atl: number;
  /** Form: fitness less fatigue. */
  tsb: number;
}

/** The threshold heart rate may be one for all days. */
export function buildDailyTss(
  entries: readonly LoadEntry[],
  threshold: number | null | ThresholdResolver,
): DailyTss {
  const days = new Map<string, number>();
  for (const { entry_date: day, activities } of entries) {
    if (!day || !activities?.length) continue;
    const hr = typeof threshold === 'function' ? threshold(day) : threshold;
    const load = activities.reduce((sum, each) => sum + calculateActivityTss(each, hr), 0);
    if (load > 0) days.set(day, (days.get(day) ?? 0) + load);
  }
  return days;
}

/** At the end of the last of these days. */
function loadAfter(dailyTss: DailyTss, days: readonly string[]): TrainingLoad {
  let [fitness, fatigue] = [0, 0];
  for (const day of days) {
    const tss = dailyTss.get(day) ?? 0;
    fitness += ((tss - fitness) * 2) / (CTL_SPAN + 1);
    fatigue += ((tss - fatigue) * 2) / (ATL_SPAN + 1);
  }
  return {
    ctl: rounded(fitness, 10),
    atl: rounded(fatigue, 10),
    tsb: rounded(fitness - fatigue, 10),
  };
}

export function computeTrainingLoad(dailyTss: DailyTss, asOf = new Date()): TrainingLoad {
  return loadAfter(dailyTss, lastNDayKeys(LOAD_LOOKBACK_DAYS + 1, asOf));
}

interface LoadPoint extends TrainingLoad {
  date: string;
}

/** `computeTrainingLoad` of each of the n days that end with this one, oldest first. */
export function trainingLoadSeries(dailyTss: DailyTss, n: number, last = new Date()): LoadPoint[] {
  const days = lastNDayKeys(LOAD_LOOKBACK_DAYS + n, last);
  return days.slice(LOAD_LOOKBACK_DAYS).map((date, index) => ({
    date,
    ...loadAfter(dailyTss, days.slice(index, index + LOAD_LOOKBACK_DAYS + 1)),
  }));
}

export function tsbSeries(dailyTss: DailyTss, n: number, last = new Date()) {
  return trainingLoadSeries(dailyTss, n, last).map(({ date, tsb }) => ({ date, tsb }));
}

/** From when on the load up to this day makes a form; null without any. */
export function firstDayOfForm(dailyTss: DailyTss, day: string): string | null {
  const oldest = toDateString(addDays(parseDate(day), -LOAD_LOOKBACK_DAYS));
  const [first] = [...dailyTss.keys()].filter((each) => each >= oldest && each <= day).sort();
  return first ? toDateString(addDays(parseDate(first), DAYS_UNTIL_FORM)) : null;
}

export function hasForm(dailyTss: DailyTss, day: string): boolean {
  const first = firstDayOfForm(dailyTss, day);
  return first !== null && first <= day;
}

/** The form of those of the last n days that have one, oldest first. */
export function formsByDay(
  dailyTss: DailyTss,
  n: number,
  last = new Date(),
): ReadonlyMap<string, number> {
  const known = tsbSeries(dailyTss, n, last).filter(({ date }) => hasForm(dailyTss, date));
  return new Map(known.map(({ date, tsb }) => [date, tsb]));
}

/** The first day of diary that a series of n days needs. */
export function firstDayOfLoad(n: number, last: Date): string {
  return toDateString(addDays(last, 1 - n - LOAD_LOOKBACK_DAYS));
}
