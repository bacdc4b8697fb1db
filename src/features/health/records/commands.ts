import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { noteMovedNight } from '@/data/storage/healthImports';
import {
  appendRecord,
  isOfSameDay,
  now,
  patchRecord,
  queueDelete,
  takeOutRows,
} from '@/data/storage/recordChanges';
import { type RecordEdit, RecordGone, writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { formatDate } from '@/shared/dateFormat';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import type { DailySleep } from '../model/dailySleep';
import type { FitnessMetric } from '../model/fitnessMetric';
import { writeMetric } from '../model/metricValue';
import { askToDelete } from './askToDelete';

export type NightValues = Pick<
  DailySleep,
  'date' | 'sleep_hours' | 'sleep_quality' | 'bedtime' | 'wake_time' | 'notes'
>;

export type MetricValues = Pick<
  FitnessMetric,
  'metric_type' | 'value' | 'unit' | 'measured_at' | 'notes'
>;

/** Of a typed night. */
const notMeasured = {
  deep_sleep_minutes: null,
  rem_sleep_minutes: null,
  light_sleep_minutes: null,
  awake_minutes: null,
  health_source_id: null,
};

/** No import changes it from now on. It keeps its `health_source_id`, by which the import knows it. */
const byHand = { source: 'manual', timezone: null, timezone_offset_minutes: null } as const;

/** An athlete has one night a day. Another one of the day gives way to a moved night, and takes in a new one. */
export function saveNight(
  athlete_id: string,
  edit: RecordEdit<DailySleep, NightValues>,
): Promise<void> {
  return storage.change(async (draft) => {
    const { id, userId: user_id, shown, changes } = edit;
    const { date } = changes;
    const other = date
      ? (await draft.rows('dailySleeps'))
          .filter(isOfSameDay({ athlete_id, date }))
          .find((night) => night.id !== id)
      : undefined;
    if (other && !shown) return fillIn(draft, other, changes);
    if (other) await displace(draft, other);
    if (shown && date) await noteMovedNight(draft, shown, date);
    const rest = { athlete_id, user_id, ...notMeasured };
    await writeEdit(draft, 'dailySleeps', withSource(edit, byHand), rest);
  });
}

/** What was left empty stays as it is, and so do the measured stages. */
async function fillIn(draft: Draft, night: DailySleep, values: Partial<DailySleep>): Promise<void> {
  const filled = Object.entries(values).filter(([, value]) => value !== null);
  const patch = { ...Object.fromEntries(filled), ...byHand };
  await patchRecord(draft, 'dailySleeps', night.id, patch, { updatedAt: now });
}

/** Not as the user's own delete: after a slip in the date the measured night has to come back. */
async function displace(draft: Draft, night: DailySleep): Promise<void> {
  await takeOutRows(draft, 'dailySleeps', ({ id }) => id === night.id);
  queueDelete(draft, 'daily_sleep', night, { gave_way: true });
}

export function saveMetric(
  athlete_id: string,
  edit: RecordEdit<FitnessMetric, MetricValues>,
): Promise<void> {
  return storage.change(async (draft) => {
    const { userId: user_id, shown, changes } = edit;
    if (shown?.health_source_id && !isKnownAgain(shown, changes)) {
      return replaceImport(draft, shown, changes);
    }
    const manual = withSource(edit, { source: 'manual' });
    const rest = { athlete_id, user_id, health_source_id: null };
    await writeEdit(draft, 'fitnessMetrics', manual, rest);
  });
}

/** By an import, on every phone: a day's value by the day in its source id, a weighing by type and time alone. */
const isKnownAgain = ({ metric_type }: FitnessMetric, changes: Partial<MetricValues>) =>
  !changes.metric_type &&
  !(changes.measured_at && (metric_type === 'weight' || metric_type === 'body_fat'));

/** What was measured counts as deleted, so that no phone brings it back, and what it became as typed. */
async function replaceImport(
  draft: Draft,
  { id }: FitnessMetric,
  changes: Partial<MetricValues>,
): Promise<void> {
  const stored = (await draft.rows('fitnessMetrics')).find((metric) => metric.id === id);
  if (!stored) throw new RecordGone();
  await deleteWithChildren(draft, 'fitnessMetrics', id);
  const { revision, ...values } = stored;
  const updated_at = now();
  await appendRecord(draft, 'fitnessMetrics', {
    ...{ ...values, ...changes, id: generateId(), source: 'manual', health_source_id: null },
    ...{ created_at: updated_at, updated_at, is_dirty: true, synced_at: null },
  });
}

/** An import that was opened and saved as it was stays one. */
function withSource<Row, Values, Source extends Partial<Row>>(
  edit: RecordEdit<Row, Values>,
  source: Source,
): RecordEdit<Row, Values & Source> {
  const isChanged = Object.keys(edit.changes).length > 0;
  return { ...edit, changes: { ...edit.changes, ...(isChanged && source) } } as RecordEdit<
    Row,
    Values & Source
  >;
}

/** Gives whether it is gone. */
export async function askToDeleteNight({ id, date }: DailySleep): Promise<boolean> {
  return askToDelete(formatDate(date), async () => {
    await storage.deleteDailySleep(id);
    logger.info('[SleepHistoryScreen] Deleted sleep entry', id);
  });
}

export async function askToDeleteMetric(metric: FitnessMetric): Promise<boolean> {
  const { id, metric_type, value, measured_at } = metric;
  const about = `${writeMetric(metric_type, value)}, ${formatDate(measured_at)}`;
  return askToDelete(about, async () => {
    await storage.deleteFitnessMetric(id);
    logger.info('[FitnessMetricsScreen] Deleted metric', id);
  });
}
