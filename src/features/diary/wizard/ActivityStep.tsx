import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { parseDate, toDateString, toTimeString } from '@/shared/days';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { spacing } from '@/ui/theme/tokens';
import { ActivityTypeGrid } from '../inputs/ActivityTypeGrid';
import { StepTitle } from '../inputs/wizardParts';
import type { DiaryWizard } from './useDiaryWizard';
import { WorkoutOffers } from './WorkoutOffers';

export function ActivityStep({ wizard }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const { state, dispatch, athleteId } = wizard;
  const { entryDate, entryTime } = state.answers;
  const gender = useStore((store) => rowsBy(store.athletes, 'id', athleteId)[0]?.gender);
  const isFirst = state.added.length === 0;
  return (
    <>
      <StepTitle
        title={t(isFirst ? 'diary.wizard.whatDidYouDo' : 'diary.wizard.whatElseDidYouDo', {
          context: gender ?? undefined,
        })}
        subtitle={t('diary.wizard.selectActivity')}
      />
      {isFirst && (
        <View style={styles.when}>
          <View style={styles.field}>
            <DatePickerField
              compact
              label={t('diary.date')}
              value={parseDate(entryDate)}
              onChange={(date) => dispatch({ type: 'pickDay', entryDate: toDateString(date) })}
            />
          </View>
          <View style={styles.field}>
            <DatePickerField
              compact
              mode="time"
              label={t('diary.time')}
              placeholder={t('diary.selectTime')}
              value={new Date(`${entryDate}T${entryTime}`)}
              onChange={(date) => dispatch({ type: 'pickTime', entryTime: toTimeString(date) })}
            />
          </View>
        </View>
      )}
      {isFirst && !state.hidesWorkouts && (
        <WorkoutOffers
          athleteId={athleteId}
          day={entryDate}
          onPick={(activity, startedAt) => dispatch({ type: 'prefill', activity, startedAt })}
          onHide={() => dispatch({ type: 'hideWorkouts' })}
        />
      )}
      <ActivityTypeGrid onSelect={(activityType) => dispatch({ type: 'pickType', activityType })} />
    </>
  );
}

const styles = StyleSheet.create({
  when: { flexDirection: 'row', gap: spacing.sm },
  field: { flex: 1 },
});
