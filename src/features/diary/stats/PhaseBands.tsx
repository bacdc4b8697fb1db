import { Rect } from 'react-native-svg';
import type { CyclePhaseOverlay } from '@/features/health/model/cyclePhaseOverlays';
import type { Plot } from '@/ui/charts/plot';

interface Props {
  bands: readonly CyclePhaseOverlay[];
  plot: Plot;
  /** The day of each point, the oldest first. */
  dates: readonly string[];
  /** How far a band goes beyond its first and its last point. */
  reach: number;
  /** Of the picture around the plot. */
  margin?: { x: number; y: number };
}

const NARROWEST = 4;

/** Tints a chart with the phases of the cycle. */
export function PhaseBands({ bands, plot, dates, reach, margin = { x: 0, y: 0 } }: Props) {
  return bands.map(({ startDate, endDate, color }) => {
    const first = dates.findIndex((date) => date >= startDate);
    if (first < 0 || startDate === endDate) return null;
    // On its last day the next one begins.
    const after = dates.findIndex((date) => date >= endDate);
    const last = after < 0 ? dates.length - 1 : Math.max(0, after - 1);
    const left = Math.max(-margin.x, plot.x(first) - reach);
    return (
      <Rect
        key={startDate}
        x={left}
        y={-margin.y}
        width={Math.max(NARROWEST, plot.x(last) + reach - left)}
        height={plot.height + 2 * margin.y}
        fill={color}
      />
    );
  });
}
