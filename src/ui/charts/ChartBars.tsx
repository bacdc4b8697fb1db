import { Rect } from 'react-native-svg';
import type { Plot } from './plot';

interface Props {
  /** Of a frame with `hasColumns`, whose scale begins at 0. */
  plot: Plot;
  /** Side by side in each column, null where there is none; a colour may depend on the value. */
  series: {
    values: (number | null)[];
    color: string | ((value: number, index: number) => string);
  }[];
}

export function ChartBars({ plot, series }: Props) {
  const columnWidth = plot.width / plot.count;
  const barWidth = Math.min((columnWidth * 0.75) / series.length, WIDEST);
  return series.flatMap(({ values, color }, place) =>
    values.map((value, index) => {
      if (value === null) return null;
      const height = Math.max(plot.height - plot.y(value), LOWEST);
      return (
        <Rect
          key={`${place} ${index}`}
          x={plot.x(index) + (place - series.length / 2) * barWidth}
          y={plot.height - height}
          width={barWidth - GAP}
          height={height}
          rx={2}
          fill={typeof color === 'string' ? color : color(value, index)}
        />
      );
    }),
  );
}

const WIDEST = 24;
const GAP = 2;
/** A bar of 0 still shows where it stands. */
const LOWEST = 2;
