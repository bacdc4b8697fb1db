import type { Transaction } from 'kysely';
import type { FitnessAggregate, MetricType } from '@/features/health/model/fitnessMetric';
import { mean } from '@/shared/mean';
import type { Tables } from '../database/tables';
import type { Access } from './access';
import { batchesOf, bytesOfAll } from './records';

type Metric = Pick<
  Tables['records'],
  'type' | 'athlete_id' | 'owner_id' | 'lookup' | 'scope' | 'data'
>;

/** Of an erased value only the scope still says what was measured. */
const metricTypeOf = ({ scope }: Metric) => scope.slice(scope.lastIndexOf(':') + 1) as MetricType;

const meanId = (row: Metric) => `${row.athlete_id}:${metricTypeOf(row)}:${row.lookup}`;

/** In bytes: the notes of the values are read, too, and must not lie in memory all at once. */
const PAGE_SIZE = 10_000_000;

function* pagesOf(days: readonly { lookup: string | null; bytes: number | null }[]) {
  let page: string[] = [];
  let length = 0;
  for (const { lookup, bytes } of days) {
    length += Number(bytes);
    if (page.length > 0 && length > PAGE_SIZE) {
      yield page;
      page = [];
      length = Number(bytes);
    }
    page.push(lookup!);
  }
  if (page.length > 0) yield page;
}

/**
 * The mean of each day, athlete and kind of value of which a value changed, over all values that the
 * user sees. A day without any says that its mean is gone.
 */
export async function dailyMeans(
  transaction: Transaction<Tables>,
  access: Access,
  changed: readonly Metric[],
): Promise<object[]> {
  const days = new Map<string, { row: Metric; values: number[] }>();
  for (const row of changed) days.set(meanId(row), { row, values: [] });
  const paused = new Set<string>();
  const athletes = [...new Set(changed.flatMap(({ athlete_id }) => athlete_id ?? []))];
  const valuesOn = (dates: readonly string[]) =>
    transaction
      .selectFrom('records')
      .where('type', '=', 'fitness_metric')
      .where('lookup', 'in', dates)
      .where('athlete_id', 'in', athletes)
      .where('deleted_at', 'is', null);
  for (const batch of batchesOf(new Set(changed.flatMap(({ lookup }) => lookup ?? [])))) {
    const lengths = await valuesOn(batch)
      .select(['lookup', bytesOfAll])
      .groupBy('lookup')
      .execute();
    for (const dates of pagesOf(lengths)) {
      const columns = ['type', 'athlete_id', 'owner_id', 'lookup', 'scope', 'data'] as const;
      for (const row of await valuesOn(dates).select(columns).execute()) {
        if (access.levelOn(row) === 'paused') paused.add(meanId(row));
        const day = access.sees(row) && days.get(meanId(row));
        if (day) day.values.push(Number(JSON.parse(row.data).value));
      }
    }
  }
  // Devices keep their mean of a day on which some values are left.
  for (const id of paused) days.delete(id);
  return [...days].map(([id, { row, values }]) => {
    const athlete_id = row.athlete_id!;
    if (values.length === 0) return { id, athlete_id, deleted_at: new Date().toISOString() };
    const avg_value = mean(values);
    const metric_type = metricTypeOf(row);
    return {
      id,
      athlete_id,
      metric_type,
      date: row.lookup ?? '',
      avg_value,
    } satisfies FitnessAggregate;
  });
}
