import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { Figures } from '@/ui/components/Figures';
import { StatsCard } from '@/ui/components/StatsCard';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { CycleStatistics } from '../../model/femaleCycle';

interface Props {
  statistics: CycleStatistics;
  style?: StyleProp<ViewStyle>;
}

/** How long her cycles are; once there is one with a length. */
export function CycleStatisticsCard({ statistics, style }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const days = (count: number | null) =>
    `${formatNumber(count!)} ${t('cycle.days', { count: count! })}`;
  return (
    <StatsCard
      icon={<ChartIcon size={20} color={colors.textAccent} />}
      title={t('cycle.statistics.title')}
      style={style}
    >
      <Figures
        figures={[
          {
            label: t('cycle.statistics.averageCycleLength'),
            value: days(statistics.average_cycle_length),
          },
          {
            label: t('cycle.statistics.averagePeriodLength'),
            value: days(statistics.average_period_length),
          },
          { label: t('cycle.statistics.shortestCycle'), value: days(statistics.shortest_cycle) },
          { label: t('cycle.statistics.longestCycle'), value: days(statistics.longest_cycle) },
          {
            label: t('cycle.statistics.totalCycles'),
            value: formatNumber(statistics.cycle_count),
          },
        ]}
      />
    </StatsCard>
  );
}
