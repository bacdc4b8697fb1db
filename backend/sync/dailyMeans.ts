import type { FitnessAggregate, MetricType } from '@/features/health/model/fitnessMetric';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import type { Access } from './access';
import type { AnswerPart } from './answerPieces';
import { type DayPlace, PAGE_ROWS } from './changedRows';
import { batchesOf } from './records';

type Metric = Pick<Tables['records'], 'type' | 'athlete_id' | 'owner_id' | 'lookup' | 'scope'>;

/** Of an erased value only the scope still says what was measured. */
const metricTypeOf = ({ scope }: Metric) => scope.slice(scope.lastIndexOf(':') + 1) as MetricType;

const meanId = (row: Metric) => `${row.athlete_id}:${metricTypeOf(row)}:${row.lookup}`;

/**
 * The mean of each day, athlete and kind of value of which a value changed, over all values that the
 * user sees. A day without any says that its mean is gone.
 */
export function* dailyMeans(access: Access, changed: readonly Metric[]): Generator<AnswerPart> {
  let comma = '';
  const dated = changed.filter(({ lookup }) => lookup);
  for (const [athleteId, rows] of Map.groupBy(dated, ({ athlete_id }) => athlete_id!)) {
    const wanted = Map.groupBy(rows, ({ lookup }) => lookup!);
    for (const days of batchesOf([...wanted.keys()].sort())) {
      const values = new DaysValues(access, athleteId, days);
      while (!values.isRead) yield (database) => values.readOn(database);
      const ofDays = days.flatMap((day) => wanted.get(day)!);
      for (const row of new Map(ofDays.map((each) => [meanId(each), each])).values()) {
        const mean = values.meanOf(row);
        if (!mean) continue;
        yield comma + JSON.stringify(mean);
        comma = ',';
      }
    }
  }
}

/** What was measured of an athlete on some days, a page at a time: of one day there may be a hundred thousand. */
class DaysValues {
  /** Where the last page ended: the rest of its day comes next. */
  private last: DayPlace | undefined;
  private readonly totals = new Map<string, { sum: number; count: number }>();
  private readonly paused = new Set<string>();

  constructor(
    private readonly access: Access,
    private readonly athleteId: string,
    /** Those left, in order. */
    private days: readonly string[],
  ) {}

  get isRead(): boolean {
    return !this.last && this.days.length === 0;
  }

  async readOn(database: Database): Promise<void> {
    const { last, days } = this;
    const rows = database
      .selectFrom('records')
      .select(['day', 'id', 'type', 'athlete_id', 'owner_id', 'lookup', 'scope', 'data'])
      .where('type', '=', 'fitness_metric')
      .where('athlete_id', '=', this.athleteId)
      .where('deleted_at', 'is', null)
      .orderBy('day')
      .orderBy('id')
      .limit(PAGE_ROWS);
    const page = await (last
      ? rows.where('day', '=', last.day).where('id', '>', last.id)
      : rows.where('day', 'in', days)
    ).execute();
    for (const row of page) this.add(row);
    this.last = page[PAGE_ROWS - 1];
    if (this.last) this.days = days.filter((day) => day > this.last!.day!);
    else if (!last) this.days = [];
  }

  private add(row: Metric & { data: string }): void {
    const id = meanId(row);
    if (this.access.levelOn(row) === 'paused') this.paused.add(id);
    if (!this.access.sees(row)) return;
    const { sum, count } = this.totals.get(id) ?? { sum: 0, count: 0 };
    this.totals.set(id, { sum: sum + Number(JSON.parse(row.data).value), count: count + 1 });
  }

  /** Null where devices keep theirs, of a day on which some values are left. */
  meanOf(row: Metric) {
    const id = meanId(row);
    if (this.paused.has(id)) return null;
    const athlete_id = this.athleteId;
    const total = this.totals.get(id);
    if (!total) return { id, athlete_id, deleted_at: new Date().toISOString() };
    const avg_value = total.sum / total.count;
    const metric_type = metricTypeOf(row);
    return { id, athlete_id, metric_type, date: row.lookup!, avg_value } satisfies FitnessAggregate;
  }
}
