import { formatDate } from '@/shared/dateFormat';

/** A stored day as it is read; what is no day stays as it is, and a missing one is a dash. */
export function dayText(day: string | null | undefined): string {
  if (!day) return '—';
  return Number.isNaN(Date.parse(day)) ? day : formatDate(day);
}
