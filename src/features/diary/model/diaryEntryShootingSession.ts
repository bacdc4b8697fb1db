import type { SyncedRecord } from '@/shared/records';

/** Links a diary entry with a shooting session. */
export interface DiaryEntryShootingSession extends SyncedRecord {
  diary_entry_id: string;
  shooting_session_id: string;
}
