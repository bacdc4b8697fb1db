import { groupBy } from './groupBy';

/** What an app counted in a while: steps, metres, energy. */
export interface Counted {
  app: string;
  start: number;
  end: number;
  value: number;
}

/** Phone and watch count the same steps, and some apps write theirs twice, or by the hour and for the whole day. */
export function countOnce(counted: readonly Counted[]): number {
  const apps = [...groupBy(counted, ({ app }) => app).values()];
  const sums = apps.map((ofApp) =>
    sumApart([...ofApp].sort((a, b) => a.start - b.start || b.end - a.end)),
  );
  return Math.max(0, ...sums);
}

/** Of a while and those within it counts what is more. Earlier and longer ones come first. */
function sumApart(counted: readonly Counted[]): number {
  let sum = 0;
  for (let next = 0; next < counted.length; ) {
    const whole = counted[next]!;
    const first = next + 1;
    do next++;
    while (next < counted.length && counted[next]!.end <= whole.end);
    sum += Math.max(whole.value, sumApart(counted.slice(first, next)));
  }
  return sum;
}

interface StoredRecord {
  startTime?: string;
  endTime?: string;
  metadata?: { dataOrigin?: string };
}

/** The same for records as Android's health store has them. */
export const countRecordsOnce = <Row extends object>(
  records: readonly Row[],
  measure: (record: Row) => number | undefined,
): number =>
  countOnce(
    records.map((record) => {
      const { startTime = '', endTime = '', metadata }: StoredRecord = record;
      return {
        app: metadata?.dataOrigin ?? '',
        start: Date.parse(startTime),
        end: Date.parse(endTime),
        value: measure(record) || 0,
      };
    }),
  );
