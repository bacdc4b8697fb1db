import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { useVisibleHealth } from '@/features/health/visible/useVisibleHealth';
import type { ScreenRoutes } from '@/shared/routes';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import { DiaryCalendarView } from './DiaryCalendarView';
import { DiaryHeatmap } from './DiaryHeatmap';
import { DiaryTrendsChart } from './DiaryTrendsChart';
import { DiaryWeeks } from './DiaryWeeks';

/** An athlete's diary by the calendar: its days, its weeks, and how regularly it is written. */
export function DiaryOverview({ athleteId }: { athleteId: string }) {
  'use memo';
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { isTablet } = useResponsive();
  const { canEdit } = useAthletePermissions(athleteId);
  const entries = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const allActivities = useSeenState((state) => state.diaryActivities);
  const activities = useMemo(
    () => entries.flatMap(({ id }) => rowsBy(allActivities, 'diary_entry_id', id)),
    [entries, allActivities],
  );
  const { nights } = useVisibleHealth(athleteId);
  const weekStartDay = useStore((state) => state.user?.week_start_day ?? undefined);
  const write = (date: string) => navigation.navigate('DiaryEntryForm', { athleteId, date });
  return (
    <RefreshableScrollView showsVerticalScrollIndicator={false}>
      <View style={styles.column}>
        <DiaryCalendarView
          entries={entries}
          onSelectEntry={({ id }) =>
            navigation.navigate('DiaryEntryDetail', { athleteId, entryId: id })
          }
          onCreateEntry={canEdit ? write : undefined}
        />
        <DiaryWeeks {...{ entries, activities, nights, weekStartDay }} />
        <DiaryTrendsChart entries={entries} />
        <DiaryHeatmap entries={entries} weekStartDay={weekStartDay} isTablet={isTablet} />
      </View>
    </RefreshableScrollView>
  );
}

const styles = StyleSheet.create({ column: { gap: spacing.lg } });
