import type { Transaction } from 'kysely';
import type { FitnessAggregate, MetricType } from '@/features/health/model/fitnessMetric';
import { mean } from '@/shared/mean';
import type { Tables } from '../database/tables';
import type { Access } from './access';
import { batchesOf } from './records';

type Metric = Pick<
  Tables['records'],
  'type' | 'athlete_id' | 'owner_id' | 'lookup' | 'scope' | 'data'
>;

/** Of an erased value only the scope still says what was measured. */
const metricTypeOf = ({ scope }: Metric) => scope.slice(scope.lastIndexOf(':') + 1) as MetricType;

const meanId = (row: Metric) => `${row.athlete_id}:${metricTypeOf(row)}:${row.lookup}`;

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
  for (const dates of batchesOf(new Set(changed.flatMap(({ lookup }) => lookup ?? [])))) {
    const rows = await transaction
      .selectFrom('records')
      .select(['type', 'athlete_id', 'owner_id', 'lookup', 'scope', 'data'])
      .where('type', '=', 'fitness_metric')
      .where('lookup', 'in', dates)
      .where('athlete_id', 'in', athletes)
      .where('deleted_at', 'is', null)
      .execute();
    for (const row of rows) {
      if (access.levelOn(row) === 'paused') paused.add(meanId(row));
      const day = access.sees(row) && days.get(meanId(row));
      if (day) day.values.push(Number(JSON.parse(row.data).value));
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
