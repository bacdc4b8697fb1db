import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { spacing } from '@/ui/theme/tokens';
import { clockTimeToDate, dateToClockTime } from '../model/nightWindows';
import { ClearButton } from './ClearButton';

interface Props {
  label: string;
  hint?: string;
  /** Shown while the field is empty. */
  usual: string;
  /** "HH:MM", or empty. */
  value: string;
  onChange: (time: string) => void;
  onClear: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A time of day that may be left out. */
export function TimeField({ label, hint, usual, value, onChange, onClear, style }: Props) {
  const { t } = useTranslation();
  return (
    <View style={style}>
      <DatePickerField
        mode="time"
        label={label}
        hint={hint}
        placeholder={t('diary.selectTime')}
        example={clockTimeToDate(usual)}
        value={clockTimeToDate(value)}
        onChange={(date) => onChange(dateToClockTime(date))}
      />
      {value !== '' && <ClearButton about={label} onPress={onClear} style={styles.clear} />}
    </View>
  );
}

const styles = StyleSheet.create({
  // Beside the label, and higher than it.
  clear: { position: 'absolute', top: -12, right: -spacing.sm },
});
