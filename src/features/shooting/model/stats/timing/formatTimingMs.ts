import { rounded } from '@/app/shared/rounded';

/** "850ms", "1.2s", "2:05.4" */
export function formatTimingMs(milliseconds: number): string {
  if (milliseconds < 1000) return `${rounded(milliseconds).toLocaleString('en')}ms`;
  const tenths = Math.round(milliseconds / 100);
  if (milliseconds < 60_000) return `${(tenths / 10).toFixed(1)}s`;
  const seconds = ((tenths % 600) / 10).toFixed(1).padStart(4, '0');
  return `${Math.floor(tenths / 600)}:${seconds}`;
}
