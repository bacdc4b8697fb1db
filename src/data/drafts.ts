import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import { ENTRY_DRAFT_PREFIX } from './storage/keys';

/** A new diary entry that is being written, a comment or a plan. Each form has one draft an athlete. */
export interface DraftPlace {
  form: 'quick' | 'wizard' | 'full' | 'comment' | 'plan';
  /** Of a comment the entry's id, and of a plan its own or its template's. */
  athleteId: string;
  /** The day that the form was opened for, or when the plan was changed last: a draft fits no other. */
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
    logger.warn('[Drafts] Failed to load draft:', error);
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
    logger.warn(`[Drafts] Failed to ${what} draft:`, error);
  }
}
