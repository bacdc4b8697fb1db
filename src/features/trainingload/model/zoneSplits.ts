import type { DiaryActivity, ZoneSplit, ZoneSplitMode } from '@/features/diary/model/diaryActivity';
import { rounded } from '@/shared/rounded';
import { getZoneMidpointRpe, isZone, type Zone, type ZonePreset } from './heartRateZones';

// How the time or the distance of an activity is split over the zones.

type Splits = readonly ZoneSplit[] | null | undefined;

const amountFields = { duration: 'duration_minutes', distance: 'distance_km' } as const;

/** Smaller shares of a preset are left out. */
const MIN_SHARE = { duration: 1, distance: 0.1 };
const STEPS_PER_UNIT = { duration: 100, distance: 10 };

const amountOf = (split: ZoneSplit, mode: ZoneSplitMode) => split[amountFields[mode]] ?? 0;

export function getZoneSplitTotal(splits: Splits, mode: ZoneSplitMode): number {
  return (splits ?? []).reduce((sum, split) => sum + amountOf(split, mode), 0);
}

export type ZonePercentages = Record<Zone, number>;

export function getZonePercentages(splits: Splits, mode: ZoneSplitMode): ZonePercentages {
  const percentages: ZonePercentages = { 1: 0, 2: 0, 3: 0, 4: 0, 5: 0 };
  const total = getZoneSplitTotal(splits, mode);
  for (const split of splits ?? []) {
    const amount = amountOf(split, mode);
    if (amount > 0 && isZone(split.zone)) percentages[split.zone] += (amount / total) * 100;
  }
  return percentages;
}

/** The mode that the splits have amounts in; the preferred one where they have both. */
export function modeOfSplits(splits: Splits, preferred: ZoneSplitMode = 'duration'): ZoneSplitMode {
  const other = preferred === 'duration' ? 'distance' : 'duration';
  return (splits ?? []).some((split) => amountOf(split, preferred) > 0) ? preferred : other;
}

/** Of all activities together; the amounts of each count by its own mode. */
export function aggregateZonePercentages(
  activities: readonly Pick<DiaryActivity, 'zone_splits' | 'zone_split_mode'>[],
): ZonePercentages {
  const splits = activities.flatMap(({ zone_splits, zone_split_mode }) => {
    const mode = modeOfSplits(zone_splits, zone_split_mode ?? undefined);
    return (zone_splits ?? []).map((split) => ({
      zone: split.zone,
      duration_minutes: Math.max(0, amountOf(split, mode)),
    }));
  });
  return getZonePercentages(splits, 'duration');
}

/** The effort that follows from the zones, 1..10. */
export function calculateIntensityFromZones(splits: Splits, mode: ZoneSplitMode): number | null {
  const counted = (splits ?? []).filter((split) => amountOf(split, mode) > 0);
  const total = getZoneSplitTotal(counted, mode);
  if (total === 0) return null;
  const weighted = counted.reduce(
    (sum, split) => sum + getZoneMidpointRpe(split.zone) * amountOf(split, mode),
    0,
  );
  return Math.round(weighted / total);
}

/** The total spread over the preset's zones. Shares that are left out leave gaps in `sort_order`. */
export function applyPreset(preset: ZonePreset, total: number, mode: ZoneSplitMode): ZoneSplit[] {
  return preset.zones
    .map(({ zone, percent }, sort_order) => ({
      zone,
      sort_order,
      [amountFields[mode]]: rounded((total * percent) / 100, STEPS_PER_UNIT[mode]),
    }))
    .filter((split) => amountOf(split, mode) >= MIN_SHARE[mode]);
}

export function reorderSplits(splits: readonly ZoneSplit[]): ZoneSplit[] {
  return splits.map((split, sort_order) => ({ ...split, sort_order }));
}

interface Totals {
  duration_minutes?: number | null;
  distance_km?: number | null;
}

/** An activity is at least as long as its zones together; what isn't shown stays as it is. */
export function raiseTotalsToZoneSum(
  splits: Splits,
  totals: Totals,
  shown: { showDuration: boolean; showDistance: boolean },
): Totals {
  const raised = (mode: ZoneSplitMode, isShown: boolean) => {
    const total = totals[amountFields[mode]];
    const sum = rounded(getZoneSplitTotal(splits, mode), 100);
    return isShown && sum > (total ?? 0) ? sum : total;
  };
  return {
    duration_minutes: raised('duration', shown.showDuration),
    distance_km: raised('distance', shown.showDistance),
  };
}
