import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { MissingCheckInsRow } from '@/features/diary/feed/MissingCheckInsRow';
import { ActivityTypeBadge, ActivityTypeIcon } from '@/features/diary/icons/ActivityTypeIcon';
import { ActivityEditor } from '@/features/diary/inputs/ActivityEditor';
import { EntryTypeCards } from '@/features/diary/inputs/EntryTypeCards';
import { PlanCheckInPicker } from '@/features/diary/inputs/PlanCheckInPicker';
import { QuickActivityPicker } from '@/features/diary/inputs/QuickActivityPicker';
import { QuickIntensity } from '@/features/diary/inputs/QuickIntensity';
import { WeatherChips } from '@/features/diary/inputs/WeatherChips';
import { IntensityModeChoice } from '@/features/diary/inputs/zones/IntensityModeChoice';
import { ZoneChips } from '@/features/diary/inputs/zones/ZoneChips';
import {
  ALL_ACTIVITY_TYPES,
  type DiaryActivity,
  type ZoneSplit,
} from '@/features/diary/model/diaryActivity';
import type { DiaryWeather, EntryType } from '@/features/diary/model/diaryEntry';
import type { PlanCheckIn } from '@/features/diary/model/wizardResult';
import { QuickEntryCard } from '@/features/diary/wizard/QuickEntryCard';
import type { TabRoutes } from '@/shared/routes';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { SampleButton } from './SampleButton';

const run: DiaryActivity = {
  id: 'run',
  diary_entry_id: '',
  activity_type: 'running',
  distance_km: 7.3,
  duration_minutes: 60,
  health_source_id: 'workout',
  synced_at: null,
  is_dirty: true,
};
const planned = [
  { id: 'a', title: null, session_type: 'endurance_lsd' },
  { id: 'b', title: 'Komplexeinheit mit Laufschießen', session_type: 'shooting_combined' },
] as const;

/** What an entry of the diary is written with. */
export function DiarySamples() {
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const athlete = useStore((state) => state.athletes[0]);
  const openQuickLog = () => {
    const params = { athleteId: athlete!.id };
    navigation.navigate('Athletes', { screen: 'DiaryQuickEntry', params, initial: false });
  };
  const [edited, setEdited] = useState(run);
  const [activities, setActivities] = useState<DiaryActivity[]>([
    { ...run, notes: 'Sehr weicher Schnee' },
  ]);
  const [entryType, setEntryType] = useState<EntryType>('training');
  const [weather, setWeather] = useState<DiaryWeather | null>('snow');
  const [intensity, setIntensity] = useState<number | null>(6);
  const [hasZones, setHasZones] = useState(true);
  const [splits, setSplits] = useState<ZoneSplit[]>([
    { zone: 2, duration_minutes: 30, distance_km: 5, sort_order: 0 },
  ]);
  const [statuses, setStatuses] = useState<Record<string, PlanCheckIn['status'] | undefined>>({
    b: 'partial',
  });
  return (
    <View style={styles.samples}>
      <View style={styles.row}>
        {ALL_ACTIVITY_TYPES.map((type) => (
          <View key={type} style={styles.icons}>
            <ActivityTypeIcon type={type} size={14} />
            <ActivityTypeBadge type={type} />
          </View>
        ))}
      </View>
      <MissingCheckInsRow entries={[]} onPick={() => {}} />
      <EntryTypeCards showAllTypes value={entryType} onChange={setEntryType} />
      <WeatherChips value={weather} onChange={setWeather} />
      <PlanCheckInPicker
        sessions={planned}
        statuses={statuses}
        onChange={(id, status) => setStatuses({ ...statuses, [id]: status })}
      />
      <QuickIntensity value={intensity} onChange={setIntensity} />
      <IntensityModeChoice hasZones={hasZones} onChange={setHasZones} />
      {hasZones && (
        <ZoneChips
          showDistance
          showDuration
          splits={splits}
          totalDistance={10}
          totalDuration={60}
          onChange={setSplits}
        />
      )}
      <QuickEntryCard
        openForm={(params) =>
          navigation.navigate('Athletes', { screen: 'DiaryEntryForm', params, initial: false })
        }
      />
      <Text style={styles.heading}>Quick log</Text>
      {athlete && (
        <SampleButton label={`For ${athlete.firstname}, as a screen`} onPress={openQuickLog} />
      )}
      <QuickActivityPicker
        activities={activities}
        recentTypes={['roller_skiing', 'strength']}
        onAdd={(activity) => setActivities([...activities, activity])}
        onUpdate={(id, changed) =>
          setActivities(activities.map((other) => (other.id === id ? changed : other)))
        }
        onRemove={(id) => setActivities(activities.filter((other) => other.id !== id))}
      />
      <Text style={styles.heading}>Full form</Text>
      <ActivityEditor
        activity={edited}
        index={0}
        onChange={setEdited}
        onRemove={() => setEdited(run)}
        athleteId="nobody"
        entryDate="2026-01-10"
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
    row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    icons: { alignItems: 'center', gap: spacing.xs },
    heading: { ...typography.h3, color: colors.text },
  }),
);
