import { countOnce } from '@/shared/countOnce';
import { toDateString } from '@/shared/days';
import { groupBy } from '@/shared/groupBy';
import { mean } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import type { HealthSample } from '../store/healthStoreTypes';
import { localDateOf } from '../store/placeClock';

/** How the samples of a day become one value. */
export type DayMode = 'average' | 'sum' | 'latest';

const noonOf = (day: Date) => {
  const noon = new Date(day);
  noon.setHours(12, 0, 0, 0);
  return noon;
};

const valueOfDay: Record<DayMode, (newestFirst: readonly HealthSample[]) => number> = {
  latest: ([newest]) => newest!.value,
  average: (samples) => mean(samples.map(({ value }) => value)),
  sum: (samples) =>
    countOnce(
      samples.map(({ sourceId, value, date, endDate = date }) => ({
        app: sourceId,
        start: +date,
        end: +endDate,
        value,
      })),
    ),
};

/** One value for each day of the place. The latest keeps its instant, which is the same on all devices. */
export function aggregateSamplesByDay(
  samples: readonly HealthSample[],
  metricType: string,
  mode: DayMode = 'average',
): HealthSample[] {
  const days = groupBy(samples, (sample) => toDateString(localDateOf(sample)));
  return [...days].map(([day, ofDay]) => {
    const newestFirst = [...ofDay].sort((a, b) => +b.date - +a.date);
    const newest = newestFirst[0]!;
    return {
      ...newest,
      id: `${metricType}_${day}`,
      value: rounded(valueOfDay[mode](newestFirst), 10),
      date: mode === 'latest' ? newest.date : noonOf(localDateOf(newest)),
    };
  });
}
