import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartLine } from '@/ui/charts/ChartLine';
import type { Plot } from '@/ui/charts/plot';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props {
  plot: Plot;
  /** One for each point of the plot; the line leads over those without one. */
  values: (number | null)[];
  color: string;
}

const DOT_SIZE = 12;
/** Nearer to each other, dots would be one thick line. */
const DOT_DISTANCE = 7;

/** A line with a dot for each value, where they have room. */
export function PointLine({ plot, values, color }: Props) {
  const colors = useColors();
  const distance = plot.width / values.length;
  return (
    <>
      <ChartLine plot={plot} values={values} color={color} joinsGaps />
      {distance >= DOT_DISTANCE && (
        <ChartDots
          plot={plot}
          values={values}
          color={color}
          size={Math.min(DOT_SIZE, distance + 2)}
          ring={colors.surface}
        />
      )}
    </>
  );
}
