import { useTranslation } from 'react-i18next';
import { Rect } from 'react-native-svg';
import { formatDateShort } from '@/app/shared/dateFormat';
import { formatNumber } from '@/app/shared/formatNumber';
import { rounded } from '@/app/shared/rounded';
import type { PeriodStats } from '@/features/trainingload/model/periodStats';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { Figures } from '@/ui/components/Figures';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { activityTypeColors } from '../../icons/typeColors';
import { sumNumbers } from '../../model/sumNumbers';

/** Of the latest days with shots. */
const MAX_BARS = 12;
const WIDEST = 28;
/** A few shots still show beside a busy day. */
const LOWEST = 4;

type Shootings = PeriodStats['shootingData'];

/** Live and dry shots, one upon the other. */
export function ShotsPerDay({ shootings }: { shootings: Shootings }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const days = shotsByDay(shootings);
  const shown = days.slice(-MAX_BARS);
  const [live, dry] = (['live', 'dry'] as const).map((kind) =>
    sumNumbers(days.map((day) => day[kind])),
  ) as [number, number];
  const [liveColor, dryColor] = [activityTypeColors.shooting, colors.warning];
  const [liveText, dryText] = [t('diary.liveShooting'), t('diary.dryFiring')];
  return (
    <>
      <ChartLegend
        items={[
          { color: liveColor, text: liveText },
          { color: dryColor, text: dryText },
        ]}
      />
      <ChartFrame
        label={t('diary.stats.shootingStats')}
        height={isTablet ? 140 : 100}
        count={shown.length}
        hasColumns
        bottom={0}
        top={Math.max(...days.map((day) => day.live + day.dry))}
        valuesAt={(index) => {
          const { date, live, dry } = shown[index]!;
          return {
            title: formatDateShort(date),
            rows: [
              { color: liveColor, label: liveText, text: formatNumber(live) },
              { color: dryColor, label: dryText, text: formatNumber(dry) },
            ],
          };
        }}
        pointTexts={shown.map(({ date }) => String(Number(date.slice(-2))))}
      >
        {(plot) => {
          const width = Math.min((plot.width / plot.count) * 0.7, WIDEST);
          const heightOf = (shots: number) =>
            shots > 0 ? Math.max(plot.height - plot.y(shots), LOWEST) : 0;
          return shown.flatMap((day, index) => {
            const bar = { x: plot.x(index) - width / 2, width, rx: 2 };
            const [liveHeight, dryHeight] = [heightOf(day.live), heightOf(day.dry)];
            const liveTop = plot.height - liveHeight;
            return [
              <Rect
                key={`live ${day.date}`}
                {...bar}
                y={liveTop}
                height={liveHeight}
                fill={liveColor}
              />,
              <Rect
                key={`dry ${day.date}`}
                {...bar}
                y={liveTop - dryHeight}
                height={dryHeight}
                fill={dryColor}
              />,
            ];
          });
        }}
      </ChartFrame>
      <Figures
        figures={[
          { value: formatNumber(live), label: liveText },
          { value: formatNumber(dry), label: dryText },
          {
            value: formatNumber(rounded((live + dry) / days.length)),
            label: t('diary.stats.perDay'),
          },
        ]}
      />
    </>
  );
}

function shotsByDay(shootings: Shootings) {
  const days = new Map<string, { date: string; live: number; dry: number }>();
  for (const { date, shots, isDryFiring } of shootings) {
    const day = days.get(date) ?? { date, live: 0, dry: 0 };
    day[isDryFiring ? 'dry' : 'live'] += shots;
    days.set(date, day);
  }
  // The shootings begin with the oldest.
  return [...days.values()];
}
