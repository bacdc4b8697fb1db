import type { Transaction } from 'kysely';
import type { FitnessAggregate, FitnessMetric } from '@/features/health/model/fitnessMetric';
import type { Tables } from '../database/tables';
import type { Access } from './access';
import { batchesOf } from './records';

type Metric = Pick<Tables['records'], 'athlete_id' | 'lookup' | 'data'>;

const meanId = ({ athlete_id, lookup }: Metric, type: string) => `${athlete_id}:${type}:${lookup}`;

/**
 * The mean of each day, athlete and kind of value of which a value changed, over all values that the
 * user sees. A day without any says that its mean is gone.
 */
export async function dailyMeans(
  transaction: Transaction<Tables>,
  access: Access,
  changed: readonly Metric[],
): Promise<object[]> {
  const values = new Map<string, { metric: FitnessMetric; date: string; values: number[] }>();
  const typeOf = (row: Metric): FitnessMetric => JSON.parse(row.data);
  for (const row of changed) {
    const metric = typeOf(row);
    values.set(meanId(row, metric.metric_type), { metric, date: row.lookup ?? '', values: [] });
  }
  const athletes = [...new Set(changed.flatMap(({ athlete_id }) => athlete_id ?? []))];
  for (const days of batchesOf(new Set(changed.flatMap(({ lookup }) => lookup ?? [])))) {
    const rows = await transaction
      .selectFrom('records')
      .select(['athlete_id', 'lookup', 'scope', 'data'])
      .where('type', '=', 'fitness_metric')
      .where('lookup', 'in', days)
      .where('athlete_id', 'in', athletes)
      .where('deleted_at', 'is', null)
      .execute();
    for (const row of rows) {
      const metric = typeOf(row);
      const day = values.get(meanId(row, metric.metric_type));
      if (day && access.scopes.has(row.scope)) day.values.push(Number(metric.value));
    }
  }
  return [...values].map(([id, { metric, date, values }]) => {
    const { athlete_id, metric_type } = metric;
    if (values.length === 0) return { id, athlete_id, deleted_at: new Date().toISOString() };
    const avg_value = values.reduce((sum, value) => sum + value, 0) / values.length;
    return { id, athlete_id, metric_type, date, avg_value } satisfies FitnessAggregate;
  });
}
