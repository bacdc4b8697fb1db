import IconPlayerPlay from '@tabler/icons-react-native/IconPlayerPlay';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { ActionButton } from '@/ui/components/ActionButton';
import { EmptyState } from '@/ui/components/EmptyState';
import { useToast } from '@/ui/components/ToastProvider';
import { haptics } from '@/ui/haptics';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing } from '@/ui/theme/tokens';
import { ActivityEditor } from '../inputs/ActivityEditor';
import { SmallButton } from '../inputs/SmallButton';
import type { DiaryActivity } from '../model/diaryActivity';
import { newActivity } from '../model/entryFields';
import { hasCalories, hasHeartRate, measuredBefore } from '../model/measuredBefore';
import { EntrySection, type InForm } from './EntrySection';
import { WorkoutsToImport } from './WorkoutsToImport';

interface Props extends InForm {
  /** Missing while the entry is new. */
  entryId: string | undefined;
}

export function ActivitiesSection({ form, sections, athleteId, entryId }: Props) {
  const { t } = useTranslation();
  const { showToast } = useToast();
  const styles = useStyles();
  const { activities, entry_date } = form.fields;
  const [showsMore, setShowsMore] = useState(false);
  const measured = useMeasuredBefore(athleteId);
  const showHeartRate = measured.heartRate || activities.some(hasHeartRate);
  const showCalories = measured.calories || activities.some(hasCalories);

  const set = (changed: DiaryActivity[]) => form.change({ activities: changed });
  const replace = useSteadyHandler((changed: DiaryActivity) =>
    set(activities.map((activity) => (activity.id === changed.id ? changed : activity))),
  );
  const remove = useSteadyHandler((id: string) =>
    set(activities.filter((activity) => activity.id !== id)),
  );
  const add = () => {
    haptics.light();
    set([...activities, newActivity(activities.length)]);
  };
  return (
    <EntrySection
      sections={sections}
      name="activities"
      title={t('diary.activities')}
      Icon={IconPlayerPlay}
      count={activities.length}
    >
      <WorkoutsToImport
        athleteId={athleteId}
        entryId={entryId}
        day={entry_date}
        activities={activities}
        onAdd={(activity) => {
          set([...activities, activity]);
          showToast('success', t('diary.workoutImported'));
        }}
      />
      {activities.length === 0 && (
        <EmptyState title={t('diary.noActivities')} description={t('diary.addActivityHint')} />
      )}
      {activities.map((activity, index) => (
        <View key={activity.id} style={styles.activity}>
          <ActivityEditor
            activity={activity}
            index={index}
            onChange={replace}
            onRemove={remove}
            athleteId={athleteId}
            entryDate={entry_date}
            showHeartRateFields={showsMore || showHeartRate}
            showCaloriesField={showsMore || showCalories}
          />
        </View>
      ))}
      {activities.length > 0 && !showsMore && !(showHeartRate && showCalories) && (
        <SmallButton
          label={t('diary.showMoreFields')}
          onPress={() => setShowsMore(true)}
          testID="form-show-more-fields"
        />
      )}
      {activities.length > 0 && showsMore && (
        <SmallButton
          label={t('diary.showFewerFields')}
          onPress={() => setShowsMore(false)}
          testID="form-show-fewer-fields"
        />
      )}
      <ActionButton look="choice" label={`+ ${t('diary.addActivity')}`} onPress={add} />
    </EntrySection>
  );
}

function useMeasuredBefore(athleteId: string) {
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  return useMemo(
    () => measuredBefore(entries, useStore.getState().getActivitiesForEntry),
    [entries],
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Its card brings the same edge as the section's.
    activity: {
      marginHorizontal: -spacing.md,
      borderTopWidth: 1,
      borderColor: colors.surfaceLight,
    },
  }),
);
