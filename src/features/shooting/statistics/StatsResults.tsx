import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { CollapsibleSection } from '@/ui/components/CollapsibleSection';
import { Figures } from '@/ui/components/Figures';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ShotHeatmap } from '../components/ShotHeatmap';
import { shootingTypeColor } from '../components/TypeChips';
import {
  type AthleteStats,
  missesPerSession,
  type PeriodFigures,
} from '../model/stats/athleteStats';
import { drawnTrend } from '../model/stats/drawnTrend';
import { relativeChange } from '../model/stats/relativeChange';
import { activeSessionTypes } from '../model/stats/sessionTypes';
import type { ShotPosition } from '../model/stats/tallyShootings';
import { AccuracyTrend } from './AccuracyTrend';
import { HeroFigures } from './HeroFigures';
import { InsightCard } from './InsightCard';
import { ShotPositions } from './ShotPositions';
import { TimingSection } from './timing/TimingSection';
import { usePerformanceInsights } from './useAthleteStats';

interface Props {
  stats: AthleteStats;
  figures: PeriodFigures;
  /** Of the shots in the heatmap; null for all. */
  position: ShotPosition | null;
  onPositionChange: (position: ShotPosition | null) => void;
}

/** What follows from the shootings under the filter. */
export function StatsResults({ stats, figures, position, onPositionChange }: Props) {
  'use memo';
  const { t } = useTranslation();
  const colors = useColors();
  const { stance, types } = stats.filter;
  return (
    <>
      <Summary figures={figures} previous={stats.previous} />
      <Trend stats={stats} />
      <Insights stats={stats} />
      <CollapsibleSection
        sectionId="shootingStats.shotAnalysis"
        title={t('stats.shotAnalysis')}
        defaultCollapsed
      >
        <ShotPositions
          positions={figures.shotPositionStats}
          selected={position}
          onSelect={onPositionChange}
        />
      </CollapsibleSection>
      <TimingSection sessions={stats.sessions} shots={stats.shots} />
      <CollapsibleSection
        sectionId="shootingStats.accuracyByStance"
        title={t('stats.accuracyByStance')}
      >
        <Figures
          figures={(['prone', 'standing'] as const)
            .filter((each) => stance === 'both' || stance === each)
            .map((each) => ({
              label: t(`shooting.${each}`),
              value: percentOrNone(figures[`${each}Accuracy`]),
            }))}
        />
      </CollapsibleSection>
      <CollapsibleSection
        sectionId="shootingStats.accuracyByType"
        title={t('stats.accuracyByType')}
        defaultCollapsed
      >
        <Figures
          figures={activeSessionTypes(types).map((type) => ({
            label: t(`shooting.types.${type}`),
            value: percentOrNone(figures[`${type}Accuracy`]),
            mark: shootingTypeColor(type, colors),
          }))}
        />
      </CollapsibleSection>
      {stats.shots.length > 0 && <Heatmap shots={stats.shots} position={position} />}
    </>
  );
}

function Summary({ figures, previous }: Pick<Props, 'figures'> & Pick<AthleteStats, 'previous'>) {
  const misses = missesPerSession(figures);
  return (
    <HeroFigures
      accuracy={rounded(figures.overallAccuracy)}
      misses={formatNumber(rounded(misses, 10), 1)}
      sessions={figures.totalSessions}
      shots={figures.totalShots}
      changes={{
        accuracy: relativeChange(figures.overallAccuracy, previous?.overallAccuracy ?? 0),
        misses: relativeChange(misses, missesPerSession(previous)),
      }}
    />
  );
}

function Trend({ stats }: Pick<Props, 'stats'>) {
  const { isTablet } = useResponsive();
  const drawn = drawnTrend(stats.trend, stats.previousTrend, isTablet ? 20 : 14);
  return <AccuracyTrend {...drawn} scope={stats.filter} />;
}

const percentOrNone = (accuracy: number) => (accuracy > 0 ? formatPercent(rounded(accuracy)) : '-');

function Insights({ stats }: { stats: AthleteStats }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const insights = usePerformanceInsights(stats);
  if (insights.length === 0) return null;
  const isGrave = insights.some(({ severity }) => severity === 'high');
  return (
    <CollapsibleSection
      sectionId="shootingStats.insights"
      title={t('stats.performanceInsights')}
      badge={<Text style={[styles.badge, isGrave && styles.grave]}>{insights.length}</Text>}
    >
      <View style={styles.column}>
        {insights.map((insight) => (
          <InsightCard key={insight.id} insight={insight} />
        ))}
      </View>
    </CollapsibleSection>
  );
}

function Heatmap({ shots, position }: Pick<AthleteStats, 'shots'> & Pick<Props, 'position'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const shown = useMemo(
    () => (position ? shots.filter(({ shot_number }) => shot_number === position) : shots),
    [shots, position],
  );
  return (
    <CollapsibleSection sectionId="shootingStats.heatmap" title={t('stats.heatmap')}>
      <View style={styles.column}>
        <ShotHeatmap shots={shown} size={isTablet ? 240 : 180} />
        <Text style={styles.count}>{t('shooting.shotCount', { count: shown.length })}</Text>
      </View>
    </CollapsibleSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    count: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    badge: {
      overflow: 'hidden',
      minWidth: 24,
      paddingHorizontal: 8,
      paddingVertical: 3,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      ...typography.small,
      fontWeight: typography.weights.bold,
      color: colors.textSecondary,
      backgroundColor: colors.surfaceLight,
    },
    grave: { color: colors.textError, backgroundColor: `${colors.error}20` },
  }),
);
