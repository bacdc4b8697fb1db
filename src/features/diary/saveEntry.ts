import { dropLostEdits } from '@/data/lostEdits';
import { rowsBy } from '@/data/rows';
import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { appendRecord } from '@/data/storage/recordChanges';
import { changedFields, type RecordEdit, writeEdit, writeRows } from '@/data/storage/recordEdit';
import { relinkLogs } from '@/data/storage/relinkLogs';
import { useStore } from '@/data/store/useStore';
import { hasReaders } from '@/features/athletes/hasReaders';
import { correctLog, withdrawFigures } from '@/features/plans/correctedFigures';
import { recordPlanCheckIns } from '@/features/plans/recordPlanCheckIns';
import { apiClient } from '@/server/apiClient';
import { type SavedOn, serverFirst } from '@/server/serverFirst';
import type { ServerChanges } from '@/server/sync/merge/serverMerge';
import { generateId } from '@/shared/ids';
import type { SyncedRecord } from '@/shared/records';
import { activitiesToSave } from './model/activitiesToSave';
import type { DiaryActivity } from './model/diaryActivity';
import type { DiaryEntry } from './model/diaryEntry';
import type { PlanCheckIn } from './model/wizardResult';

export type EntryValues = Omit<DiaryEntry, keyof SyncedRecord | 'user_id' | 'activities'>;

/**
 * What a form, the wizard or a card hands over; the same again, with the same ids, when it is tried
 * once more.
 */
export type EntryEdit = RecordEdit<DiaryEntry, EntryValues> & {
  /** As the user leaves them, in order. Without them the entry's activities stay as they are. */
  activities?: readonly DiaryActivity[];
  /** As they were shown when the edit began; what came or changed since is left alone. */
  activitiesBefore?: readonly DiaryActivity[];
  /** Only those that the user has said something about. */
  planCheckIns?: readonly PlanCheckIn[];
};

/**
 * The one way for a diary entry to be saved: with its activities, its links to shooting sessions and
 * what it says about the plan, all or nothing. Fails like `serverFirst`.
 */
export function saveEntry(edit: EntryEdit): Promise<SavedOn> {
  const { id } = edit;
  const writeRest = async (draft: Draft) => {
    await writeCheckIns(draft, edit);
    const { continues_id } = edit.changes;
    if (!continues_id) return;
    await dropLostEdits(draft, continues_id);
    await relinkLogs(draft, continues_id, id, true);
  };
  return serverFirst({
    record: { type: 'diary_entry', id },
    write: async (draft) => {
      await writeEntry(draft, edit);
      await writeRest(draft);
    },
    send: (changes, options) => {
      const entry = changes.find(({ type }) => type === 'diary_entry')?.data;
      const ofActivities = changes.filter(({ type }) => type === 'diary_activity');
      const sent = { ...entry, activities: ofActivities.map(({ data }) => data) };
      return edit.shown
        ? apiClient.updateDiaryEntry(id, sent, options)
        : apiClient.createDiaryEntry(sent, options);
    },
    listed: listedEntry,
    writeRest,
  });
}

/** The entry and what belongs to it, but for the plan. */
export async function writeEntry(draft: Draft, edit: EntryEdit): Promise<void> {
  const { id, userId, shown, activities, activitiesBefore = [] } = edit;
  const saved = activities && activitiesToSave(activities, activitiesBefore);
  const isEmptied = activitiesBefore.length > 0 && saved?.length === 0;
  const changes = {
    ...edit.changes,
    ...(shown && isEmptied && changedFields<Partial<EntryValues>>(noSummary, shown)),
    ...(shown?.is_made_by_log && { is_made_by_log: null }),
  };
  await writeEdit(draft, 'diaryEntries', { ...edit, changes } as EntryEdit, { user_id: userId });
  if (saved) {
    await writeRows(draft, 'diaryActivities', { diary_entry_id: id }, saved, activitiesBefore);
  }
  const { shooting_session_ids } = edit.changes;
  if (shooting_session_ids) await writeLinks(draft, id, new Set(shooting_session_ids));
}

/** The summary counts for an entry without activities, and would bring the removed ones back. */
const noSummary: Partial<EntryValues> = {
  activity_type: null,
  distance_km: null,
  duration_minutes: null,
  heart_rate_avg: null,
  heart_rate_max: null,
  calories: null,
};

/** A session that is gone stays in the entry's list, but the server would refuse the link. */
async function writeLinks(draft: Draft, entryId: string, wanted: ReadonlySet<string>) {
  const links = rowsBy(await draft.rows('diaryEntryShootingSessions'), 'diary_entry_id', entryId);
  const sessions = await draft.rows('shootingSessions');
  const linked = new Set(links.map((link) => link.shooting_session_id));
  for (const { id, shooting_session_id } of links) {
    if (wanted.has(shooting_session_id)) continue;
    await deleteWithChildren(draft, 'diaryEntryShootingSessions', id);
  }
  for (const shooting_session_id of wanted) {
    const [session] = rowsBy(sessions, 'id', shooting_session_id);
    if (linked.has(shooting_session_id) || !session || session.deleted_at) continue;
    await appendRecord(draft, 'diaryEntryShootingSessions', {
      id: generateId(),
      diary_entry_id: entryId,
      shooting_session_id,
      is_dirty: true,
      synced_at: null,
    });
  }
}

/** Whoever follows the plan reads its logs: of a private entry they tell how the session went, and no figures. */
async function writeCheckIns(draft: Draft, edit: EntryEdit): Promise<void> {
  const { id, shown, changes, planCheckIns = [], activities = [], activitiesBefore = [] } = edit;
  const { athlete_id, entry_date, visibility } = { ...shown, ...changes };
  const isFollowed = hasReaders(useStore.getState(), athlete_id!);
  const isKept = isFollowed && visibility === 'private';
  const wasKept = isFollowed && shown?.visibility === 'private';
  const entryActivities = isKept ? [] : activitiesToSave(activities);
  if (isKept && !wasKept) await withdrawFigures(draft, id, activitiesBefore);
  await recordPlanCheckIns(draft, {
    checkIns: isKept ? planCheckIns.map((checkIn) => ({ ...checkIn, rpe: null })) : planCheckIns,
    entryId: id,
    completedDate: entry_date!,
    entryActivities,
  });
  // Last: what was added for another session is no correction of the first one. Nor does a new entry correct anything.
  const before = wasKept ? [] : activitiesToSave(activitiesBefore);
  if (shown) await correctLog(draft, id, before, entryActivities);
}

/** With its activities as they are on the server: others of the entry are gone there. */
function listedEntry({ activities = [], ...entry }: DiaryEntry): ServerChanges {
  const known = new Set(activities.map(({ id }) => id));
  // A newer one has come with a synchronisation meanwhile.
  const newest = Math.max(...[entry, ...activities].map(({ revision = 0 }) => revision));
  const { diaryActivities } = useStore.getState();
  const gone = rowsBy(diaryActivities, 'diary_entry_id', entry.id).filter(
    ({ id, is_dirty, revision = 0 }) => !is_dirty && !known.has(id) && revision <= newest,
  );
  const deleted_at = entry.synced_at;
  return {
    diary_entries: [{ ...entry }],
    diary_activities: [
      ...activities.map((activity) => ({ ...activity })),
      ...gone.map(({ id }) => ({ id, deleted_at })),
    ],
  };
}
