import type { Ref } from 'react';
import {
  StyleSheet,
  Text,
  TextInput,
  type TextInputInstance,
  type TextInputProps,
  View,
} from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props extends Omit<TextInputProps, 'style'> {
  ref?: Ref<TextInputInstance>;
  label: string;
  error?: string;
}

export function TextField({ label, error, ...input }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.field}>
      <Text aria-hidden style={styles.label}>
        {label}
      </Text>
      <TextInput
        aria-label={label}
        {...input}
        style={[styles.input, input.multiline && styles.tall, error ? styles.wrong : null]}
      />
      {error ? (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      ) : null}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    field: { gap: spacing.xs },
    label: { ...typography.caption, color: colors.textSecondary },
    input: {
      ...typography.body,
      minHeight: 52,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
      color: colors.text,
      backgroundColor: colors.surface,
    },
    tall: { minHeight: 120, paddingVertical: spacing.md, textAlignVertical: 'top' },
    wrong: { borderColor: colors.error },
    error: { ...typography.caption, color: colors.error },
  }),
);
