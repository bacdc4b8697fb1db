import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDuration, getDurationPresetLabel } from '@/shared/durations';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { spacing } from '@/ui/theme/tokens';
import { DURATION_PRESETS } from '../model/duration';
import { DurationWheel } from './DurationWheel';
import { SmallButton } from './SmallButton';

interface Props {
  label?: string;
  /** Minutes with fractions. */
  value: number | null | undefined;
  onChange: (minutes: number | null) => void;
  /** Shows the wheel only when asked for it. */
  compact?: boolean;
}

/** A duration with one tap, or to the second. */
export function DurationPicker({ label, value, onChange, compact = false }: Props) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const [isWheelOpen, setIsWheelOpen] = useState(false);
  const isCustom = Boolean(value) && !DURATION_PRESETS.includes(value as number);
  const choose = useRevocableChoice(value, onChange);
  const press = (preset: number) => {
    if (preset !== value) setIsWheelOpen(false);
    choose(preset);
  };
  return (
    <View style={fieldStyles.field}>
      {label && <Text style={fieldStyles.label}>{label}</Text>}
      <View style={styles.presets}>
        {DURATION_PRESETS.map((preset) => (
          <SmallButton
            key={preset}
            label={getDurationPresetLabel(preset)}
            isChosen={preset === value}
            onPress={() => press(preset)}
          />
        ))}
        {compact && !isWheelOpen && (
          <SmallButton
            label={isCustom ? formatDuration(value) : t('diary.customDuration')}
            isChosen={isCustom}
            onPress={() => setIsWheelOpen(true)}
          />
        )}
      </View>
      {(!compact || isWheelOpen) && <DurationWheel value={value} onChange={onChange} />}
    </View>
  );
}

const styles = StyleSheet.create({
  presets: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
});
