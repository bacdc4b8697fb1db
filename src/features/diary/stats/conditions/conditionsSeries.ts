import { daysBetween, lastNDayKeys, parseDate } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import type { DiaryEntry } from '../../model/diaryEntry';

/** A day, or some days in a row. */
export interface ConditionsPoint {
  date: string;
  dateTo: string;
  /** Degrees Celsius. */
  temperature: number | null;
  /** Percent. */
  humidity: number | null;
  /** The most frequent one; an app that is newer than this one may know more of them. */
  weather: string | null;
}

export interface ConditionsSeries {
  points: ConditionsPoint[];
  hasTemperature: boolean;
  hasHumidity: boolean;
  /** The ends of the scale, whole degrees. */
  tempMin: number | null;
  tempMax: number | null;
  /** In the order in which they first came. */
  weatherSeen: string[];
  hasData: boolean;
}

const MAX_CONDITION_POINTS = 90;

type Entry = Pick<DiaryEntry, 'entry_date' | 'temperature' | 'humidity' | 'weather'>;

/** What the training of these days happened in, both ends included. */
export function buildConditionsSeries(
  entries: readonly Entry[],
  startDate: string,
  endDate: string,
): ConditionsSeries {
  const days = lastNDayKeys(daysBetween(startDate, endDate, true), parseDate(endDate));
  const size = Math.max(1, Math.ceil(days.length / MAX_CONDITION_POINTS));
  const points = days
    .filter((_, index) => index % size === 0)
    .map((date, index): ConditionsPoint => {
      const dateTo = days[Math.min((index + 1) * size, days.length) - 1]!;
      return { date, dateTo, temperature: null, humidity: null, weather: null };
    });
  const entriesOf = points.map((): Entry[] => []);
  for (const entry of byDay(entries)) {
    const day = entry.entry_date.slice(0, 10);
    if (day < startDate || day > endDate) continue;
    entriesOf[Math.floor(daysBetween(startDate, day) / size)]?.push(entry);
  }
  points.forEach((point, index) => {
    const within = entriesOf[index]!;
    point.temperature = meanOf(within.map(({ temperature }) => temperature));
    point.humidity = meanOf(within.map(({ humidity }) => humidity));
    point.weather = mostFrequent(within.flatMap(({ weather }) => weather || []));
  });

  const temperatures = points.flatMap(({ temperature }) => temperature ?? []);
  const hasTemperature = temperatures.length > 0;
  const hasHumidity = points.some(({ humidity }) => humidity !== null);
  const weatherSeen = [...new Set(points.flatMap(({ weather }) => weather ?? []))];
  return {
    points,
    hasTemperature,
    hasHumidity,
    tempMin: hasTemperature ? Math.floor(Math.min(...temperatures) - 1) : null,
    tempMax: hasTemperature ? Math.ceil(Math.max(...temperatures) + 1) : null,
    weatherSeen,
    hasData: hasTemperature || hasHumidity || weatherSeen.length > 0,
  };
}

/** Those of one day keep their order. */
const byDay = (entries: readonly Entry[]) =>
  [...entries].sort((a, b) =>
    a.entry_date < b.entry_date ? -1 : Number(a.entry_date > b.entry_date),
  );

/** Of equally frequent ones the first. */
function mostFrequent(values: readonly string[]): string | null {
  const counts = new Map<string, number>();
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1);
  const most = Math.max(...counts.values());
  return [...counts].find(([, count]) => count === most)?.[0] ?? null;
}
