import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';

/** How a total stands against the one of the previous period; `text` is null for nothing at all. */
export interface PeriodChange {
  isPositive: boolean;
  text: string | null;
}

/** From here on a multiple says more than percent. */
const MANY = 10;

/** Null where there is nothing to compare with. */
export function periodChange(current: number, previous: number): PeriodChange | null {
  if (previous === 0) return null;
  if (current === 0) return { isPositive: false, text: null };
  const ratio = current / previous;
  if (ratio >= MANY) return { isPositive: true, text: `×${formatNumber(rounded(ratio))}` };
  const percent = rounded((Math.abs(current - previous) / previous) * 100);
  const isPositive = current >= previous;
  return { isPositive, text: `${isPositive ? '+' : '-'}${formatPercent(percent)}` };
}
