import type { SyncedRecord } from '@/shared/records';

/** In the order in which they are offered. */
export const EQUIPMENT_TYPES = ['rifle', 'suit', 'skis', 'poles', 'boots', 'other'] as const;

export type EquipmentType = (typeof EQUIPMENT_TYPES)[number];

export interface Equipment extends SyncedRecord {
  user_id: string;
  type: EquipmentType;
  name: string;
  brand?: string | null;
  model?: string | null;
  serial_number?: string | null;
  barcode?: string | null;
  description?: string | null;
  purchase_date?: string | null;
  purchase_price?: number | null;
  /** Rifles: how far one sight click moves the point of impact, in millimetres at the target. */
  correction_click_mm?: number | null;
  photo_url?: string | null;
  photo_local_path?: string | null;
  photo_pending_upload?: boolean;
  /** The fields of the type's template and the user's own, by key. */
  custom_fields?: Record<string, unknown> | null;
  retired_at?: string | null;
  /** Rifles: rounds from one service to the next. */
  service_interval_rounds?: number | null;
}

export function isEquipmentRetired(
  item: Pick<Equipment, 'retired_at'> | null | undefined,
): boolean {
  return Boolean(item?.retired_at);
}
