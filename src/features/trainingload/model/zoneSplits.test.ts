import type { ZoneSplit } from '@/features/diary/model/diaryActivity';
import { ZONE_PRESETS } from './heartRateZones';
import {
  aggregateZonePercentages,
  applyPreset,
  calculateIntensityFromZones,
  getZonePercentages,
  raiseTotalsToZoneSum,
} from './zoneSplits';

const minutes = (...amounts: [zone: number, minutes: number][]): ZoneSplit[] =>
  amounts.map(([zone, duration_minutes]) => ({ zone, duration_minutes }));

test.each([
  { key: 'easyRun', total: 60, mode: 'duration', shares: { 2: 60 }, rpe: 4 },
  { key: 'tempoRun', total: 45, mode: 'duration', shares: { 2: 13.5, 3: 22.5, 4: 9 }, rpe: 5 },
  { key: 'intervals', total: 60, mode: 'duration', shares: { 2: 24, 4: 24, 5: 12 }, rpe: 6 },
  { key: 'longRun', total: 5, mode: 'duration', shares: { 2: 4.5 }, rpe: 4 },
  { key: 'tempoRun', total: 7.3, mode: 'distance', shares: { 2: 2.2, 3: 3.7, 4: 1.5 }, rpe: 5 },
  { key: 'tempoRun', total: 0.2, mode: 'distance', shares: { 2: 0.1, 3: 0.1 }, rpe: 5 },
  { key: 'easyRun', total: 0, mode: 'duration', shares: {}, rpe: null },
] as const)('$key over $total ($mode)', ({ key, total, mode, shares, rpe }) => {
  const splits = applyPreset(ZONE_PRESETS.find((preset) => preset.key === key)!, total, mode);
  const amounts = splits.map((split) => [split.zone, split.duration_minutes ?? split.distance_km]);
  expect(Object.fromEntries(amounts)).toEqual(shares);
  expect(calculateIntensityFromZones(splits, mode)).toBe(rpe);
});

test('activities together count by their own amounts', () => {
  const shares = aggregateZonePercentages([
    { zone_splits: minutes([2, 30], [4, -5]) },
    {
      zone_splits: [{ zone: 4, duration_minutes: 90, distance_km: 10 }],
      zone_split_mode: 'distance',
    },
    { zone_splits: null },
  ]);
  expect(shares).toEqual({ 1: 0, 2: 75, 3: 0, 4: 25, 5: 0 });
  const inKilometres = { zone_splits: [{ zone: 3, distance_km: 8 }] };
  expect(aggregateZonePercentages([inKilometres])[3]).toBe(100);
});

test('zones get their share of what was entered', () => {
  const splits = minutes([2, 30], [4, 10], [5, 0]);
  expect(getZonePercentages(splits, 'duration')).toEqual({ 1: 0, 2: 75, 3: 0, 4: 25, 5: 0 });
  expect(getZonePercentages(splits, 'distance')).toEqual({ 1: 0, 2: 0, 3: 0, 4: 0, 5: 0 });
});

test.each([
  { duration_minutes: 25, raised: 30 },
  { duration_minutes: null, raised: 30 },
  { duration_minutes: 40, raised: 40 },
])('zones of 30 minutes make $duration_minutes minutes $raised', ({ raised, ...totals }) => {
  const splits = minutes([2, 20.004], [3, 10]);
  const shown = { showDuration: true, showDistance: true };
  expect(raiseTotalsToZoneSum(splits, totals, shown).duration_minutes).toBe(raised);
  const hidden = { ...shown, showDuration: false };
  expect(raiseTotalsToZoneSum(splits, totals, hidden)).toMatchObject(totals);
});
