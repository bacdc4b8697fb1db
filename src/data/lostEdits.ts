import { rowsBy } from './rows';
import type { Draft } from './storage/draft';
import { STORAGE_KEYS } from './storage/keys';
import { isBesides, MAX_STORED_CHANGE_COPIES, type RefusedChange } from './storage/pendingChange';
import { unlessEmpty } from './storage/pendingChanges';
import { changedFields } from './storage/recordEdit';
import { storage } from './storage/storage';
import { useStore } from './store/useStore';

type Fields = Record<string, unknown>;
type EntryFields = Fields & { activities?: readonly (Fields & { id: string })[] };

/** Of a diary entry, as its form leaves it. */
export interface LeftEdit {
  savedAt: number;
  shown?: { id: string; athlete_id: string; entry_date: string };
  fields?: EntryFields;
  fieldsBefore?: EntryFields;
}

/**
 * Somebody has deleted the entries while they were edited here. What was written stays readable among the refused
 * changes, as it does of an edit that was saved; nothing stays of an athlete whom the user no longer sees.
 */
export async function keepLostEdits(edits: readonly LeftEdit[]): Promise<void> {
  const kept = edits.flatMap(refusedChangesOf);
  if (kept.length === 0) return;
  const key = STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE;
  await storage.change(async (draft) => {
    const archive = await draft.get<readonly RefusedChange[]>(key, []);
    draft.set(key, [...archive, ...kept].slice(-MAX_STORED_CHANGE_COPIES));
  });
}

/** The form was still open, and what it held is in a new entry now. */
export async function dropLostEdits(draft: Draft, entryId: string): Promise<void> {
  const key = STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE;
  const archive = await draft.get<readonly RefusedChange[]>(key, []);
  const left = archive.filter(
    ({ id, about }) => id !== entryId && about?.diary_entry_id !== entryId,
  );
  if (left.length < archive.length) draft.set(key, unlessEmpty(left));
}

function refusedChangesOf({ savedAt, shown, fields, fieldsBefore }: LeftEdit): RefusedChange[] {
  const { athletes } = useStore.getState();
  if (!shown || !fields || rowsBy(athletes, 'id', shown.athlete_id).length === 0) return [];
  const { id, athlete_id, entry_date: day } = shown;
  const common = { action: 'update', timestamp: new Date(savedAt).toISOString(), day } as const;
  const reason = 'not_found';
  const activities = (fields.activities ?? []).map((activity) => {
    const before = fieldsBefore?.activities?.find((other) => other.id === activity.id);
    const data = writtenIn(
      activity,
      before ?? { id: activity.id, sort_order: activity.sort_order },
    );
    const about = { diary_entry_id: id };
    return { ...common, type: 'diary_activity', id: activity.id, data, about, reason };
  });
  const data = writtenIn(fields, fieldsBefore ?? {});
  const entry = { ...common, type: 'diary_entry', id, data, about: { athlete_id }, reason };
  return [...activities, entry].filter((change) => Object.keys(change.data).length > 0);
}

/** Lists say nothing without the entry, either. */
const writtenIn = (fields: Fields, before: Fields): Fields =>
  Object.fromEntries(
    Object.entries(changedFields(fields, before)).filter(
      ([field, value]) =>
        !isBesides(field) &&
        (typeof value === 'number' || (typeof value === 'string' && value !== '')),
    ),
  );
