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
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { haptics } from '@/ui/haptics';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { spacing } from '@/ui/theme/tokens';
import { DEFAULT_STATS_FILTER, type StatsFilter } from '../model/stats/athleteStats';
import type { ShotPosition } from '../model/stats/tallyShootings';
import { AllTimeSections } from './cards/AllTimeSections';
import { NothingUnderFilter } from './NothingUnderFilter';
import { StatsFilters } from './StatsFilters';
import { StatsPdfButton } from './StatsPdfButton';
import { StatsResults } from './StatsResults';
import { useAthleteStats } from './useAthleteStats';

/** Where an athlete's misses come from. */
export function AthleteStatsScreen() {
  'use memo';
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'AthleteStats'>>().params;
  const athlete = useSeenState((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const hasOthers = useSeenState(
    ({ athletes }) => athletes.filter(({ is_guest }) => !is_guest).length > 1,
  );
  const [filter, setFilter] = useState(DEFAULT_STATS_FILTER);
  const [position, setPosition] = useState<ShotPosition | null>(null);
  // A pressed chip shows at once, its figures when they are ready.
  const stats = useAthleteStats(athleteId, useDeferredValue(filter));
  const change = (changes: Partial<StatsFilter>) => {
    haptics.light();
    setFilter((before) => ({ ...before, ...changes }));
  };
  if (!athlete) return <AthleteNotFound />;
  const { current } = stats;
  return (
    <ScreenFrame
      scrolls
      athleteId={athleteId}
      title={t('stats.shootingStats')}
      subtitle={athleteName(athlete)}
      onBack={navigation.goBack}
      actions={
        <>
          {hasOthers && (
            <HeaderButton
              Icon={AthletesIcon}
              label={t('stats.compareAthletes')}
              onPress={() => navigation.navigate('AthleteComparison', { athleteId1: athleteId })}
            />
          )}
          <StatsPdfButton athlete={athlete} stats={stats} />
        </>
      }
    >
      <View style={styles.column}>
        <StatsFilters filter={filter} onChange={change} />
        {current && (stats.filter.stance === 'both' || current.totalShots > 0) ? (
          <StatsResults
            stats={stats}
            figures={current}
            position={position}
            onPositionChange={setPosition}
          />
        ) : (
          <NothingUnderFilter {...{ athleteId, stats }} onChange={change} />
        )}
        <AllTimeSections athleteId={athleteId} />
      </View>
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({ column: { gap: spacing.md } });
