import { addDays } from '@/shared/days';

/** How far back health data can be fetched, in days; null is as far as there may be any. */
export const HISTORICAL_IMPORT_RANGES = {
  last30Days: 30,
  last90Days: 90,
  last6Months: 180,
  last1Year: 365,
  allTime: null,
} as const;

export type HistoricalImportRange = keyof typeof HISTORICAL_IMPORT_RANGES;

export function startOfRange(range: HistoricalImportRange, accountCreatedAt?: string | null): Date {
  const now = new Date();
  const days = HISTORICAL_IMPORT_RANGES[range];
  if (days !== null) return addDays(now, -days);
  const twoYearsAgo = new Date(now);
  twoYearsAgo.setFullYear(now.getFullYear() - 2);
  const created = new Date(accountCreatedAt ?? now);
  // An invalid date is never the earlier one.
  return created < twoYearsAgo ? created : twoYearsAgo;
}
