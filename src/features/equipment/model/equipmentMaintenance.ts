import type { SyncedRecord } from '@/app/shared/records';

/** One service of an item. */
export interface EquipmentMaintenance extends SyncedRecord {
  equipment_id: string;
  service_date: string;
  next_due_date?: string | null;
  service_type: string;
  /** The rifle's rounds since the last service start again at 0. */
  resets_rounds?: boolean;
  notes?: string | null;
  cost?: number | null;
}

/** A service that is due today is not late yet. */
export const isMaintenanceOverdue = (service: EquipmentMaintenance, today: string): boolean =>
  Boolean(service.next_due_date && service.next_due_date < today);
