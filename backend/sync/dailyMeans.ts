import type { FitnessAggregate, MetricType } from '@/features/health/model/fitnessMetric';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import type { Access } from './access';
import type { AnswerPart } from './answerPieces';

type Metric = Pick<Tables['records'], 'type' | 'athlete_id' | 'owner_id' | 'lookup' | 'scope'>;

/** Of an erased value only the scope still says what was measured. */
const metricTypeOf = ({ scope }: Metric) => scope.slice(scope.lastIndexOf(':') + 1) as MetricType;

/** Values that are read at once. Somebody may have a hundred thousand of one day. */
const PAGE_SIZE = 200;

/**
 * The mean of each day, athlete and kind of value of which a value changed, over all values that the
 * user sees. A day without any says that its mean is gone.
 */
export function* dailyMeans(access: Access, changed: readonly Metric[]): Generator<AnswerPart> {
  let comma = '';
  for (const rows of Map.groupBy(changed, dayOf).values()) {
    const day = new DaysValues(access, rows[0]!);
    while (!day.isRead) yield (database) => day.readOn(database);
    for (const [type, { lookup }] of new Map(rows.map((row) => [metricTypeOf(row), row]))) {
      const mean = day.meanOf(type, lookup ?? '');
      if (!mean) continue;
      yield comma + JSON.stringify(mean);
      comma = ',';
    }
  }
}

const dayOf = ({ athlete_id, lookup }: Metric) => `${lookup}:${athlete_id}`;

class DaysValues {
  isRead = false;
  private lastId = '';
  private readonly totals = new Map<MetricType, { sum: number; count: number }>();
  private readonly paused = new Set<MetricType>();

  constructor(
    private readonly access: Access,
    private readonly day: Metric,
  ) {}

  async readOn(database: Database): Promise<void> {
    const { athlete_id, lookup } = this.day;
    const page = await database
      .selectFrom('records')
      .select(['id', 'type', 'athlete_id', 'owner_id', 'lookup', 'scope', 'data'])
      .where('type', '=', 'fitness_metric')
      .where('athlete_id', '=', athlete_id)
      .where('day', '=', lookup)
      .where('id', '>', this.lastId)
      .where('deleted_at', 'is', null)
      .orderBy('id')
      .limit(PAGE_SIZE)
      .execute();
    for (const row of page) {
      const type = metricTypeOf(row);
      if (this.access.levelOn(row) === 'paused') this.paused.add(type);
      if (!this.access.sees(row)) continue;
      const { sum, count } = this.totals.get(type) ?? { sum: 0, count: 0 };
      this.totals.set(type, { sum: sum + Number(JSON.parse(row.data).value), count: count + 1 });
    }
    this.lastId = page.at(-1)?.id ?? '';
    this.isRead = page.length < PAGE_SIZE;
  }

  /** Null where devices keep theirs, of a day on which some values are left. */
  meanOf(metric_type: MetricType, date: string) {
    if (this.paused.has(metric_type)) return null;
    const athlete_id = this.day.athlete_id!;
    const id = `${athlete_id}:${metric_type}:${date}`;
    const total = this.totals.get(metric_type);
    if (!total) return { id, athlete_id, deleted_at: new Date().toISOString() };
    const avg_value = total.sum / total.count;
    return { id, athlete_id, metric_type, date, avg_value } satisfies FitnessAggregate;
  }
}
