import { useState } from 'react';
import { type StyleProp, StyleSheet, Text, TextInput, View, type ViewStyle } from 'react-native';
import { selectOnFocus } from '@/platform/selectOnFocus';
import { decimalNumber, type NumberFormat } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { useFieldStyles } from './fieldStyles';

interface Props {
  label: string;
  /** Where the label already stands above; it is still spoken. */
  hidesLabel?: boolean;
  value: number | null | undefined;
  /** With each key; null for an empty field. */
  onChange: (value: number | null) => void;
  format?: NumberFormat;
  /** What is larger counts as this. */
  max?: number;
  maxLength?: number;
  unit?: string;
  placeholder?: string;
  /** An emptied field keeps its value, and shows it again when the user leaves without another one. */
  required?: boolean;
  disabled?: boolean;
  autoFocus?: boolean;
  /** For dense rows. */
  compact?: boolean;
  onFocus?: () => void;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

/**
 * The field for a number. It shows what was typed, with a comma or a point, as long as that reads as the
 * value, and is tidied when the user leaves it.
 */
export function NumberField(props: Props) {
  const { label, value = null, onChange, format = decimalNumber, max = Infinity, unit } = props;
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const read = (text: string) => {
    const number = format.read(text);
    return number === null ? null : Math.min(number, max);
  };
  const written = value === null ? '' : format.write(value);
  const [typed, setTyped] = useState(written);
  const isEmptied = props.required && typed === '';
  const change = (text: string) => {
    const cleaned = format.clean(text);
    setTyped(cleaned);
    if (cleaned || !props.required) onChange(read(cleaned));
  };
  return (
    <View style={[fieldStyles.field, props.style]}>
      {!props.hidesLabel && (
        <Text aria-hidden style={fieldStyles.label}>
          {label}
        </Text>
      )}
      <View style={styles.row}>
        <TextInput
          aria-label={label}
          inputMode={format.inputMode}
          placeholder={props.placeholder ?? '0'}
          placeholderTextColor={colors.textSecondary}
          {...selectOnFocus(props.onFocus)}
          readOnly={props.disabled}
          autoFocus={props.autoFocus}
          maxLength={props.maxLength}
          value={isEmptied || read(typed) === value ? typed : written}
          onChangeText={change}
          onBlur={() => setTyped(typed.includes(',') ? written.replace('.', ',') : written)}
          testID={props.testID}
          style={[fieldStyles.input, styles.input, props.compact && styles.compact]}
        />
        {unit && <Text style={styles.unit}>{unit}</Text>}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    // A browser's field would otherwise be as wide as twenty letters.
    input: { flex: 1, minWidth: 0 },
    compact: { minHeight: 44, paddingHorizontal: spacing.sm, textAlign: 'center' },
    unit: { ...typography.caption, color: colors.textSecondary },
  }),
);
