import { twoDigits } from '@/app/shared/days';

/** "1:23.4", "1:02:03.4": cut off, not rounded. */
export function formatLapDuration(milliseconds: number): string {
  const time = Number.isFinite(milliseconds) ? Math.max(0, milliseconds) : 0;
  const total = Math.floor(time / 1000);
  const hours = Math.floor(total / 3600);
  const minutes = Math.floor((total % 3600) / 60);
  const rest = `${twoDigits(total % 60)}.${Math.floor((time % 1000) / 100)}`;
  return hours > 0 ? `${hours}:${twoDigits(minutes)}:${rest}` : `${minutes}:${rest}`;
}

/** "+1.2" seconds; a dash for none. */
export function formatLapDelta(milliseconds: number): string {
  if (!Number.isFinite(milliseconds) || milliseconds === 0) return '—';
  return `${milliseconds > 0 ? '+' : '-'}${(Math.abs(milliseconds) / 1000).toFixed(1)}`;
}
