import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { NumberField } from '@/ui/components/NumberField';
import { signedNumber } from '@/ui/numberFormats';
import { spacing } from '@/ui/theme/tokens';
import { WeatherChips } from '../inputs/WeatherChips';
import { StepTitle } from '../inputs/wizardParts';
import type { DiaryWizard } from './useDiaryWizard';

export function ConditionsStep({ wizard }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const { state, dispatch } = wizard;
  const { weather, temperatureC, humidityPercent } = state.answers;
  return (
    <>
      <StepTitle title={t('diary.wizard.conditions')} />
      <View style={fieldStyles.field}>
        <Text style={fieldStyles.label}>{t('diary.weather')}</Text>
        <WeatherChips
          value={weather}
          onChange={(picked) => dispatch({ type: 'answer', changes: { weather: picked } })}
          testID="wizard-weather"
        />
      </View>
      <View style={styles.pair}>
        <NumberField
          label={t('diary.temperature')}
          unit="°C"
          format={signedNumber}
          maxLength={6}
          value={temperatureC}
          onChange={(degrees) => dispatch({ type: 'answer', changes: { temperatureC: degrees } })}
          testID="wizard-temperature"
          style={styles.field}
        />
        <NumberField
          label={t('diary.humidity')}
          unit="%"
          maxLength={6}
          value={humidityPercent}
          onChange={(percent) =>
            dispatch({ type: 'answer', changes: { humidityPercent: percent } })
          }
          testID="wizard-humidity"
          style={styles.field}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: spacing.md },
  field: { flex: 1 },
});
