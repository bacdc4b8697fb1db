import { ZONE_COLORS, ZONES } from '@/features/trainingload/model/heartRateZones';
import type { ZonePercentages } from '@/features/trainingload/model/zoneSplits';
import { ShareBar } from '@/ui/charts/ShareBar';

interface Props {
  percentages: ZonePercentages;
  height?: number;
  showLabels?: boolean;
}

/** Below this many percent a zone is left out, or goes without its label. */
const MIN_SHOWN = 0.5;
const MIN_LABELLED = 10;

/** How the whole is split over the zones; nothing without any. */
export function ZoneDistributionBar({ percentages, height, showLabels = false }: Props) {
  const shown = ZONES.filter((zone) => percentages[zone] > MIN_SHOWN);
  if (shown.length === 0) return null;
  return (
    <ShareBar
      height={height}
      parts={shown.map((zone) => ({
        key: zone,
        share: percentages[zone],
        color: ZONE_COLORS[zone],
        label: showLabels && percentages[zone] >= MIN_LABELLED ? `Z${zone}` : undefined,
      }))}
    />
  );
}
