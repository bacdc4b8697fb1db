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

/** What a form refuses. "24:59:3" can be read, but is no day: three tenths were meant. */
export const isNoFinishTime = (text: string): boolean =>
  text.trim() !== '' && (parseFinishTime(text) === null || /:.*:\d(\D|$)/.test(text));

/** Somebody who writes "25.05" for 25:05 would lead the results with 25 seconds. */
export function isDoubtfullyShort(text: string): boolean {
  const ms = parseFinishTime(text);
  return ms !== null && ms < 60_000 && /^\s*\d+[.,]/.test(text);
}
