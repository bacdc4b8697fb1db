import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { logger } from '@/app/shared/logger';
import type { AthletesRoutes } from '@/app/shared/routes';
import { useStore } from '@/data/store/useStore';
import { EquipmentListView } from '@/features/equipment/components/EquipmentListView';
import { TeamsListView } from '@/features/teams/components/TeamsListView';
import { syncService } from '@/server/sync/syncService';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { OfflineBadge } from '@/ui/components/OfflineBadge';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SkeletonList } from '@/ui/components/Skeletons';
import { useRefreshFailedNotice } from '@/ui/hooks/useRefreshFailedNotice';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { type RosterFilter, RosterView } from '../components/RosterView';

const segments = {
  athletes: { title: 'athletes.title', label: 'athletes.allAthletes' },
  teams: { title: 'teams.title', label: 'teams.teams' },
  equipment: { title: 'equipment.title', label: 'equipment.title' },
} as const;

type Segment = keyof typeof segments;

/** The squad, its teams and its equipment. */
export function AthletesScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const [segment, setSegment] = useState<Segment>('athletes');
  const [filter, setFilter] = useState<RosterFilter>({ search: '', isArchiveOpen: false });
  const isOnline = useStore((state) => state.isOnline);
  const { isTablet } = useResponsive();
  const notice = useRefreshFailedNotice();
  const { refresh, refreshing } = useRefresh(segment, notice.show);
  const isFirstSync = useStore(
    (state) => state.isAuthenticated && !state.isInitialSyncComplete && state.athletes.length === 0,
  );
  if (isFirstSync) {
    return (
      <ScreenFrame title={t('athletes.title')}>
        <SkeletonList count={5} itemHeight={72} />
      </ScreenFrame>
    );
  }
  return (
    <ScreenFrame
      title={t(segments[segment].title)}
      actions={
        <>
          {/* On a phone the banner over all screens, which says the same, would cover it. */}
          {!isOnline && isTablet && <OfflineBadge />}
          {segment === 'athletes' && (
            <Pressable
              role="button"
              aria-label={t('athletes.addAthlete')}
              onPress={() => navigation.navigate('AthleteForm', {})}
              style={styles.add}
            >
              <PlusIcon size={28} color={colors.textAccent} />
            </Pressable>
          )}
        </>
      }
    >
      <Segments selected={segment} onSelect={setSegment} />
      <RefreshFailedNotice {...notice} />
      {segment === 'athletes' && (
        <RosterView
          filter={filter}
          onFilter={setFilter}
          onRefresh={refresh}
          refreshing={refreshing}
        />
      )}
      {segment === 'teams' && <TeamsListView onRefresh={refresh} refreshing={refreshing} />}
      {segment === 'equipment' && <EquipmentListView onRefresh={refresh} refreshing={refreshing} />}
    </ScreenFrame>
  );
}

function useRefresh(segment: Segment, showFailure: () => void) {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    try {
      if (segment === 'athletes') await syncService.fetchAthletes({ reportFailure: true });
      else if (!(await syncService.sync()).success) showFailure();
    } catch (error) {
      logger.error('[AthletesScreen] Refresh error:', error);
      showFailure();
    } finally {
      setRefreshing(false);
    }
  };
  return { refresh, refreshing };
}

function Segments(props: { selected: Segment; onSelect: (segment: Segment) => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <ContentColumn>
      <View role="tablist" style={styles.segments}>
        {(Object.keys(segments) as Segment[]).map((segment) => {
          const isSelected = segment === props.selected;
          return (
            <Pressable
              key={segment}
              role="tab"
              aria-selected={isSelected}
              onPress={() => props.onSelect(segment)}
              style={[styles.segment, isSelected && styles.selected]}
            >
              <Text
                numberOfLines={1}
                style={[styles.segmentText, isSelected && styles.selectedText]}
              >
                {t(segments[segment].label)}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </ContentColumn>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Its sign stands in line with the list below.
    add: { marginRight: -10, padding: 10 },
    segments: {
      flexDirection: 'row',
      padding: 4,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    segment: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 44,
      borderRadius: borderRadius.sm,
    },
    selected: { backgroundColor: colors.primary },
    segmentText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
    selectedText: { color: colors.textDark },
  }),
);
