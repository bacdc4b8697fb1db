import { formatPercent } from '@/shared/formatNumber';
import type { PeriodChange } from '@/ui/periodChange';
import { relativeChange } from '../../model/stats/relativeChange';

/** What there was nothing of before is all new: +100%. */
export function changeAgainst(current: number, previous: number): PeriodChange | null {
  return previous === 0 && current > 0
    ? { isPositive: true, text: `+${formatPercent(100)}` }
    : relativeChange(current, previous);
}
