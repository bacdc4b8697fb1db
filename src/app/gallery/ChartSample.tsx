import { useState } from 'react';
import { addDays, toDateString } from '@/shared/days';
import { formatNumber } from '@/shared/formatNumber';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLine } from '@/ui/charts/ChartLine';
import { shortDateLabel, timeX } from '@/ui/charts/chartDays';
import { StatsCard } from '@/ui/components/StatsCard';
import { chartColors } from '@/ui/theme/tokens';

/** A chart of a few values on an axis of days. */
export function ChartSample() {
  const [window, setWindow] = useState(30);
  const dayBefore = (days: number) => toDateString(addDays(new Date(), -days));
  const points = [80, 61, 33, 28, 21, 12, 6, 5, 2, 0]
    .filter((days) => days < window)
    .map((days) => ({ day: dayBefore(days), kg: 72 + Math.cos(days) }));
  const line = { values: points.map(({ kg }) => kg), color: chartColors.blue };
  return (
    <StatsCard
      title="Weight"
      windows={{ value: window, options: [7, 30, 90], onChange: setWindow }}
    >
      <ChartFrame
        label="Weight"
        height={120}
        count={points.length}
        bottom={70}
        top={74}
        ticks={[70, 74].map((value) => ({ value, text: formatNumber(value) }))}
        xAt={(index, width) =>
          timeX(points[index]!.day, dayBefore(window - 1), dayBefore(0), width)
        }
        valuesAt={(index) => ({
          title: shortDateLabel(points[index]!.day),
          rows: [{ color: line.color, text: `${formatNumber(points[index]!.kg, 1)} kg` }],
        })}
      >
        {(plot) => (
          <>
            <ChartLine plot={plot} {...line} />
            <ChartDots plot={plot} {...line} />
          </>
        )}
      </ChartFrame>
    </StatsCard>
  );
}
