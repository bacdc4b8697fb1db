import { useTranslation } from 'react-i18next';
import type { PeriodStats } from '@/features/trainingload/model/periodStats';
import { formatDateShort } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartStacks } from '@/ui/charts/ChartStacks';
import { Figures } from '@/ui/components/Figures';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { activityTypeColors } from '../../icons/typeColors';
import { sumNumbers } from '../../model/sumNumbers';

/** Of the latest days with shots. */
const MAX_BARS = 12;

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
        {(plot) => (
          <ChartStacks
            plot={plot}
            columns={shown.map(({ live, dry }) => [
              { value: live, color: liveColor },
              { value: dry, color: dryColor },
            ])}
          />
        )}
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
