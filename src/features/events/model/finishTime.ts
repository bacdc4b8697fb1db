/**
 * Reads a race time in milliseconds: "m:ss.t", "h:mm:ss.t" or only seconds, with a point or a comma;
 * null for anything else.
 */
export function parseFinishTime(text: string | null | undefined): number | null {
  const written = (text ?? '').trim().replace(',', '.');
  const match = /^(?:(?:(\d{1,2}):)?(\d{1,3}):)?(\d{1,2}(?:\.\d{1,3})?)$/.exec(written);
  if (!match) return null;
  const [hours, minutes, seconds] = match.slice(1).map((part) => Number(part ?? 0)) as [
    number,
    number,
    number,
  ];
  if (match[2] !== undefined && seconds >= 60) return null;
  if (match[1] !== undefined && minutes >= 60) return null;
  return Math.round((hours * 3600 + minutes * 60 + seconds) * 1000);
}

/** "1:05.3" or "1:02:05.3". What lies below a tenth is cut off, as in result lists. */
export function finishTimeMsToString(ms: number | null | undefined): string {
  if (ms == null || !Number.isFinite(ms) || ms < 0) return '';
  const tenths = Math.floor(ms / 100);
  const minutes = Math.floor(tenths / 600);
  const twoDigits = (value: number) => String(value).padStart(2, '0');
  const seconds = `${twoDigits(Math.floor(tenths / 10) % 60)}.${tenths % 10}`;
  return minutes < 60
    ? `${minutes}:${seconds}`
    : `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}:${seconds}`;
}
