import { formatLapTime } from '@/shared/durations';

/** "+12.3", "+1:05.4": how much later than the first lap this one ended. */
export function lapDelta(totalMs: number, firstTotalMs = totalMs): string {
  const difference = totalMs - firstTotalMs;
  if (difference === 0) return '-';
  const text = formatLapTime(Math.abs(difference));
  return (difference > 0 ? '+' : '-') + text.replace(/^0:0?/, '');
}
