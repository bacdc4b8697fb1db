import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { RatingChoice } from '../entry/RatingChoice';
import { StepActivity, StepTitle } from '../inputs/wizardParts';
import type { DiaryWizard } from './useDiaryWizard';

export function FeelingsStep({ wizard }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const { state, dispatch, activities } = wizard;
  const { mood, energy, notes, weather, temperatureC, humidityPercent } = state.answers;
  const hasConditions = [weather, temperatureC, humidityPercent].some((value) => value !== null);
  const count = activities.length;
  return (
    <>
      <StepActivity
        type={activities.at(-1)!.activityType}
        text={count > 1 ? t('diary.activitiesAdded', { count }) : undefined}
      />
      <StepTitle title={t('diary.wizard.howWasIt')} />
      <RatingChoice
        label={t('diary.mood')}
        lowest={t('diary.bad')}
        highest={t('diary.great')}
        value={mood}
        onChange={(rating) => dispatch({ type: 'answer', changes: { mood: rating } })}
      />
      <RatingChoice
        label={t('diary.energyLevel')}
        lowest={t('diary.low')}
        highest={t('diary.high')}
        value={energy}
        onChange={(rating) => dispatch({ type: 'answer', changes: { energy: rating } })}
      />
      <FormField
        multiline
        label={t('diary.wizard.notesLabel')}
        placeholder={t('diary.wizard.notesPlaceholder')}
        maxLength={2000}
        value={notes}
        onChangeText={(text) => dispatch({ type: 'answer', changes: { notes: text } })}
        testID="wizard-notes"
        style={styles.notes}
      />
      {!state.settings.asksForConditions && (
        <ActionButton
          look="quiet"
          label={t(hasConditions ? 'diary.wizard.editConditions' : 'diary.wizard.addConditions')}
          onPress={() => dispatch({ type: 'openConditions' })}
          testID="wizard-add-conditions"
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ notes: { minHeight: 88 } });
