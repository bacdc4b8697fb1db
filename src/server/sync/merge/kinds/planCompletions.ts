import { acknowledgeChanges } from '../../acknowledge';
import { completionFromServer } from '../../wireForms';
import type { ServerMerge } from '../serverMerge';

/**
 * The link to a diary entry is not lost to an answer that lacks it, if it was made here, or while the user has yet to
 * decide about the entry.
 */
export async function mergeCompletions(merging: ServerMerge): Promise<Set<string>> {
  const rows = await merging.draft.rows('planCompletions');
  const stored = new Map(rows.map((completion) => [completion.id, completion]));
  const gone = await merging.merge('plan_completions', 'planCompletions', completionFromServer);
  const merged = await merging.draft.rows('planCompletions');
  let isChanged = false;
  const completions = merged.map((completion) => {
    const own = stored.get(completion.id);
    const { diary_entry_id } = own ?? {};
    if (!own || !diary_entry_id || completion.diary_entry_id) return completion;
    const isInQuestion = merging.guard.isWithheld('diary_entry', diary_entry_id);
    if (!own.is_dirty && !isInQuestion) return completion;
    isChanged = true;
    return { ...completion, diary_entry_id, is_dirty: own.is_dirty };
  });
  if (isChanged) await merging.set('planCompletions', completions);
  // The server could only refuse their changes: what was written stays to be read.
  const orphans = await merging.dropOrphans('planCompletions');
  const refused = orphans.map((id) => ({ type: 'plan_completion', id, reason: 'deleted' }));
  const syncedAt = new Date().toISOString();
  await acknowledgeChanges(merging.draft, { refs: refused, refused, syncedAt });
  return new Set([...gone, ...orphans]);
}
