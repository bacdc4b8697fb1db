import { logger } from '@/app/shared/logger';
import { QUICK_ENTRY_DRAFT_PREFIX } from '@/data/storage/keys';
import { TaskChain } from '@/data/storage/taskChain';
import { keyValueStore } from '@/platform/keyValueStore';
import type { DiaryActivity } from '../model/diaryActivity';
import type { EntryType } from '../model/diaryEntry';

export interface QuickEntry {
  entryType: EntryType;
  notes: string;
  mood: number | null;
  energyLevel: number | null;
  activities: DiaryActivity[];
}

export const emptyQuickEntry: QuickEntry = {
  entryType: 'training',
  notes: '',
  mood: null,
  energyLevel: null,
  activities: [],
};

interface QuickEntryDraft extends QuickEntry {
  athleteId: string;
  date: string;
  /** In milliseconds. */
  savedAt: number;
}

const MAX_AGE_MS = 24 * 60 * 60 * 1000;
const keyOf = (athleteId: string) => QUICK_ENTRY_DRAFT_PREFIX + athleteId;
/** Nothing is written behind a removal. */
const writes = new TaskChain();

/** What was entered for the day and neither saved nor older than a day. */
export async function loadDraft(athleteId: string, date: string): Promise<QuickEntry | null> {
  try {
    const text = await writes.run(() => keyValueStore.getItem(keyOf(athleteId)));
    const draft: QuickEntryDraft | null = text && JSON.parse(text);
    if (draft?.date !== date || Date.now() - draft.savedAt >= MAX_AGE_MS) return null;
    const { entryType, notes, mood, energyLevel, activities = [] } = draft;
    return { entryType, notes, mood, energyLevel, activities };
  } catch (error) {
    logger.warn('[DiaryQuickEntry] Failed to load draft:', error);
    return null;
  }
}

/** An athlete has one draft; an entry without content removes it. */
export function storeDraft(athleteId: string, date: string, entry: QuickEntry): Promise<void> {
  if (JSON.stringify(entry) === JSON.stringify(emptyQuickEntry)) return removeDraft(athleteId);
  const draft: QuickEntryDraft = { ...entry, athleteId, date, savedAt: Date.now() };
  return change('save', () => keyValueStore.setItem(keyOf(athleteId), JSON.stringify(draft)));
}

export const removeDraft = (athleteId: string) =>
  change('clear', () => keyValueStore.removeItem(keyOf(athleteId)));

async function change(what: string, write: () => Promise<void>): Promise<void> {
  try {
    await writes.run(write);
  } catch (error) {
    logger.warn(`[DiaryQuickEntry] Failed to ${what} draft:`, error);
  }
}
