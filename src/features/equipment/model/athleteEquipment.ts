import type { SyncedRecord } from '@/shared/records';

/** An athlete carries an item; at most one link for each pair. */
export interface AthleteEquipment extends SyncedRecord {
  athlete_id: string;
  equipment_id: string;
  assigned_date?: string | null;
  notes?: string | null;
}
