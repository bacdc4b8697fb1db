import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  ref?: (button: { focus(): void } | null) => void;
  label: string;
  /** Before the label. */
  Icon?: (props: IconProps) => ReactNode;
  /** One among several choices; a quiet one is no more than its words. */
  look?: 'primary' | 'danger' | 'choice' | 'plain' | 'quiet' | 'remove';
  disabled?: boolean;
  /** A spinner takes the label's place, and the button can't be pressed. */
  isBusy?: boolean;
  onPress: () => void;
  testID?: string;
}

/** As wide as what it stands in. */
export function ActionButton(props: Props) {
  const { ref, label, Icon, look = 'primary', disabled = false, isBusy = false } = props;
  const { onPress, testID } = props;
  const styles = useStyles();
  const colors = useColors();
  const textStyle = styles[`${look}Text`];
  const isOff = disabled || isBusy;
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-busy={isBusy}
      disabled={isOff}
      onPress={onPress}
      testID={testID}
      style={[styles.button, styles[look], isOff && styles.off]}
    >
      {Icon && !isBusy && <Icon size={20} color={textStyle.color ?? colors.text} />}
      <Text style={[styles.text, textStyle, isBusy && styles.hidden]}>{label}</Text>
      {isBusy && (
        <ActivityIndicator
          size="small"
          color={textStyle.color ?? colors.text}
          style={StyleSheet.absoluteFill}
        />
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      flexDirection: 'row',
      gap: spacing.sm,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
    },
    off: { opacity: 0.5 },
    text: {
      ...typography.body,
      flexShrink: 1,
      textAlign: 'center',
      fontWeight: typography.weights.semibold,
    },
    hidden: { opacity: 0 },
    primary: { backgroundColor: colors.primary },
    primaryText: { color: colors.textDark },
    danger: { backgroundColor: colors.error },
    dangerText: { color: colors.background },
    choice: { backgroundColor: colors.surfaceLight },
    choiceText: { color: colors.text },
    remove: { backgroundColor: colors.surfaceLight },
    removeText: { color: colors.textError },
    plain: { borderWidth: 1, borderColor: colors.surfaceLight },
    plainText: { color: colors.text },
    quiet: {},
    quietText: { color: colors.textSecondary },
  }),
);
