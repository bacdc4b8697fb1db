import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { NumberField } from '@/ui/components/NumberField';
import { haptics } from '@/ui/haptics';
import { wholeNumber } from '@/ui/numberFormats';
import { spacing } from '@/ui/theme/tokens';
import { DistanceInput } from '../inputs/DistanceInput';
import { DurationPicker } from '../inputs/DurationPicker';
import { QuickIntensity } from '../inputs/QuickIntensity';
import { StepActivity, StepTitle } from '../inputs/wizardParts';
import { IntensityModeChoice } from '../inputs/zones/IntensityModeChoice';
import { ZoneChips } from '../inputs/zones/ZoneChips';
import { getActivityFieldsForType } from '../model/activityFields';
import { MAX_ELEVATION_GAIN_M } from '../model/clampDiaryActivityRanges';
import type { EnteredActivity } from '../model/enteredActivity';
import { ShootingFields } from './ShootingFields';
import type { DiaryWizard } from './useDiaryWizard';

export function MetricsStep({ wizard }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const { state, dispatch } = wizard;
  const { activity } = state;
  const { activityType: type, distanceKm, durationMinutes, zoneSplits } = activity;
  const { showDistance, showDuration } = getActivityFieldsForType(type);
  const enter = (changes: Partial<EnteredActivity>) => dispatch({ type: 'enter', changes });
  return (
    <>
      <StepActivity type={type!} />
      <StepTitle title={t('diary.wizard.enterDetails')} />
      {type === 'other' && (
        <FormField
          label={t('diary.activityName')}
          placeholder={t('diary.activityNamePlaceholder')}
          maxLength={50}
          value={activity.customActivityName ?? ''}
          onChangeText={(customActivityName) => enter({ customActivityName })}
        />
      )}
      {showDuration && (
        <DurationPicker
          label={t('diary.duration')}
          value={durationMinutes}
          onChange={(minutes) => enter({ durationMinutes: minutes })}
        />
      )}
      {showDistance && (
        <View style={styles.pair}>
          <DistanceInput
            value={distanceKm}
            onChange={(kilometres) => enter({ distanceKm: kilometres })}
            testID="wizard-distance"
            style={styles.field}
          />
          <NumberField
            label={t('diary.elevation')}
            unit="m"
            format={wholeNumber}
            max={MAX_ELEVATION_GAIN_M}
            maxLength={5}
            value={activity.elevationGainM}
            onChange={(elevationGainM) => enter({ elevationGainM })}
            testID="wizard-elevation"
            style={styles.field}
          />
        </View>
      )}
      {type === 'shooting' && (
        <ShootingFields
          activity={activity}
          enter={enter}
          athleteId={wizard.athleteId}
          date={state.answers.entryDate}
        />
      )}
      <View style={fieldStyles.field}>
        <Text style={fieldStyles.label}>{t('diary.intensity')}</Text>
        <IntensityModeChoice
          hasZones={zoneSplits !== null}
          onChange={(hasZones) =>
            enter(hasZones ? { zoneSplits: [], intensity: null } : { zoneSplits: null })
          }
        />
        {zoneSplits ? (
          <ZoneChips
            splits={zoneSplits}
            totalDistance={distanceKm ?? 0}
            totalDuration={durationMinutes ?? 0}
            showDistance={showDistance}
            showDuration={showDuration}
            onChange={(splits) => dispatch({ type: 'enterZones', splits })}
          />
        ) : (
          <QuickIntensity
            hidesLabel
            value={activity.intensity}
            onChange={(intensity) => enter({ intensity })}
          />
        )}
        {activity.areZonesEstimated && Boolean(zoneSplits?.length) && (
          <Text style={fieldStyles.label}>{t('health.workouts.estimatedFromAvgHR')}</Text>
        )}
      </View>
      <ActionButton
        look="plain"
        label={`+ ${t('diary.addAnotherActivity')}`}
        onPress={() => {
          haptics.light();
          dispatch({ type: 'addAnother' });
        }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: spacing.md },
  field: { flex: 1 },
});
