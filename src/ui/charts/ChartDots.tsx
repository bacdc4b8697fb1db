import { Circle } from 'react-native-svg';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Plot } from './plot';

interface Props {
  plot: Plot;
  /** One for each point of the plot; null where there is none. */
  values: (number | null)[];
  color: string;
  /** From edge to edge. */
  size?: number;
  /** Of another colour, around each dot. */
  ring?: string;
  opacity?: number;
}

/** The picked one is larger and has a ring. */
export function ChartDots({ plot, values, color, size = 8, ring, opacity }: Props) {
  const colors = useColors();
  return values.map((value, index) => {
    if (value === null) return null;
    const isPicked = index === plot.picked;
    const edge = isPicked ? colors.text : ring;
    const radius = (size / 2) * (isPicked ? 1.3 : 1);
    return (
      <Circle
        key={index}
        cx={plot.x(index)}
        cy={plot.y(value)}
        r={edge ? radius - 1 : radius}
        fill={color}
        fillOpacity={opacity}
        stroke={edge}
        strokeWidth={edge ? 2 : 0}
      />
    );
  });
}
