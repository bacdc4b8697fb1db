import type { SyncedRecord } from '@/shared/records';

/** A board of an event: who zeroes on which target of the range, in which wave. */
export interface ZeroingGroup extends SyncedRecord {
  event_id: string;
  name: string;
  /** Waves, 1..10. */
  rows: number;
  /** Targets of the range, 1..10. */
  columns: number;
  sort_order?: number;
}

/** One place of a board; a place without a cell is empty. Rows and columns count from 0. */
export interface ZeroingCell extends SyncedRecord {
  zeroing_group_id: string;
  row: number;
  column: number;
  athlete_ids?: string[];
}

export interface ZeroingPlace {
  row: number;
  column: number;
}

interface PlaceOnBoard extends ZeroingPlace {
  athleteIds: string[];
}

/** In the order in which an event shows them. */
export function inBoardOrder(groups: readonly ZeroingGroup[]): ZeroingGroup[] {
  return [...groups].sort((one, other) => (one.sort_order ?? 0) - (other.sort_order ?? 0));
}

/** The cells of one place, of which each device may have made one: on all devices the same is first. */
export function cellsAt(
  cells: readonly ZeroingCell[],
  { row, column }: ZeroingPlace,
): ZeroingCell[] {
  return cells
    .filter((cell) => cell.row === row && cell.column === column)
    .sort((one, other) => (one.id < other.id ? -1 : 1));
}

/**
 * The places of each wave, with all whom their cells name. The board grows by those that one coach has
 * filled while another one made it smaller.
 */
export function wavesOfBoard(
  { rows, columns }: Pick<ZeroingGroup, 'rows' | 'columns'>,
  cells: readonly ZeroingCell[],
): PlaceOnBoard[][] {
  const filled = cells.filter((cell) => cell.athlete_ids?.length);
  const rowCount = Math.max(rows, ...filled.map(({ row }) => row + 1));
  const columnCount = Math.max(columns, ...filled.map(({ column }) => column + 1));
  return Array.from({ length: rowCount }, (_, row) =>
    Array.from({ length: columnCount }, (__, column) => {
      const ids = cellsAt(filled, { row, column }).flatMap((cell) => cell.athlete_ids!);
      return { row, column, athleteIds: [...new Set(ids)] };
    }),
  );
}
