import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';

/** "+5%", "-25%": against the value before, not in percentage points. Null where that is 0. */
export function relativeChange(current: number, previous: number) {
  if (previous === 0) return null;
  const change = ((current - previous) / previous) * 100;
  const percent = rounded(Math.abs(change));
  const isPositive = change >= 0 || percent === 0;
  return { isPositive, text: `${isPositive ? '+' : '-'}${formatPercent(percent)}` };
}
