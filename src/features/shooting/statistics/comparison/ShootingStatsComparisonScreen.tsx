import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useDeferredValue, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useDocumentExport } from '@/features/events/useDocumentExport';
import { exportShootingStatsPdf } from '@/server/documents/exportShootingStatsPdf';
import { formatNumber } from '@/shared/formatNumber';
import type { AthletesRoutes } from '@/shared/routes';
import { FilterChips } from '@/ui/components/FilterChips';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { StatsCard } from '@/ui/components/StatsCard';
import { haptics } from '@/ui/haptics';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { DownloadIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import type { TrendPoint } from '../../model/stats/athleteStats';
import {
  DEFAULT_STATS_PERIOD,
  type StatsPeriod,
  TIME_PERIODS,
} from '../../model/stats/statsPeriod';
import type { ShotPosition } from '../../model/stats/tallyShootings';
import { AccuracyTrend } from '../AccuracyTrend';
import { periodTexts } from '../filterTexts';
import { HeroFigures } from '../HeroFigures';
import { ShotPositions } from '../ShotPositions';
import { useAthleteShootings } from '../useAthleteShootings';
import { AccuracyBreakdown } from './AccuracyBreakdown';
import { changeAgainst } from './changeAgainst';
import { PickedSessions } from './PickedSessions';
import { alignedIndex, thinnedTo } from './trendSeries';
import { useComparedPeriods } from './useComparedPeriods';

/** The picked sessions side by side, and the athlete's shooting of a period against the one before. */
export function ShootingStatsComparisonScreen() {
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'ShootingStatsComparison'>>().params;
  const athlete = useSeenState((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  return athlete ? <Comparison athlete={athlete} /> : <AthleteNotFound />;
}

function Comparison({ athlete }: { athlete: Athlete }) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { params } = useRoute<RouteProp<AthletesRoutes, 'ShootingStatsComparison'>>();
  const [period, setPeriod] = useState<StatsPeriod>(DEFAULT_STATS_PERIOD);
  const [position, setPosition] = useState<ShotPosition | null>(null);
  const [pickedIds, setPickedIds] = useState<readonly string[]>(params.sessionIds);
  const sessions = useAthleteShootings(athlete.id);
  // A pressed chip shows at once, its figures when they are ready.
  const shownPeriod = useDeferredValue(period);
  const { current, previous } = useComparedPeriods(sessions, shownPeriod);
  const { isBusy, run } = useDocumentExport();
  const exportPdf = () => {
    haptics.medium();
    const { proneAccuracy, standingAccuracy, trainingAccuracy, zeroingAccuracy, raceAccuracy } =
      current;
    void run(() =>
      exportShootingStatsPdf({
        athleteId: athlete.id,
        athleteName: athleteName(athlete),
        period: shownPeriod,
        stats: {
          overallAccuracy: current.avgAccuracy,
          totalSessions: current.totalSessions,
          totalShots: current.totalShots,
          totalHits: current.totalHits,
          proneAccuracy: proneAccuracy ?? undefined,
          standingAccuracy: standingAccuracy ?? undefined,
          trainingAccuracy: trainingAccuracy ?? undefined,
          zeroingAccuracy: zeroingAccuracy ?? undefined,
          raceAccuracy: raceAccuracy ?? undefined,
          shotPositionStats: current.shotPositionStats,
        },
        sessionIds: [...pickedIds],
      }),
    );
  };
  return (
    <ScreenFrame
      scrolls
      athleteId={athlete.id}
      title={t('stats.shootingStats')}
      subtitle={athleteName(athlete)}
      onBack={navigation.goBack}
      actions={
        <HeaderButton
          Icon={DownloadIcon}
          label={t('common.exportPdf')}
          isBusy={isBusy}
          onPress={exportPdf}
        />
      }
    >
      <View style={styles.column}>
        <PickedSessions
          athleteId={athlete.id}
          sessions={sessions}
          pickedIds={pickedIds}
          position={position}
          onChange={setPickedIds}
        />
        <FilterChips
          allowDeselect={false}
          options={TIME_PERIODS.map((key) => ({ key, label: t(periodTexts[key]) }))}
          selectedKey={period}
          onSelect={(key) => {
            haptics.light();
            if (key) setPeriod(key);
          }}
        />
        <HeroFigures
          hasShortLabels
          accuracy={current.avgAccuracy}
          misses={formatNumber(current.avgMissesPerSession)}
          sessions={current.totalSessions}
          shots={current.totalShots}
          changes={{
            accuracy: changeAgainst(current.avgAccuracy, previous.avgAccuracy),
            misses: changeAgainst(current.avgMissesPerSession, previous.avgMissesPerSession),
          }}
        />
        <TrendOfPeriods
          current={current.trendData}
          previous={previous.trendData}
          period={shownPeriod}
        />
        <StatsCard title={t('stats.shotAnalysis')}>
          <ShotPositions
            positions={current.shotPositionStats}
            selected={position}
            onSelect={setPosition}
          />
        </StatsCard>
        <AccuracyBreakdown figures={current} />
      </View>
    </ScreenFrame>
  );
}

interface TrendProps {
  current: readonly TrendPoint[];
  previous: readonly TrendPoint[];
  period: StatsPeriod;
}

function TrendOfPeriods({ current, previous, period }: TrendProps) {
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  if (current.length === 0) {
    return <StatsCard title={t('stats.accuracyTrend')} subtitle={t('stats.noSessionsYet')} />;
  }
  const room = isTablet ? 16 : 10;
  const [drawn, drawnBefore] = [thinnedTo(current, room), thinnedTo(previous, room)];
  return (
    <AccuracyTrend
      current={drawn}
      previous={drawnBefore}
      previousIndex={(index) => alignedIndex(index, drawn.length, drawnBefore.length)}
      scope={period}
    />
  );
}

const styles = StyleSheet.create({ column: { gap: spacing.md } });
