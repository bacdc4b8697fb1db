import IconChartBar from '@tabler/icons-react-native/IconChartBar';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { formatTotalDuration } from '@/shared/durations';
import { formatPercent } from '@/shared/formatNumber';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartStacks } from '@/ui/charts/ChartStacks';
import { shortDateLabel } from '@/ui/charts/chartDays';
import { StatsCard } from '@/ui/components/StatsCard';
import { useToday } from '@/ui/hooks/useToday';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { DailySleep } from '../model/dailySleep';
import { averageStageShares, stagesInWindow } from '../model/sleepStatistics';
import { useSleepStages } from './useSleepStages';

interface Props {
  /** Of one athlete. */
  sleeps: readonly DailySleep[];
  days: number;
  style?: StyleProp<ViewStyle>;
}

const FEWEST_NIGHTS = 2;
const FEW_NIGHTS = 7;
const TEXTS = 6;

export const sleepStagesTrendHasContent = (sleeps: readonly DailySleep[], days: number) =>
  stagesInWindow(sleeps, days).length >= FEWEST_NIGHTS;

/** How the last nights were split, one beside the other; nothing for less than two. */
export function SleepStagesTrendChart({ sleeps, days, style }: Props) {
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const colors = useColors();
  const stages = useSleepStages();
  const today = useToday();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the window ends today
  const nights = useMemo(() => stagesInWindow(sleeps, days), [sleeps, days, today]);
  const shares = averageStageShares(nights);
  if (nights.length < FEWEST_NIGHTS || !shares) return null;
  const title = t('health.sleep.stagesTrendTitle');
  const textEvery = nights.length <= FEW_NIGHTS ? 1 : Math.ceil(nights.length / TEXTS);
  return (
    <StatsCard
      icon={<IconChartBar size={20} color={colors.info} />}
      title={title}
      subtitle={t('health.sleep.nightsWithStages', { count: nights.length })}
      style={style}
    >
      <ChartFrame
        label={title}
        height={isTablet ? 120 : 100}
        count={nights.length}
        hasColumns
        bottom={0}
        top={Math.max(...nights.map(({ total }) => total))}
        pointTexts={nights.map(({ date }, index) =>
          index % textEvery === 0 ? String(Number(date.slice(-2))) : '',
        )}
        valuesAt={(index) => {
          const { date, minutes } = nights[index]!;
          return {
            title: shortDateLabel(date),
            rows: stages
              .filter(({ stage }) => minutes[stage] > 0)
              .map(({ stage, name, color }) => ({
                color,
                label: name,
                text: formatTotalDuration(minutes[stage]),
              })),
          };
        }}
      >
        {(plot) => (
          <ChartStacks
            plot={plot}
            columns={nights.map(({ minutes }) =>
              stages.map(({ stage, color }) => ({ value: minutes[stage], color })),
            )}
          />
        )}
      </ChartFrame>
      <ChartLegend
        items={stages.map(({ stage, name, color }) => ({
          color,
          text: `${name} ${formatPercent(shares[stage])}`,
        }))}
      />
    </StatsCard>
  );
}
