import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { ChartBars } from '@/ui/charts/ChartBars';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { TeamTrendWeek } from '../model/teamReports';
import { hasTrendData, trendBarHeight } from './teamAnalytics';

/** The team's accuracy week by week. */
export function TeamTrendCard({ weeks }: { weeks: readonly TeamTrendWeek[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <StatsCard title={t('teamAnalytics.teamTrend')} subtitle={t('teamAnalytics.teamTrendHint')}>
      {hasTrendData(weeks) ? (
        <View>
          <ChartFrame
            label={t('teamAnalytics.teamTrend')}
            height={120}
            count={weeks.length}
            hasColumns
            bottom={0}
            top={100}
            valuesAt={(index) => {
              const { label, accuracy } = weeks[index]!;
              const text = accuracy === null ? '–' : formatPercent(accuracy);
              return { title: label, rows: [{ label: t('stats.accuracy'), text }] };
            }}
          >
            {(plot) => (
              <ChartBars
                plot={plot}
                series={[
                  {
                    values: weeks.map(trendBarHeight),
                    color: (_, index) =>
                      weeks[index]?.accuracy == null ? colors.surfaceLight : colors.textAccent,
                  },
                ]}
              />
            )}
          </ChartFrame>
          <View style={styles.axis}>
            {[weeks[0]?.label, `0–${formatPercent(100)}`, t('teamAnalytics.thisWeek')].map(
              (text, index) => (
                <Text key={index} style={styles.note}>
                  {text}
                </Text>
              ),
            )}
          </View>
        </View>
      ) : (
        <Text style={styles.note}>{t('teamAnalytics.noChartData')}</Text>
      )}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    axis: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.sm },
    note: { ...typography.small, color: colors.textSecondary },
  }),
);
