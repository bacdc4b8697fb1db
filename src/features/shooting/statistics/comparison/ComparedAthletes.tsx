import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartBars } from '@/ui/charts/ChartBars';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { StatsCard } from '@/ui/components/StatsCard';
import { useColors } from '@/ui/theme/ThemeProvider';
import {
  type AthleteShootingTotals,
  calculateAthleteStats,
} from '../../model/stats/calculateAthleteStats';
import { useAthleteShootings } from '../useAthleteShootings';
import { ComparisonBar } from './ComparisonBar';

interface Side {
  id: string;
  name: string;
}

const sections = [
  {
    title: 'stats.vsAccuracy',
    figures: ['overallAccuracy', 'proneAccuracy', 'standingAccuracy'],
  },
  {
    title: 'stats.totalSessions',
    figures: ['totalSessions', 'totalShots', 'totalHits'],
    areCounts: true,
  },
  {
    title: 'shooting.shootingType',
    figures: ['trainingAccuracy', 'zeroingAccuracy', 'raceAccuracy'],
  },
] as const;

/** What each of two athletes reached. */
export function ComparedAthletes({ left, right }: { left: Side; right: Side }) {
  const { t } = useTranslation();
  const [one, other] = [useShootingTotals(left.id), useShootingTotals(right.id)];
  return (
    <>
      {sections.map(({ title, figures, ...section }) => (
        <StatsCard key={title} title={t(title)}>
          {figures.map((figure) => (
            <ComparisonBar
              key={figure}
              label={t(`stats.${figure}`)}
              leftValue={one[figure]}
              rightValue={other[figure]}
              showPercentage={!('areCounts' in section)}
            />
          ))}
        </StatsCard>
      ))}
      <RecentTrend
        left={{ name: left.name, trend: one.recentTrend }}
        right={{ name: right.name, trend: other.recentTrend }}
      />
    </>
  );
}

function useShootingTotals(athleteId: string): AthleteShootingTotals {
  const sessions = useAthleteShootings(athleteId);
  return useMemo(() => calculateAthleteStats(sessions), [sessions]);
}

interface Trend {
  name: string;
  trend: readonly number[];
}

/** The latest sessions of both, each from the oldest on. */
function RecentTrend({ left, right }: { left: Trend; right: Trend }) {
  const { t } = useTranslation();
  const colors = useColors();
  const count = Math.max(left.trend.length, right.trend.length);
  const columns = Array.from({ length: count }, (_, index) => index);
  const series = [
    { ...left, color: colors.textAccent },
    { ...right, color: colors.success },
  ];
  return (
    <StatsCard title={t('stats.recentTrend')}>
      {count > 0 && (
        <ChartFrame
          hasColumns
          label={t('stats.recentTrend')}
          height={100}
          count={count}
          bottom={0}
          top={100}
          pointTexts={columns.map((index) => String(index + 1))}
          valuesAt={(index) => ({
            title: `${index + 1}/${count}`,
            rows: series
              .filter(({ trend }) => index < trend.length)
              .map(({ name, trend, color }) => ({
                color,
                label: name,
                text: formatPercent(rounded(trend[index]!)),
              })),
          })}
        >
          {(plot) => (
            <ChartBars
              plot={plot}
              series={series.map(({ trend, color }) => ({
                values: columns.map((index) => trend[index] ?? null),
                color,
              }))}
            />
          )}
        </ChartFrame>
      )}
      <ChartLegend items={series.map(({ name, color }) => ({ color, text: name }))} />
    </StatsCard>
  );
}
