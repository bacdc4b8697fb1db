import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { storage } from '@/data/storage/storage';
import { sameSession } from '@/server/auth/sameSession';
import { MergeGuard } from '@/server/sync/merge/mergeGuard';
import { type ServerChanges, ServerMerge } from '@/server/sync/merge/serverMerge';
import type { DiaryActivity } from './model/diaryActivity';
import type { DiaryEntry } from './model/diaryEntry';

/** What the device knew when it asked. */
interface Held {
  entries: readonly DiaryEntry[];
  activities: readonly DiaryActivity[];
  /** Ids of the records whose delete the server had not heard of. */
  deletes: ReadonlySet<string>;
}

/**
 * The one way for entries that come outside of a synchronisation, each with all of its activities. What
 * is newer here stays, and what was deleted here doesn't come back. Gives what the server answered, or
 * null when nobody waits for it any more.
 */
export async function receiveEntries(
  ask: () => Promise<readonly DiaryEntry[]>,
  isWanted: () => boolean = () => true,
): Promise<readonly DiaryEntry[] | null> {
  const isSignedIn = sameSession();
  const held = await whatIsHeld();
  const answered = await ask();
  if (answered.length === 0) return answered;
  return storage.change(async (draft) => {
    if (!isSignedIn() || !isWanted()) return null;
    const news = await newsIn(draft, answered, held);
    if (Object.values(news).some((rows) => rows.length > 0)) {
      // Since the beginning of time: whatever waits in the queue stays.
      const guard = new MergeGuard(await storage.getPendingChanges(), { syncStart: '' });
      await new ServerMerge(draft, news, guard).run();
    }
    return answered;
  });
}

/** The rows first: one that is deleted between the two reads is in both. */
async function whatIsHeld(): Promise<Held> {
  const entries = await storage.getDiaryEntries();
  const activities = await storage.getDiaryActivities();
  const queue = await storage.getPendingChanges();
  const deletes = queue.filter(({ action }) => action === 'delete').map(({ id }) => id);
  return { entries, activities, deletes: new Set(deletes) };
}

async function newsIn(
  draft: Draft,
  answered: readonly DiaryEntry[],
  held: Held,
): Promise<Pick<Required<ServerChanges>, 'diary_entries' | 'diary_activities'>> {
  const entries = await draft.rows('diaryEntries');
  const activities = await draft.rows('diaryActivities');
  const isEntryNew = newsTest(entries, held.entries, held.deletes);
  const isActivityNew = newsTest(activities, held.activities, held.deletes);
  // Hardly ever needed, and a squad has tens of thousands.
  let heldActivities: Map<string, DiaryActivity> | null = null;
  const news = { diary_entries: [] as object[], diary_activities: [] as object[] };
  for (const { activities: sent = [], ...entry } of answered) {
    const [own] = rowsBy(entries, 'id', entry.id);
    if (own?.is_dirty) continue;
    if (isEntryNew(entry)) news.diary_entries.push(entry);
    else if (!own) continue;
    news.diary_activities.push(...sent.filter(isActivityNew));
    const ids = new Set(sent.map(({ id }) => id));
    for (const { id, is_dirty, revision } of rowsBy(activities, 'diary_entry_id', entry.id)) {
      if (ids.has(id)) continue;
      heldActivities ??= new Map(held.activities.map((activity) => [activity.id, activity]));
      const known = heldActivities.get(id);
      // The server had it then and has it no more; others came meanwhile, or wait to be sent.
      const isOld = known && !known.is_dirty && !is_dirty && known.revision === revision;
      if (isOld) news.diary_activities.push({ id, deleted_at: entry.synced_at });
    }
  }
  return news as Awaited<ReturnType<typeof newsIn>>;
}

type Row = DiaryEntry | DiaryActivity;

/** Whether the server tells something of the record that the device may take. */
function newsTest<Kind extends Row>(
  here: readonly Kind[],
  held: readonly Kind[],
  deletes: ReadonlySet<string>,
): (row: Pick<Kind, 'id' | 'revision'>) => boolean {
  let heldIds: Set<string> | null = null;
  return ({ id, revision = 0 }) => {
    const [own] = rowsBy(here as readonly Row[], 'id', id);
    if (own) return !own.is_dirty && (own.revision ?? 0) < revision;
    heldIds ??= new Set(held.map((row) => row.id));
    return !deletes.has(id) && !heldIds.has(id);
  };
}
