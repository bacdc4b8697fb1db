import { rowsBy } from '../rows';
import type { Draft } from './draft';
import { now, patchRecord } from './recordChanges';

/** Whatever becomes of a diary entry, the planned sessions that it told of stay as logged: with the next entry, or with none. */
export async function relinkLogs(
  draft: Draft,
  entryId: string,
  diary_entry_id: string | null,
  isQueued: boolean,
): Promise<void> {
  const logs = rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', entryId);
  for (const { id, is_dirty } of logs) {
    const edit = isQueued ? { updated_at: now() } : { is_dirty };
    await patchRecord(draft, 'planCompletions', id, { diary_entry_id, ...edit });
  }
}
