import { daysBetween, toDateString } from '@/shared/days';
import type { SyncedRecord } from '@/shared/records';
import { normaliseDateInput } from './typedDate';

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

export const localToday = (now = new Date()): string => toDateString(now);

/** A service that is due today is not late yet. */
export const isMaintenanceOverdue = (
  service: EquipmentMaintenance,
  today = localToday(),
): boolean => Boolean(service.next_due_date && service.next_due_date < today);

/** Negative when it is late; null without a day that can be read. */
export function daysUntilDue(service: EquipmentMaintenance, today = localToday()): number | null {
  const due = normaliseDateInput(service.next_due_date);
  return due ? daysBetween(today, due) : null;
}

const kindOf = ({ service_type }: EquipmentMaintenance) => service_type?.trim().toLowerCase();

/** Whether the service that it announced has been done: a later one of the same kind, and not only booked. */
export const isSettled = (
  service: EquipmentMaintenance,
  services: readonly EquipmentMaintenance[],
  today: string,
): boolean =>
  services.some(
    (each) =>
      each.service_date > service.service_date &&
      each.service_date <= today &&
      kindOf(each) === kindOf(service),
  );

/** The one whose next service is due first, and not done yet. */
export function nextDueRecord(
  services: readonly EquipmentMaintenance[],
  today: string,
): EquipmentMaintenance | null {
  return services.reduce<EquipmentMaintenance | null>(
    (first, service) =>
      service.next_due_date &&
      (!first || service.next_due_date < first.next_due_date!) &&
      !isSettled(service, services, today)
        ? service
        : first,
    null,
  );
}
