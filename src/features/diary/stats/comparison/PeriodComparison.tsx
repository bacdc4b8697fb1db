/*
 * Puts the comparison card together: legend, chart, the two cards of a picked point, and the
 * totals. The statistics of both periods are turned into chart data here, and the parts below
 * receive that data along with `choices`, which holds the mode, the selection and the picked
 * point. A tap in the legend or the chart changes `choices`, and everything is drawn again from
 * it. A picked index counts along the current period, so the previous one may have no point there,
 * which PointCard allows for.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { CyclePhaseOverlay } from '@/features/health/model/cyclePhaseOverlays';
import type { PeriodStats } from '@/features/trainingload/model/periodStats';
import {
  buildStatsChartSeries,
  type StatsChartMode,
} from '@/features/trainingload/model/statsChartSeries';
import type { StatsDateRange } from '@/features/trainingload/model/statsPeriod';
import { StatsCard } from '@/ui/components/StatsCard';
import { StatsChip, StatsChips } from '@/ui/components/StatsChip';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { ComparisonLegend } from './ComparisonLegend';
import { ComparisonPicture } from './ComparisonPicture';
import { PeriodTotals } from './PeriodTotals';
import { PointCard } from './PointCard';
import { drawnSeries } from './statsSeries';
import type { ComparisonChoices } from './useComparisonChoices';

interface Props {
  currentStats: PeriodStats;
  previousStats: PeriodStats;
  range: StatsDateRange;
  choices: ComparisonChoices;
  /** The phases of the cycle; none where the reader may not see them. */
  phases: readonly CyclePhaseOverlay[];
}

/** The period against the one before it, day by day. */
export function PeriodComparison({ currentStats, previousStats, range, choices, phases }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  // Consent is among the inputs of the memo below, so a change builds both charts anew and the
  // health series come and go with it.
  const hasHealthConsent = useStore((state) => state.hasHealthConsent());
  const { mode, series, showZones, zoneMetric, pointIndex } = choices;
  // Both modes are built together because the totals at the end need the cumulative chart even
  // while the daily one is shown. Switching the mode then only picks the other result.
  const [totals, daily] = useMemo(() => {
    const build = (chartMode: StatsChartMode) =>
      buildStatsChartSeries({
        currentStats,
        previousStats,
        range,
        chartMode,
        isTablet,
        hasHealthConsent,
      });
    return [build('cumulative'), build('daily')];
  }, [currentStats, previousStats, range, isTablet, hasHealthConsent]);
  // The cumulative chart must hold at least one current point in either mode, since its last one
  // is read below without a check.
  const chart = mode === 'daily' ? daily : totals;
  // The selection may name series that this chart has no data for. The picture and the totals get
  // only what can be drawn, while the legend works on the full selection.
  const drawn = drawnSeries(series, chart);
  // An empty list takes the zones out of the picture and both cards, while the chosen zones stay
  // in `choices` for when they are turned on again.
  const zones = showZones && chart.hasZoneData ? choices.zones : [];
  const title = t('diary.stats.periodComparison');
  return (
    <StatsCard
      title={title}
      subtitle={chart.current.length === 1 ? t('diary.stats.singlePointHint') : undefined}
      icon={<ChartIcon size={20} color={colors.textAccent} />}
      trailing={
        <StatsChips>
          {(['cumulative', 'daily'] as const).map((key) => (
            <StatsChip
              key={key}
              text={t(`diary.stats.${key}`)}
              isOn={key === mode}
              onPress={() => choices.setMode(key)}
            />
          ))}
        </StatsChips>
      }
    >
      <ComparisonLegend chart={chart} choices={choices} hasPhases={phases.length > 0} />
      <ComparisonPicture
        label={title}
        chart={chart}
        series={drawn}
        zones={zones}
        zoneMetric={zoneMetric}
        phases={choices.showPhases ? phases : []}
        picked={pointIndex}
        onPick={choices.pickPoint}
      />
      {/* Below, so that the chart stays under the finger. */}
      {pointIndex !== null && (
        <View style={styles.points}>
          {(['current', 'previous'] as const).map((period) => (
            <PointCard
              key={period}
              title={t(`diary.stats.${period}Period`)}
              point={chart[period][pointIndex]}
              isPrevious={period === 'previous'}
              zones={zones}
              zoneMetric={zoneMetric}
              onPress={() => choices.pickPoint(null)}
            />
          ))}
        </View>
      )}
      <PeriodTotals series={drawn} last={totals.current.at(-1)!} />
    </StatsCard>
  );
}

const styles = StyleSheet.create({
  points: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
