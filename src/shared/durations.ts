import { i18n } from '@/i18n';
import { decimalMark, formatNumber } from './formatNumber';
import { rounded } from './rounded';
import { byClock, tenthsOf, writeLapDuration } from './writeDuration';

// How long something took, as screens write it. Times of day are in `dateFormat.ts`.

type Minutes = number | null | undefined;

/** "1h 30m", "1m 30s"; empty for none. */
export function formatDuration(duration: Minutes): string {
  if (!duration) return '';
  const seconds = Math.round(duration * 60);
  const minutes = Math.floor(seconds / 60);
  return inUnits(Math.floor(minutes / 60), minutes % 60, seconds % 60);
}

/** Of a sum of minutes: "45m", "2h", "1h 35m". */
export function formatTotalDuration(duration: Minutes): string {
  if (!duration || !Number.isFinite(duration) || duration < 0) return '0m';
  const minutes = Math.max(1, Math.round(duration));
  return inUnits(Math.floor(minutes / 60), minutes % 60);
}

function inUnits(hours: number, minutes: number, seconds = 0): string {
  const parts = [hours && `${hours}h`, minutes && `${minutes}m`, seconds && `${seconds}s`];
  return parts.filter(Boolean).join(' ') || '0m';
}

/** "45m", "1.5h". */
export const getDurationPresetLabel = (minutes: number) =>
  minutes < 60 ? `${minutes}m` : `${formatNumber(minutes / 60)}h`;

/** Of minutes: "1:30:00", "1:30". */
export const formatDurationClock = (duration: Minutes) =>
  byClock(Math.round((duration || 0) * 60), true);

/** Of seconds: "23:05", and "1:32:10" from an hour on. */
export const formatEffortTime = (seconds: number) => byClock(rounded(seconds), true);

/** Of seconds: "4:35"; hours are minutes too. */
export const formatSegmentTime = (seconds: number) => byClock(Math.round(seconds), false);

/** "4:35" for a kilometre in 275 seconds. */
export const formatPace = formatSegmentTime;

/** Of minutes for a kilometre: "4:05". */
export const formatStatsPace = (pace: Minutes) =>
  pace && pace > 0 ? formatSegmentTime(pace * 60) : '-';

/** "1:23.4", "1:02:03.4": cut off, not rounded, as in result lists. */
export const formatLapDuration = (milliseconds: number) =>
  writeLapDuration(milliseconds, i18n.language || 'en');

/** The same on the stopwatch. */
export const formatStopwatchTime = formatLapDuration;

/** "62:03.4": never in hours. */
export const formatLapTime = (milliseconds: number) =>
  byClock(Math.floor(milliseconds / 1000), false) + decimalMark() + tenthsOf(milliseconds);

/** As a lap; empty where there is none. */
export const finishTimeMsToString = (ms: number | null | undefined) =>
  ms == null || !Number.isFinite(ms) || ms < 0 ? '' : formatLapDuration(ms);

/** "+1.2" seconds; a dash for none. */
export function formatLapDelta(milliseconds: number): string {
  if (!Number.isFinite(milliseconds) || milliseconds === 0) return '—';
  return (milliseconds > 0 ? '+' : '-') + formatNumber(Math.abs(milliseconds) / 1000, 1);
}

/** Between shots: "850ms", "1.2s", "2:05.4". */
export function formatTimingMs(milliseconds: number): string {
  if (milliseconds < 1000) return `${formatNumber(rounded(milliseconds))}ms`;
  const tenths = Math.round(milliseconds / 100);
  return milliseconds < 60_000
    ? `${formatNumber(tenths / 10, 1)}s`
    : byClock(Math.floor(tenths / 10), false) + decimalMark() + (tenths % 10);
}

/** On the recorder's timer, with a comma in all languages: "1:05,4", cut off and never in hours. */
export const formatTimerText = (milliseconds: number) =>
  `${byClock(Math.floor(milliseconds / 1000), false)},${tenthsOf(milliseconds)}`;

/** Beside that timer: "83,4s". */
export const formatLapText = (milliseconds: number) =>
  `${Math.floor(milliseconds / 1000)},${tenthsOf(milliseconds)}s`;
