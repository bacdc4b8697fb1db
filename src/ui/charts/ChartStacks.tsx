import { Rect } from 'react-native-svg';
import type { Plot } from './plot';

interface Props {
  /** Of a frame with `hasColumns`, whose scale begins at 0. */
  plot: Plot;
  /** What lies one upon the other in each column, from below. */
  columns: readonly (readonly { value: number; color: string }[])[];
}

/** Bars that end at the plot's edge. While one is picked, the others step back. */
export function ChartStacks({ plot, columns }: Props) {
  const { picked = null } = plot;
  const columnWidth = plot.width / plot.count;
  const width = Math.min(columnWidth * (columnWidth > NARROW ? 0.75 : 0.9), WIDEST);
  return columns.flatMap((parts, index) => {
    let top = plot.height;
    return parts.map(({ value, color }, place) => {
      if (value <= 0) return null;
      const bottom = top;
      top = Math.max(bottom - Math.max(plot.height - plot.y(value), LOWEST), 0);
      return (
        <Rect
          key={`${index} ${place}`}
          x={plot.x(index) - width / 2}
          y={top}
          width={width}
          height={bottom - top}
          rx={parts.length === 1 ? Math.min(3, width / 4) : 0}
          fill={color}
          opacity={picked === null || picked === index ? 1 : 0.45}
        />
      );
    });
  });
}

const WIDEST = 44;
const NARROW = 6;
/** A little still shows beside a lot. */
const LOWEST = 2;
