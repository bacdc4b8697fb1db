import { hrToZone } from './heartRateLimits';
import type { Zone } from './heartRateZones';
import type { HrZoneSettings } from './hrZoneSettings';

// What a watch recorded during a workout.

/** Beats per minute that a sensor can be believed. */
const MIN_VALID_HR = 30;
const MAX_VALID_HR = 220;
/** After a longer pause nobody knows what the heart did. */
const HR_SAMPLE_GAP_TOLERANCE_MS = 5 * 60_000;

export interface HeartRateSample {
  timestamp: Date;
  /** Beats per minute. */
  hr: number;
}

type Samples = readonly HeartRateSample[] | null | undefined;

export function isUsableHRSample(sample: Partial<HeartRateSample> | null | undefined): boolean {
  const hr: unknown = sample?.hr;
  return typeof hr === 'number' && hr >= MIN_VALID_HR && hr <= MAX_VALID_HR;
}

export const filterValidHRSamples = (samples: Samples): HeartRateSample[] =>
  (samples ?? []).filter(isUsableHRSample);

/** So many samples tell the zones of a workout of this length. */
export function getMinHRSamplesForDuration(minutes: number | null | undefined): number {
  if (minutes == null || minutes >= 15) return 5;
  return minutes < 5 ? 2 : 3;
}

export function hasMeasuredHRSamples(samples: Samples, minutes: number | null | undefined) {
  return filterValidHRSamples(samples).length >= getMinHRSamplesForDuration(minutes);
}

export interface ZoneDistribution {
  /** Minutes with fractions. */
  byDuration: Record<Zone, number>;
  totalMinutes: number;
}

/** Each sample counts until the next one. Takes what `filterValidHRSamples` left. */
export function calculateZoneDistribution(
  samples: readonly HeartRateSample[],
  settings: HrZoneSettings | null | undefined,
  gapToleranceMs = HR_SAMPLE_GAP_TOLERANCE_MS,
): ZoneDistribution {
  const byDuration: Record<Zone, number> = { 1: 0, 2: 0, 3: 0, 4: 0, 5: 0 };
  let totalMinutes = 0;
  const inOrder = [...samples].sort((a, b) => a.timestamp.getTime() - b.timestamp.getTime());
  for (const [index, { timestamp, hr }] of inOrder.slice(0, -1).entries()) {
    const elapsed = inOrder[index + 1]!.timestamp.getTime() - timestamp.getTime();
    if (elapsed > gapToleranceMs) continue;
    byDuration[hrToZone(hr, settings)] += elapsed / 60_000;
    totalMinutes += elapsed / 60_000;
  }
  return { byDuration, totalMinutes };
}
