import type { KmSegment } from './diaryActivity';

/** The most that one activity carries; the last one holds what is beyond. */
export const MAX_KM_SEGMENTS = 200;

const hundredths = (value: number) => Math.round(value * 100) / 100;

/** One segment a kilometre, and one for the rest. */
export function emptyKmSegments(kilometres: number | null | undefined): KmSegment[] {
  const distance = Number.isFinite(kilometres) ? hundredths(kilometres as number) : 0;
  const count = Math.min(MAX_KM_SEGMENTS, Math.max(0, Math.ceil(distance)));
  return Array.from({ length: count }, (_, index) => ({
    segment_number: index + 1,
    distance_km: index + 1 < count ? 1 : hundredths(distance - index),
    duration_seconds: null,
    heart_rate_avg: null,
    elevation_gain_m: null,
  }));
}

/** The segments of another distance, with what was measured as far as it goes. */
export function resizeKmSegments(
  segments: readonly KmSegment[],
  kilometres: number | null | undefined,
): KmSegment[] {
  return emptyKmSegments(kilometres).map((empty, index) => {
    const { segment_number, distance_km } = empty;
    return { ...empty, ...segments[index], segment_number, distance_km };
  });
}

/** Seconds from "4:35", "1:04:35" or "275"; null for none and for anything else. */
export function parseSegmentTime(text: string): number | null {
  const written = text.trim();
  const parts = written.split(':').map(Number);
  const total = parts.reduce((sum, part) => sum * 60 + part, 0);
  return written && parts.length <= 3 && Number.isFinite(total) ? total : null;
}
