/** What the code of a live map begins with; 32 hexadecimal digits follow. */
export const LIVE_MAP_JOIN_PREFIX = 'ks:live:';

export const isLiveMapJoinPayload = (text: string): boolean =>
  text.trim().toLowerCase().startsWith(LIVE_MAP_JOIN_PREFIX);

/** The digits alone; null for anything else. */
export function parseLiveMapJoinPayload(text: string): string | null {
  const payload = text.trim().toLowerCase();
  return /^ks:live:([0-9a-f]{32})$/.exec(payload)?.[1] ?? null;
}
