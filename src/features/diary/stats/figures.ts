import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';

/** Of a number of kilometres, without its unit: "0", "12.5", "251". */
export function formatStatsDistance(kilometres: number): string {
  if (kilometres === 0) return '0';
  return kilometres >= 100
    ? formatNumber(rounded(kilometres))
    : formatNumber(rounded(kilometres, 10), 1);
}
