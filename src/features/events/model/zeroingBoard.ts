import type { SyncedRecord } from '@/app/shared/records';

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
