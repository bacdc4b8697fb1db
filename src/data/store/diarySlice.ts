import type { ActivityType, DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry, EntryType } from '@/features/diary/model/diaryEntry';
import type { DiaryEntryShootingSession } from '@/features/diary/model/diaryEntryShootingSession';
import { recentActivityTypes } from '@/features/diary/model/recentActivityTypes';
import { dropRow, dropRows, rowsBy } from '../rows';
import { listActions, type SliceCreator } from './slice';

export interface DiarySlice {
  setDiaryEntries: (entries: DiaryEntry[]) => void;
  addDiaryEntry: (entry: DiaryEntry) => void;
  updateDiaryEntry: (id: string, patch: Partial<DiaryEntry>) => void;
  /** With its activities and its links to sessions. */
  deleteDiaryEntry: (id: string) => void;
  setDiaryEntryShootingSessions: (links: DiaryEntryShootingSession[]) => void;
  addDiaryEntryShootingSession: (link: DiaryEntryShootingSession) => void;
  removeDiaryEntryShootingSession: (id: string) => void;
  setDiaryActivities: (activities: DiaryActivity[]) => void;
  addDiaryActivity: (activity: DiaryActivity) => void;
  updateDiaryActivity: (id: string, patch: Partial<DiaryActivity>) => void;
  removeDiaryActivity: (id: string) => void;
  removeActivitiesForEntry: (entryId: string) => void;
  getEntriesForAthlete: (athleteId: string) => readonly DiaryEntry[];
  getEntriesForDate: (athleteId: string, day: string) => DiaryEntry[];
  /** Both days included. */
  getEntriesForDateRange: (athleteId: string, from: string, to: string) => DiaryEntry[];
  getEntriesByType: (athleteId: string, type: EntryType) => DiaryEntry[];
  getActivitiesForEntry: (entryId: string) => DiaryActivity[];
  getDirtyEntries: () => DiaryEntry[];
  getRecentActivityTypes: (athleteId: string, limit?: number) => ActivityType[];
}

/** In their order. */
export const activitiesOfEntry = (activities: readonly DiaryActivity[], entryId: string) =>
  [...rowsBy(activities, 'diary_entry_id', entryId)].sort(
    (a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0),
  );

export const createDiarySlice: SliceCreator<DiarySlice> = (set, get) => {
  const entries = listActions(set, 'diaryEntries');
  const links = listActions(set, 'diaryEntryShootingSessions');
  const activities = listActions(set, 'diaryActivities');
  const entriesOf = (athleteId: string) => rowsBy(get().diaryEntries, 'athlete_id', athleteId);
  const activitiesOf = (entryId: string) => activitiesOfEntry(get().diaryActivities, entryId);
  return {
    setDiaryEntries: entries.set,
    addDiaryEntry: entries.add,
    updateDiaryEntry: entries.update,
    deleteDiaryEntry: (id) =>
      set((state) => {
        const isOfEntry = (row: { diary_entry_id: string }) => row.diary_entry_id === id;
        return {
          diaryEntries: dropRow(state.diaryEntries, id),
          diaryEntryShootingSessions: dropRows(state.diaryEntryShootingSessions, isOfEntry),
          diaryActivities: dropRows(state.diaryActivities, isOfEntry),
        };
      }),
    setDiaryEntryShootingSessions: links.set,
    addDiaryEntryShootingSession: links.add,
    removeDiaryEntryShootingSession: links.remove,
    setDiaryActivities: activities.set,
    addDiaryActivity: activities.add,
    updateDiaryActivity: activities.update,
    removeDiaryActivity: activities.remove,
    removeActivitiesForEntry: (entryId) =>
      set((state) => ({
        diaryActivities: dropRows(state.diaryActivities, (row) => row.diary_entry_id === entryId),
      })),
    getEntriesForAthlete: entriesOf,
    getEntriesForDate: (athleteId, day) =>
      entriesOf(athleteId).filter((entry) => entry.entry_date === day),
    getEntriesForDateRange: (athleteId, from, to) =>
      entriesOf(athleteId).filter(({ entry_date }) => entry_date >= from && entry_date <= to),
    getEntriesByType: (athleteId, type) =>
      entriesOf(athleteId).filter((entry) => entry.entry_type === type),
    getActivitiesForEntry: activitiesOf,
    getDirtyEntries: () => get().diaryEntries.filter((entry) => entry.is_dirty),
    getRecentActivityTypes: (athleteId, limit) =>
      recentActivityTypes(entriesOf(athleteId), activitiesOf, limit),
  };
};
