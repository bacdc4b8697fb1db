import { Path } from 'react-native-svg';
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

export function ChartLine({ plot, values, color, thickness = 2, opacity, joinsGaps }: Props) {
  return (
    <Path
      d={linePath(plot, values, joinsGaps)}
      stroke={color}
      strokeWidth={thickness}
      strokeLinecap="round"
      strokeLinejoin="round"
      opacity={opacity}
      fill="none"
    />
  );
}
