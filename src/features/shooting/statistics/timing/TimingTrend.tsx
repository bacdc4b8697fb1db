import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { formatTimingMs } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartBars } from '@/ui/charts/ChartBars';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { Figures } from '@/ui/components/Figures';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { TimingProgress } from '../../model/stats/timing/timingProgress';
import { TimingBlock } from './TimingBlock';

const trends = {
  improving: { sign: '↑', color: 'success' },
  declining: { sign: '↓', color: 'error' },
  stable: { sign: '↔', color: 'textSecondary' },
} as const;

/** The last 30 days against those before them, and the rhythm of each week. */
export function TimingTrend({ progress }: { progress: TimingProgress }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { avgSplitChange, consistencyChange, trend, weeklyData } = progress;
  const { sign, color } = trends[trend];
  const rhythmChange = rounded(consistencyChange);
  return (
    <TimingBlock
      title={t('shootingTiming.progress30Days')}
      badge={
        <Text
          style={[styles.trend, { color: colors[color], backgroundColor: `${colors[color]}20` }]}
        >
          {`${sign} ${t(`shootingTiming.trend.${trend}`)}`}
        </Text>
      }
    >
      <Figures
        figures={[
          {
            // Faster has no sign: its colour tells it.
            value: `${avgSplitChange > 0 ? '+' : ''}${formatTimingMs(Math.abs(avgSplitChange))}`,
            label: t('shootingTiming.splitChange'),
            color: changeColor(avgSplitChange, colors.warning, colors.success),
          },
          {
            value: `${rhythmChange > 0 ? '+' : ''}${rhythmChange}`,
            label: t('shootingTiming.rhythmChange'),
            color: changeColor(rhythmChange, colors.success, colors.error),
          },
        ]}
      />
      <ChartFrame
        label={t('shootingTiming.rhythmScore')}
        height={60}
        count={weeklyData.length}
        hasColumns
        bottom={0}
        top={100}
        pointTexts={weeklyData.map(({ week }) => week)}
        valuesAt={(index) => {
          const { week, sessions, rhythmScore } = weeklyData[index]!;
          const score = sessions > 0 ? formatNumber(rounded(rhythmScore)) : '–';
          return {
            title: week,
            rows: [
              { label: t('shootingTiming.rhythmScore'), text: score },
              { text: t('athletes.shootingCount', { count: sessions }) },
            ],
          };
        }}
      >
        {(plot) => (
          <ChartBars
            plot={plot}
            series={[
              {
                values: weeklyData.map(({ rhythmScore }) => Math.min(100, rhythmScore)),
                color: (_, index) =>
                  weeklyData[index]!.sessions > 0 ? colors.textAccent : colors.surfaceLight,
              },
            ]}
          />
        )}
      </ChartFrame>
    </TimingBlock>
  );
}

function changeColor(change: number, more: string, less: string): string | undefined {
  if (change === 0) return undefined;
  return change > 0 ? more : less;
}

const styles = StyleSheet.create({
  trend: {
    ...typography.small,
    overflow: 'hidden',
    paddingHorizontal: spacing.sm,
    paddingVertical: 3,
    borderRadius: borderRadius.full,
    fontWeight: typography.weights.semibold,
  },
});
