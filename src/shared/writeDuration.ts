import { twoDigits } from './days';
import { decimalMarkOf } from './writeNumber';

/** "64:35", or "1:04:35" with hours. */
export function byClock(seconds: number, hasHours: boolean): string {
  const minutes = Math.floor(seconds / 60);
  const rest = twoDigits(seconds % 60);
  return hasHours && minutes >= 60
    ? `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}:${rest}`
    : `${minutes}:${rest}`;
}

export const tenthsOf = (milliseconds: number) => Math.floor(milliseconds / 100) % 10;

/** "1:23.4", "1:02:03.4": cut off, not rounded, as in result lists. */
export function writeLapDuration(milliseconds: number, language: string): string {
  const time = Number.isFinite(milliseconds) ? Math.max(0, milliseconds) : 0;
  return byClock(Math.floor(time / 1000), true) + decimalMarkOf(language) + tenthsOf(time);
}

/** "01:05.432", "1:02:03.900": to the last digit. */
export function writeExactDuration(milliseconds: number, language: string): string {
  const text = byClock(Math.floor(milliseconds / 1000), true);
  const rest = String(Math.floor(milliseconds) % 1000).padStart(3, '0');
  return text.padStart(5, '0') + decimalMarkOf(language) + rest;
}
