import { useState } from 'react';
import { ZONES, type Zone } from '@/features/trainingload/model/heartRateZones';
import type { StatsChartMode } from '@/features/trainingload/model/statsChartSeries';
import type { ZoneMetric } from './ComparisonPicture';
import type { SeriesKey } from './statsSeries';

export type ComparisonChoices = ReturnType<typeof useComparisonChoices>;

/** What the user wants to see in the comparison; it holds whatever else changes in the statistics. */
export function useComparisonChoices() {
  const [mode, setMode] = useState<StatsChartMode>('cumulative');
  const [series, setSeries] = useState<readonly SeriesKey[]>(['distance', 'duration']);
  const [showPhases, setShowPhases] = useState(false);
  const [showZones, setShowZones] = useState(false);
  const [zones, setZones] = useState<readonly Zone[]>(ZONES);
  const [zoneMetric, setZoneMetric] = useState<ZoneMetric>('duration');
  const [pointIndex, setPointIndex] = useState<number | null>(null);
  return {
    mode,
    setMode,
    series,
    toggleSeries: (key: SeriesKey) => setSeries(toggled(series, key)),
    showPhases,
    togglePhases: () => setShowPhases(!showPhases),
    showZones,
    toggleZones: () => setShowZones(!showZones),
    /** In their order. */
    zones: ZONES.filter((zone) => zones.includes(zone)),
    toggleZone: (zone: Zone) => setZones(toggled(zones, zone)),
    zoneMetric,
    setZoneMetric,
    pointIndex,
    pickPoint: setPointIndex,
  };
}

const toggled = <Item>(items: readonly Item[], item: Item) =>
  items.includes(item) ? items.filter((other) => other !== item) : [...items, item];
