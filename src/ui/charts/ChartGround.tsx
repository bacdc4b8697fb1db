import { Line, Rect } from 'react-native-svg';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Plot, Tick } from './plot';

/** What lies behind a chart's values: its grid lines, and the place of the picked point. */
export function ChartGround({ plot, ticks, hasColumns }: Props) {
  const colors = useColors();
  const { picked = null } = plot;
  const pickedWidth = hasColumns ? plot.width / plot.count : 1;
  return (
    <>
      {ticks.map(({ value }) => (
        <Line
          key={value}
          x1={0}
          x2={plot.width}
          y1={plot.y(value)}
          y2={plot.y(value)}
          stroke={colors.border}
        />
      ))}
      {picked !== null && (
        <Rect
          x={plot.x(picked) - pickedWidth / 2}
          width={pickedWidth}
          height={plot.height}
          fill={colors.textSecondary}
          opacity={hasColumns ? 0.2 : 0.8}
        />
      )}
    </>
  );
}

interface Props {
  plot: Plot;
  ticks: readonly Tick[];
  hasColumns?: boolean;
}
