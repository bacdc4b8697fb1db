import IconClock from '@tabler/icons-react-native/IconClock';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatClock, formatDateDigits } from '@/app/shared/dateFormat';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { openAndroidPicker } from './openAndroidPicker';

type Mode = 'date' | 'time' | 'datetime';

interface Props {
  label?: string;
  value?: Date | null;
  onChange: (date: Date) => void;
  mode?: Mode;
  error?: string;
  /** Gives way to the error. */
  hint?: string;
  required?: boolean;
  /** For the date only. */
  minimumDate?: Date;
  maximumDate?: Date;
  disabled?: boolean;
  placeholder?: string;
  /** For dense rows. */
  compact?: boolean;
}

/** The form control for a date, a time or both. */
export function DatePickerField(props: Props) {
  const { label, onChange, mode = 'date', error, hint, disabled = false, compact } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const value = props.value && !Number.isNaN(props.value.getTime()) ? props.value : null;
  const text = value ? written(value, mode) : (props.placeholder ?? t('stats.selectDate'));
  const Icon = mode === 'time' ? IconClock : CalendarIcon;

  const open = () => {
    const dialog = {
      minimumDate: props.minimumDate,
      maximumDate: props.maximumDate,
      positiveColor: colors.primary,
      negativeColor: colors.textSecondary,
    };
    const pickTime = (date: Date | null) =>
      openAndroidPicker({ ...dialog, mode: 'time', value: date, onPicked: onChange });
    if (mode === 'time') pickTime(value);
    else {
      const onPicked = mode === 'datetime' ? pickTime : onChange;
      openAndroidPicker({ ...dialog, mode: 'date', value, onPicked });
    }
  };

  return (
    <View style={!compact && styles.field}>
      {label ? (
        <Text style={[styles.label, compact && styles.labelCompact]}>
          {label}
          {props.required && <Text style={styles.star}> *</Text>}
        </Text>
      ) : null}
      <Pressable
        role="button"
        aria-label={label ? `${label}, ${text}` : text}
        accessibilityHint={hint ?? (mode === 'time' ? undefined : t('stats.selectDate'))}
        disabled={disabled}
        onPress={open}
        style={[
          styles.box,
          compact && styles.boxCompact,
          error ? styles.boxWithError : null,
          disabled && styles.boxDisabled,
        ]}
      >
        <Text
          numberOfLines={1}
          style={[
            styles.text,
            compact && styles.textCompact,
            (!value || disabled) && styles.textPale,
          ]}
        >
          {text}
        </Text>
        <Icon size={compact ? 16 : 20} color={colors.textSecondary} />
      </Pressable>
      {error ? (
        <Text role="alert" style={[styles.note, styles.error]}>
          {error}
        </Text>
      ) : hint ? (
        <Text style={styles.note}>{hint}</Text>
      ) : null}
    </View>
  );
}

function written(value: Date, mode: Mode): string {
  if (mode === 'time') return formatClock(value);
  const date = formatDateDigits(value);
  return mode === 'datetime' ? `${date} ${formatClock(value)}` : date;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    field: { marginBottom: spacing.md },
    label: { ...typography.caption, marginBottom: spacing.xs, color: colors.textSecondary },
    labelCompact: typography.label,
    star: { color: colors.error },
    box: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: spacing.sm,
      minHeight: 48,
      paddingHorizontal: spacing.md,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.background,
    },
    boxCompact: { minHeight: 40, paddingHorizontal: spacing.sm },
    boxWithError: { borderColor: colors.error },
    boxDisabled: { backgroundColor: `${colors.surfaceLight}66` },
    text: { ...typography.body, flexShrink: 1, color: colors.text },
    textCompact: { fontSize: 13, fontWeight: typography.weights.medium },
    textPale: { color: colors.textSecondary },
    note: { ...typography.small, marginTop: spacing.xs, color: colors.textSecondary },
    error: { color: colors.error },
  }),
);
