import { diaryFigures, isSameFigure } from '@/features/plans/model/diaryFigures';
import { getSessionTypeTranslationKey } from '@/features/plans/model/sessionTypes';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import { inAllLanguages } from '../plans/planTexts';
import type { PushContext } from './kinds/kindRules';
import type { StoredRecord } from './records';

type Data = StoredRecord['data'];

const ofEach = [
  'id',
  'created_at',
  'updated_at',
  'activity_type',
  'duration_minutes',
  'distance_km',
];
const ofEntry = new Set([
  ...ofEach,
  ...['athlete_id', 'entry_date', 'entry_time', 'entry_type', 'title', 'visibility'],
]);
const ofActivity = new Set([
  ...ofEach,
  ...['diary_entry_id', 'intensity', 'is_dry_firing', 'notes', 'sort_order'],
]);

const holdsOnly = (data: Data, fields: ReadonlySet<string>) =>
  Object.entries(data).every(
    ([field, value]) => fields.has(field) || !value || (Array.isArray(value) && value.length === 0),
  );

/** A session without a title has its type's name, in the language of whoever logs it. */
function titlesOf({ title, session_type }: PlannedSession): unknown[] {
  if (title) return [title];
  const name = getSessionTypeTranslationKey(session_type).split('.').at(-1);
  return Object.values(
    inAllLanguages(({ sessionTypes }) => sessionTypes[name as keyof typeof sessionTypes]),
  );
}

/** Whether the log has made the entry by itself, and nobody has written into it since. */
export async function isMadeByLog(
  records: PushContext['records'],
  entry: StoredRecord,
  log: Data,
  session: PlannedSession | undefined,
): Promise<boolean> {
  if (!session || !titlesOf(session).includes(entry.data.title)) return false;
  const [activity, ...others] = await records.childrenOf([entry]);
  if (activity?.type !== 'diary_activity' || others.length > 0) return false;
  const { data } = activity;
  return (
    holdsOnly(entry.data, ofEntry) &&
    holdsOnly(data, ofActivity) &&
    (data.notes || null) === (log.notes || null) &&
    Object.entries(diaryFigures).every(([figure, field]) => isSameFigure(data[field], log[figure]))
  );
}
