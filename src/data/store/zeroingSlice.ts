import type { ZeroingCell, ZeroingGroup } from '@/features/events/model/zeroingBoard';
import { dropRow, dropRows } from '../rows';
import { listActions, type SliceCreator } from './slice';

export interface ZeroingSlice {
  setZeroingGroups: (groups: ZeroingGroup[]) => void;
  addZeroingGroup: (group: ZeroingGroup) => void;
  updateZeroingGroup: (id: string, patch: Partial<ZeroingGroup>) => void;
  /** With its cells. */
  deleteZeroingGroup: (id: string) => void;
  setZeroingCells: (cells: ZeroingCell[]) => void;
  addZeroingCell: (cell: ZeroingCell) => void;
  updateZeroingCell: (id: string, patch: Partial<ZeroingCell>) => void;
  deleteZeroingCell: (id: string) => void;
}

export const createZeroingSlice: SliceCreator<ZeroingSlice> = (set) => {
  const groups = listActions(set, 'zeroingGroups');
  const cells = listActions(set, 'zeroingCells');
  return {
    setZeroingGroups: groups.set,
    addZeroingGroup: groups.add,
    updateZeroingGroup: groups.update,
    deleteZeroingGroup: (id) =>
      set((state) => ({
        zeroingGroups: dropRow(state.zeroingGroups, id),
        zeroingCells: dropRows(state.zeroingCells, (cell) => cell.zeroing_group_id === id),
      })),
    setZeroingCells: cells.set,
    addZeroingCell: cells.add,
    updateZeroingCell: cells.update,
    deleteZeroingCell: cells.remove,
  };
};
