import { formatNumber } from '@/app/shared/formatNumber';
import { rounded } from '@/app/shared/rounded';

/** Of a number of kilometres, without its unit: "0", "12.5", "251". */
export function formatStatsDistance(kilometres: number): string {
  if (kilometres === 0) return '0';
  return kilometres >= 100
    ? formatNumber(rounded(kilometres))
    : formatNumber(rounded(kilometres, 10), 1);
}

/** Of minutes for a kilometre: "4:05". */
export function formatStatsPace(pace: number | null | undefined): string {
  if (!pace || pace < 0) return '-';
  const seconds = rounded(pace * 60);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
