import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ALL_ACTIVITY_TYPES, type DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { DiaryCalendarView } from '@/features/diary/widgets/DiaryCalendarView';
import { DiaryHeatmap } from '@/features/diary/widgets/DiaryHeatmap';
import { DiaryStatsSettingsModal } from '@/features/diary/widgets/DiaryStatsSettingsModal';
import { DiaryTrendsChart } from '@/features/diary/widgets/DiaryTrendsChart';
import { DiaryWeeklyComparisonView } from '@/features/diary/widgets/DiaryWeeklyComparisonView';
import { DiaryWeekStrip } from '@/features/diary/widgets/DiaryWeekStrip';
import { IntensityDistributionChart } from '@/features/diary/widgets/IntensityDistributionChart';
import { DEFAULT_SECTIONS, type StatsSection } from '@/features/diary/widgets/statsSections';
import { TodaysSessionsWidget } from '@/features/plans/logging/TodaysSessionsWidget';
import { addDays, toDateString } from '@/shared/days';
import { useToast } from '@/ui/components/ToastProvider';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import { ChartSample } from './ChartSample';

/** The diary's overviews, on a season that is the same each day. */
export function WidgetSamples() {
  const { showToast } = useToast();
  const { isTablet } = useResponsive();
  const { entries, activities } = useMemo(sampleSeason, []);
  const [selectedDate, setSelectedDate] = useState(() => toDateString(new Date()));
  const [sections, setSections] = useState<readonly StatsSection[]>(DEFAULT_SECTIONS);
  const [areSettingsOpen, setAreSettingsOpen] = useState(false);
  const tell = (date: string) => showToast('info', date);
  const openEntry = ({ title }: DiaryEntry) => showToast('info', title ?? '');
  return (
    <View style={styles.samples}>
      {/* Of the signed-in user's athletes, all together. */}
      <TodaysSessionsWidget />
      <DiaryWeekStrip
        entries={entries}
        selectedDate={selectedDate}
        onDateSelect={setSelectedDate}
        onAddEntry={tell}
        onEntryPress={openEntry}
        isTablet={isTablet}
      />
      <DiaryWeeklyComparisonView
        entries={entries}
        activities={activities}
        sections={sections}
        onSettingsPress={() => setAreSettingsOpen(true)}
      />
      <DiaryTrendsChart entries={entries} />
      <ChartSample />
      <DiaryHeatmap entries={entries} onDayPress={tell} isTablet={isTablet} />
      <IntensityDistributionChart activities={activities} />
      <DiaryCalendarView
        entries={entries}
        onSelectDate={() => {}}
        onSelectEntry={openEntry}
        onCreateEntry={tell}
      />
      <DiaryStatsSettingsModal
        visible={areSettingsOpen}
        onClose={() => setAreSettingsOpen(false)}
        sections={sections}
        onSectionsChange={setSections}
      />
    </View>
  );
}

const types = ['training', 'training', 'race', 'rest_day', 'training', 'note'] as const;

function sampleSeason(): { entries: DiaryEntry[]; activities: DiaryActivity[] } {
  const synced = { synced_at: null, is_dirty: false };
  const entries: DiaryEntry[] = [];
  const activities: DiaryActivity[] = [];
  for (let day = 0; day < 90; day += 1) {
    const entry_date = toDateString(addDays(new Date(), -day));
    for (let place = 0; place < [1, 2, 0, 1, 4, 0, 1][day % 7]!; place += 1) {
      const id = `${day} ${place}`;
      const entry_type = types[(day + place) % types.length]!;
      entries.push({
        ...synced,
        id,
        entry_date,
        entry_type,
        athlete_id: 'ida',
        user_id: 'jana',
        visibility: 'coach',
        title: entry_type === 'race' ? 'City Cup' : null,
        mood: (day % 4) + 2,
        energy_level: day % 5 === 4 ? null : 5 - (day % 3),
        sleep_hours: 7.5 + (day % 3) / 2,
        stress_level: (day % 3) + 1,
      });
      if (entry_type !== 'training' && entry_type !== 'race') continue;
      activities.push({
        ...synced,
        id,
        diary_entry_id: id,
        activity_type: ALL_ACTIVITY_TYPES[(day + place) % 5]!,
        duration_minutes: 40 + (day % 5) * 15,
        distance_km: 6 + (day % 6),
        intensity: entry_type === 'race' ? 9 : 3 + (day % 4),
      });
    }
  }
  return { entries, activities };
}

const styles = StyleSheet.create({ samples: { gap: spacing.lg } });
