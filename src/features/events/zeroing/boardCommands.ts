import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { appendRecord, patchRecord } from '@/data/storage/recordChanges';
import { type RecordEdit, RecordGone, writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { orTell } from '@/ui/orTell';
import {
  cellsAt,
  type ZeroingCell,
  type ZeroingGroup,
  type ZeroingPlace,
} from '../model/zeroingBoard';

export type BoardDetails = Pick<ZeroingGroup, 'name' | 'rows' | 'columns'>;

/** A cell beyond the new size. Only what the coach changed counts: another one may have let the board grow. */
export function isCutOff({ row, column }: ZeroingPlace, changes: Partial<BoardDetails>): boolean {
  const { rows = Number.POSITIVE_INFINITY, columns = Number.POSITIVE_INFINITY } = changes;
  return row >= rows || column >= columns;
}

/** Makes or changes one of the event's boards; a smaller one loses the cells beyond its size. */
export function saveBoard(
  event_id: string,
  edit: RecordEdit<ZeroingGroup, BoardDetails>,
): Promise<void> {
  return storage.change(async (draft) => {
    const boards = await draft.rows('zeroingGroups');
    const sort_order = boards.filter((board) => board.event_id === event_id).length;
    await writeEdit(draft, 'zeroingGroups', edit, { event_id, sort_order });
    for (const cell of await cellsOf(draft, edit.id)) {
      if (isCutOff(cell, edit.changes)) await deleteWithChildren(draft, 'zeroingCells', cell.id);
    }
  });
}

const cellsOf = async (draft: Draft, boardId: string): Promise<ZeroingCell[]> =>
  (await draft.rows('zeroingCells')).filter((cell) => cell.zeroing_group_id === boardId);

interface Assignment {
  eventId: string;
  boardId: string;
  place: ZeroingPlace;
  /** Whom the coach saw there, and whom they left there. */
  before: readonly string[];
  ids: readonly string[];
}

/** Whoever was assigned elsewhere meanwhile, or isn't known on this device, keeps the place. */
export function assignAthletes(assignment: Assignment): Promise<void> {
  const { eventId, boardId, place, before, ids } = assignment;
  return storage.change(async (draft) => {
    const boards = await draft.rows('zeroingGroups');
    if (!boards.some(({ id }) => id === boardId)) throw new RecordGone();
    const left = new Set(before.filter((id) => !ids.includes(id)));
    const entries = await draft.rows('eventAthletes');
    const entered = new Set(
      entries.filter((entry) => entry.event_id === eventId).map((entry) => entry.athlete_id),
    );
    for (const { id } of await draft.rows('athletes')) if (!entered.has(id)) left.add(id);

    const cells = cellsAt(await cellsOf(draft, boardId), place);
    const there = new Set(cells.flatMap((cell) => cell.athlete_ids ?? []));
    const joining = ids.filter((id) => entered.has(id) && !before.includes(id) && !there.has(id));
    const [first] = cells;
    if (!first) {
      const cell = { id: generateId(), zeroing_group_id: boardId, ...place, athlete_ids: joining };
      return appendRecord(draft, 'zeroingCells', { ...cell, is_dirty: true, synced_at: null });
    }
    for (const cell of cells) {
      const stored = cell.athlete_ids ?? [];
      const kept = stored.filter((id) => !left.has(id));
      const added = cell === first ? joining : [];
      if (kept.length === stored.length && added.length === 0) continue;
      await patchRecord(draft, 'zeroingCells', cell.id, { athlete_ids: [...kept, ...added] });
    }
  });
}

export async function askToDeleteBoard({ id, name }: ZeroingGroup): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('zeroing.deleteGroup'),
    message: t('zeroing.deleteGroupConfirm', { name }),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return;
  await orTell('[ZeroingScreen] Failed to delete group:', 'zeroing.deleteFailed', () =>
    storage.deleteZeroingGroup(id),
  );
}
