import IconCloud from '@tabler/icons-react-native/IconCloud';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { IconChips } from '@/ui/components/IconChips';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { NumberField } from '@/ui/components/NumberField';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { signedNumber } from '@/ui/numberFormats';
import { spacing } from '@/ui/theme/tokens';
import { WeatherChips } from '../inputs/WeatherChips';
import type { WindCondition } from '../model/diaryEntry';
import { EntrySection, type InForm } from './EntrySection';

const winds = ['calm', 'light', 'moderate', 'strong', 'gusty'] as const satisfies WindCondition[];

export function ConditionsSection({ form, sections }: InForm) {
  const { t } = useTranslation();
  const { weather, wind_conditions: wind, temperature, humidity } = form.fields;
  const chooseWind = useRevocableChoice(wind, (picked) => form.change({ wind_conditions: picked }));
  return (
    <EntrySection
      sections={sections}
      name="conditions"
      title={t('diary.conditions')}
      Icon={IconCloud}
    >
      <LabelledChips label={t('diary.weather')}>
        <WeatherChips value={weather} onChange={(picked) => form.change({ weather: picked })} />
      </LabelledChips>
      <View style={styles.numbers}>
        <NumberField
          label={t('diary.temperature')}
          format={signedNumber}
          placeholder="20"
          unit="°C"
          maxLength={6}
          value={temperature}
          onChange={(degrees) => form.change({ temperature: degrees })}
          testID="form-temperature"
          style={styles.number}
        />
        <NumberField
          label={t('diary.humidity')}
          placeholder="60"
          unit="%"
          maxLength={6}
          value={humidity}
          onChange={(percent) => form.change({ humidity: percent })}
          testID="form-humidity"
          style={styles.number}
        />
      </View>
      <LabelledChips label={t('diary.windConditions')}>
        <IconChips
          label={t('diary.windConditions')}
          options={winds.map((key) => ({ key, label: t(`diary.windOptions.${key}`) }))}
          value={wind}
          onPress={chooseWind}
        />
      </LabelledChips>
    </EntrySection>
  );
}

const styles = StyleSheet.create({
  numbers: { flexDirection: 'row', gap: spacing.md },
  number: { flex: 1 },
});
