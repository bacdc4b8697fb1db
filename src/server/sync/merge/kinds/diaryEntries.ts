import { sanitizeActivityType } from '@/features/diary/model/diaryActivity';
import { type WireRecord, withActivityType } from '../../wireForms';
import type { ServerMerge } from '../serverMerge';

/** Without those that the user may no longer see. */
export async function mergeEntries(merging: ServerMerge): Promise<Set<string>> {
  const gone = await merging.merge('diary_entries', 'diaryEntries', withKnownActivityTypes);
  for (const id of merging.changes.unshared_diary_entry_ids ?? []) {
    if (typeof id === 'string' && id) gone.add(id);
  }
  await merging.drop('diaryEntries', 'id', gone);
  return gone;
}

function withKnownActivityTypes(entry: WireRecord): WireRecord {
  return {
    ...entry,
    ...('activity_type' in entry && { activity_type: sanitizeActivityType(entry.activity_type) }),
    ...(Array.isArray(entry.activities) && { activities: entry.activities.map(withActivityType) }),
  };
}
