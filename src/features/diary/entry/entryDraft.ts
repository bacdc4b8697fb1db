import { logger } from '@/app/shared/logger';
import { ENTRY_DRAFT_PREFIX } from '@/data/storage/keys';
import { TaskChain } from '@/data/storage/taskChain';
import { keyValueStore } from '@/platform/keyValueStore';

/** A new entry that is being written, or a comment. Each form has one draft an athlete, or an entry. */
export interface DraftPlace {
  form: 'quick' | 'wizard' | 'full' | 'comment';
  /** Of a comment the entry's id. */
  athleteId: string;
  /** The day that the form was opened for. */
  date: string;
}

interface DraftStamps {
  athleteId: string;
  date: string;
  /** In milliseconds. */
  savedAt: number;
}

const MAX_AGE_MS = 24 * 60 * 60 * 1000;
const keyOf = ({ form, athleteId }: DraftPlace) =>
  ENTRY_DRAFT_PREFIX + (form === 'quick' ? athleteId : `${athleteId}_${form}`);
/** Nothing is written behind a removal. */
const writes = new TaskChain();

/** What was entered for the day and neither saved nor older than a day. */
export async function loadDraft<Content extends object>(
  place: DraftPlace,
): Promise<Content | null> {
  try {
    const text = await writes.run(() => keyValueStore.getItem(keyOf(place)));
    const draft: (Content & DraftStamps) | null = text && JSON.parse(text);
    if (draft?.date !== place.date || Date.now() - draft.savedAt >= MAX_AGE_MS) return null;
    const { athleteId: _, date: __, savedAt: ___, ...content } = draft;
    return content as unknown as Content;
  } catch (error) {
    logger.warn('[DiaryEntryDraft] Failed to load draft:', error);
    return null;
  }
}

export function storeDraft(place: DraftPlace, content: object): Promise<void> {
  const { athleteId, date } = place;
  const draft = { ...content, athleteId, date, savedAt: Date.now() } satisfies DraftStamps;
  return change('save', () => keyValueStore.setItem(keyOf(place), JSON.stringify(draft)));
}

export const removeDraft = (place: DraftPlace) =>
  change('clear', () => keyValueStore.removeItem(keyOf(place)));

async function change(what: string, write: () => Promise<void>): Promise<void> {
  try {
    await writes.run(write);
  } catch (error) {
    logger.warn(`[DiaryEntryDraft] Failed to ${what} draft:`, error);
  }
}
