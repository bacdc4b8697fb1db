import { type ReactNode, useId } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  label?: string;
  /** The record that it belongs to, where several stand below each other: spoken. */
  about?: string;
  required?: boolean;
  /** What was chosen, or the invitation to choose. */
  text: string;
  isEmpty: boolean;
  icon: ReactNode;
  error?: string | null;
  /** Gives way to the error. */
  hint?: string;
  spokenHint?: string;
  /** In place of the text, where that is only an example. */
  spokenText?: string;
  disabled?: boolean;
  /** For dense rows. */
  compact?: boolean;
  onPress: () => void;
  testID?: string;
  style?: StyleProp<ViewStyle>;
  boxStyle?: StyleProp<ViewStyle>;
}

/** A form control that opens something to choose from. */
export function PickerField(props: Props) {
  const { label, text, isEmpty, error, hint, disabled = false, compact = false } = props;
  const { spokenText = text } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const [starId, noteId] = [useId(), useId()];
  const notes = [props.required && label && starId, (error || hint) && noteId].filter(Boolean);
  return (
    <View style={[!compact && styles.field, props.style]}>
      {label ? (
        <Text style={[styles.label, compact && styles.labelCompact]}>
          {label}
          {props.required && (
            <Text id={starId} role="img" aria-label={t('common.required')} style={styles.star}>
              {' *'}
            </Text>
          )}
        </Text>
      ) : null}
      <Pressable
        role="button"
        aria-label={[label, props.about, spokenText].filter(Boolean).join(', ')}
        accessibilityHint={error ?? props.spokenHint}
        // A button can't be required or wrong by itself.
        {...{ 'aria-describedby': notes.join(' ') || undefined }}
        disabled={disabled}
        onPress={props.onPress}
        testID={props.testID}
        style={[
          styles.box,
          compact && styles.boxCompact,
          props.boxStyle,
          error ? styles.boxWithError : null,
          disabled && styles.boxDisabled,
        ]}
      >
        <Text
          numberOfLines={compact ? 1 : 2}
          style={[
            styles.text,
            compact && styles.textCompact,
            (isEmpty || disabled) && styles.textPale,
          ]}
        >
          {text}
        </Text>
        {props.icon}
      </Pressable>
      {error ? (
        <Text {...spokenAlert} id={noteId} style={[styles.note, styles.error]}>
          {error}
        </Text>
      ) : hint ? (
        <Text id={noteId} style={styles.note}>
          {hint}
        </Text>
      ) : null}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    field: { marginBottom: spacing.md },
    label: { ...typography.caption, marginBottom: spacing.xs, color: colors.textSecondary },
    labelCompact: typography.label,
    star: { color: colors.textError },
    box: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: spacing.sm,
      minHeight: 48,
      paddingHorizontal: spacing.md,
      paddingVertical: 4,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.background,
    },
    boxCompact: { minHeight: 44, paddingHorizontal: spacing.sm },
    boxWithError: { borderColor: colors.error },
    boxDisabled: { backgroundColor: `${colors.surfaceLight}66` },
    // A browser lets no text be narrower than its longest word.
    text: { ...typography.body, flexShrink: 1, minWidth: 0, color: colors.text },
    textCompact: { fontSize: 13, fontWeight: typography.weights.medium },
    textPale: { color: colors.textSecondary },
    note: { ...typography.small, marginTop: spacing.xs, color: colors.textSecondary },
    error: { color: colors.textError },
  }),
);
