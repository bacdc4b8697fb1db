import { useTranslation } from 'react-i18next';
import { Text, View } from 'react-native';
import { ZONE_COLORS, ZONES } from '@/features/trainingload/model/heartRateZones';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { haptics } from '@/ui/haptics';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';

interface Props {
  /** 1..10; one between the five marks none of them, and stays until one is pressed. */
  value: number | null | undefined;
  onChange: (value: number | null) => void;
  hidesLabel?: boolean;
}

/** The effort at the upper end of each zone. */
const WIZARD_INTENSITY_OPTIONS = (['easy', 'light', 'moderate', 'hard', 'max'] as const).map(
  (name, index) => ({ name, value: 2 * (index + 1), color: ZONE_COLORS[ZONES[index]!] }),
);

/** How hard it was, with one tap. */
export function QuickIntensity({ value, onChange, hidesLabel = false }: Props) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const choose = useRevocableChoice(value, onChange);
  return (
    <View style={fieldStyles.field}>
      {!hidesLabel && <Text style={fieldStyles.label}>{t('diary.intensity')}</Text>}
      <ChoiceRow
        about={t('diary.intensity')}
        options={WIZARD_INTENSITY_OPTIONS.map((option) => ({
          key: option.value,
          label: t(`diary.intensityRange.${option.name}`),
          color: option.color,
        }))}
        selectedKey={value ?? null}
        onSelect={(chosen) => {
          haptics.light();
          choose(chosen);
        }}
      />
    </View>
  );
}
