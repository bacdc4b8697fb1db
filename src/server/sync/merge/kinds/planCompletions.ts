import { completionFromServer } from '../../wireForms';
import type { ServerMerge } from '../serverMerge';

/** The link to a diary entry that was made here is not lost to an answer that lacks it. */
export async function mergeCompletions(merging: ServerMerge): Promise<Set<string>> {
  const rows = await merging.draft.rows('planCompletions');
  const stored = new Map(rows.map((completion) => [completion.id, completion]));
  const gone = await merging.merge('plan_completions', 'planCompletions', completionFromServer);
  const merged = await merging.draft.rows('planCompletions');
  let isChanged = false;
  const completions = merged.map((completion) => {
    const own = stored.get(completion.id);
    const { diary_entry_id } = own ?? {};
    if (!own?.is_dirty || !diary_entry_id || completion.diary_entry_id) return completion;
    isChanged = true;
    return { ...completion, diary_entry_id, is_dirty: true };
  });
  if (isChanged) await merging.set('planCompletions', completions);
  // The server could only refuse them. What was trained stands in the diary.
  for (const id of await merging.dropOrphans('planCompletions')) {
    merging.draft.unqueue({ type: 'plan_completion', id });
    gone.add(id);
  }
  return gone;
}
