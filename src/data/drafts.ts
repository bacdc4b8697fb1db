import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import { keepLostEdits, type LeftEdit } from './lostEdits';
import { rowsBy } from './rows';
import { ENTRY_DRAFT_PREFIX } from './storage/keys';
import { useStore } from './store/useStore';

/**
 * A diary entry that is being written or edited, a comment or a plan. Each form of a new entry has one draft an athlete
 * and day.
 */
export interface DraftPlace {
  form: 'quick' | 'wizard' | 'full' | 'edit' | 'comment' | 'plan';
  /** Of an edit or a comment the entry's id, and of a plan its own or its template's. */
  athleteId: string;
  /** The day that the form was opened for, or when the plan was changed last: a draft fits no other. */
  date: string;
}

/** An entry that waits to be finished. */
export interface EntryDraft extends DraftPlace {
  form: 'wizard' | 'full';
  /** Of the entry: another one may have been chosen in the form. */
  day: string;
}

interface DraftStamps extends DraftPlace, LeftEdit {
  /** Which the new entry will have. */
  entryId?: string;
  /** Of the full form. */
  entry_date?: string;
  /** Of the wizard. */
  answers?: { entryDate?: string };
}

const DAY_MS = 24 * 60 * 60 * 1000;
/** What the home screen offers is its author's to throw away; this only ends what nobody comes back to. */
const MAX_AGE_MS = 30 * DAY_MS;
const formsOfDays: readonly DraftPlace['form'][] = ['quick', 'wizard', 'full'];
/** A changed plan or another comment has no use for the draft before: it is overwritten. */
const keyOf = ({ form, athleteId, date }: DraftPlace) =>
  `${ENTRY_DRAFT_PREFIX}${athleteId}_${form}${formsOfDays.includes(form) ? `_${date}` : ''}`;
const isEntry = ({ form }: DraftPlace) => form === 'wizard' || form === 'full';

const isHere = (entryId: string | undefined) =>
  rowsBy(useStore.getState().diaryEntries, 'id', entryId).length > 0;
/** An edit holds the whole entry, which may be somebody's who has ended the access. */
const isLostEdit = ({ form, athleteId }: DraftPlace) =>
  form === 'edit' && useStore.getState().areRecordsLoaded && !isHere(athleteId);

function isOver(draft: DraftStamps): boolean {
  // All others come back unasked: nobody would notice that they are old.
  if (Date.now() - draft.savedAt >= (isEntry(draft) ? MAX_AGE_MS : DAY_MS)) return true;
  // The phone may also have closed the app after the server got the entry, and before it could answer.
  return isLostEdit(draft) || isHere(draft.entryId);
}

/** Nothing is written behind a removal. */
const writes = new TaskChain();

/** What was entered for the day, and not saved. */
export async function loadDraft<Content extends object>(
  place: DraftPlace,
): Promise<Content | null> {
  try {
    const text = await writes.run(() => keyValueStore.getItem(keyOf(place)));
    const draft: (Content & DraftStamps) | null = text && JSON.parse(text);
    if (draft?.date !== place.date || isOver(draft)) return null;
    const { form: _, athleteId: __, date: ___, savedAt: ____, ...content } = draft;
    return content as unknown as Content;
  } catch (error) {
    logger.warn('[Drafts] Failed to load draft:', error);
    return null;
  }
}

/** The entries that were begun and not saved, the latest day first. What is saved, lost or too old is removed. */
export async function waitingEntries(): Promise<EntryDraft[]> {
  try {
    return await writes.run(async () => {
      const rows = await keyValueStore.multiGet(await keyValueStore.getAllKeys(ENTRY_DRAFT_PREFIX));
      const drafts = rows.map(([key, text]) => ({ key, ...(JSON.parse(text!) as DraftStamps) }));
      const over = drafts.filter(isOver);
      await keepLostEdits(drafts.filter(isLostEdit));
      await keyValueStore.multiRemove(over.map(({ key }) => key));
      return drafts
        .filter((draft): draft is typeof draft & EntryDraft => isEntry(draft) && !isOver(draft))
        .map(({ form, athleteId, date, entry_date, answers }) => {
          const day = entry_date ?? answers?.entryDate ?? date;
          return { form, athleteId, date, day };
        })
        .sort((a, b) => b.day.localeCompare(a.day));
    });
  } catch (error) {
    logger.warn('[Drafts] Failed to list drafts:', error);
    return [];
  }
}

export function storeDraft(place: DraftPlace, content: object): Promise<void> {
  const draft = { ...content, ...place, savedAt: Date.now() } satisfies DraftStamps;
  return change('save', () => keyValueStore.setItem(keyOf(place), JSON.stringify(draft)));
}

export async function removeDraft(place: DraftPlace): Promise<void> {
  await change('clear', () => keyValueStore.removeItem(keyOf(place)));
  for (const listener of listeners) listener();
}

/** To another day; false when one waits there already. */
export async function moveDraft(place: DraftPlace, date: string): Promise<boolean> {
  const target = { ...place, date };
  const [draft, other] = [await loadDraft(place), await loadDraft(target)];
  if (!draft || other) return false;
  await storeDraft(target, draft);
  await removeDraft(place);
  return true;
}

const listeners = new Set<() => void>();

export function onDraftRemoved(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

async function change(what: string, write: () => Promise<void>): Promise<void> {
  try {
    await writes.run(write);
  } catch (error) {
    logger.warn(`[Drafts] Failed to ${what} draft:`, error);
  }
}
