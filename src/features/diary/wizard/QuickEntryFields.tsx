import { useTranslation } from 'react-i18next';
import { Text, View } from 'react-native';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { haptics } from '@/ui/haptics';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { useToday } from '@/ui/hooks/useToday';
import { ActivityTypeGrid } from '../inputs/ActivityTypeGrid';
import { DistanceInput } from '../inputs/DistanceInput';
import { DurationWheel } from '../inputs/DurationWheel';
import { getActivityFieldsForType } from '../model/activityFields';
import type { EnteredActivity } from '../model/enteredActivity';
import { entered, withType, withWorkout } from '../model/quickCardEntry';
import { PlannedToday } from './PlannedToday';
import { ShootingFields } from './ShootingFields';
import { useOfferedTypes } from './useOfferedTypes';
import type { QuickEntryForm } from './useQuickEntry';
import { WorkoutOffers } from './WorkoutOffers';

/** Not those of the wizard: this scale has four steps, in the middle of their ranges. */
const QUICK_INTENSITY_OPTIONS = [
  { value: 3, name: 'easy', color: '#4CAF50' },
  { value: 5, name: 'moderate', color: '#FFC107' },
  { value: 7, name: 'hard', color: '#FF9800' },
  { value: 9, name: 'max', color: '#F44336' },
] as const;

export function QuickEntryFields({ form }: { form: QuickEntryForm }) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const { athleteId, entry, setEntry } = form;
  const { activityType: type, intensity, durationMinutes, distanceKm } = entry.activity;
  const types = useOfferedTypes(athleteId);
  const today = useToday();
  const enter = (changes: Partial<EnteredActivity>) => setEntry(entered(entry, changes));
  const chooseIntensity = useRevocableChoice(intensity, (picked) => enter({ intensity: picked }));
  return (
    <>
      {athleteId && <PlannedToday athleteId={athleteId} entry={entry} setEntry={setEntry} />}
      {athleteId && !entry.hidesWorkouts && (
        <WorkoutOffers
          hasHistory
          athleteId={athleteId}
          day={today}
          onPick={(workout, startedAt) => setEntry(withWorkout(entry, workout, startedAt))}
          onHide={() => setEntry({ ...entry, hidesWorkouts: true })}
        />
      )}
      <LabelledChips label={t('diary.activityType')}>
        <ActivityTypeGrid
          types={types}
          value={type}
          onSelect={(picked) => setEntry(withType(entry, picked))}
        />
      </LabelledChips>
      {type === 'shooting' && (
        <ShootingFields
          activity={entry.activity}
          enter={enter}
          athleteId={athleteId}
          date={today}
        />
      )}
      {type && (
        <>
          <View style={fieldStyles.field}>
            <Text style={fieldStyles.label}>{t('diary.quickEntry.duration')}</Text>
            <DurationWheel
              value={durationMinutes}
              onChange={(minutes) => enter({ durationMinutes: minutes })}
            />
          </View>
          {getActivityFieldsForType(type).showDistance && (
            <DistanceInput
              maxLength={6}
              value={distanceKm}
              onChange={(kilometres) => enter({ distanceKm: kilometres })}
            />
          )}
          <LabelledChips label={t('diary.intensity')}>
            <ChoiceRow
              about={t('diary.intensity')}
              options={QUICK_INTENSITY_OPTIONS.map(({ value, name, color }) => ({
                key: value,
                label: t(`diary.intensityRange.${name}`),
                color,
              }))}
              selectedKey={intensity}
              onSelect={(picked) => {
                haptics.light();
                chooseIntensity(picked);
              }}
            />
          </LabelledChips>
        </>
      )}
    </>
  );
}
