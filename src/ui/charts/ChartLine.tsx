import { Circle, Path } from 'react-native-svg';
import { linePath, type Plot } from './plot';

interface Props {
  plot: Plot;
  /** One for each point of the plot; null where there is none. */
  values: (number | null)[];
  color: string;
  thickness?: number;
  opacity?: number;
  /** Leads the line over points without a value, where it otherwise breaks. */
  joinsGaps?: boolean;
}

/** With a dot at the picked point. */
export function ChartLine(props: Props) {
  const { plot, values, color, thickness = 2, opacity, joinsGaps } = props;
  const { picked = null } = plot;
  const pickedValue = picked === null ? null : (values[picked] ?? null);
  return (
    <>
      <Path
        d={linePath(plot, values, joinsGaps)}
        stroke={color}
        strokeWidth={thickness}
        strokeLinecap="round"
        strokeLinejoin="round"
        opacity={opacity}
        fill="none"
      />
      {pickedValue !== null && (
        <Circle
          cx={plot.x(picked!)}
          cy={plot.y(pickedValue)}
          r={thickness + 2}
          fill={color}
          opacity={opacity}
        />
      )}
    </>
  );
}
