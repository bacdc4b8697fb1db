import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  isSecondary?: boolean;
  isBusy?: boolean;
  onPress: () => void;
}

export function DialogButton({ label, isSecondary = false, isBusy = false, onPress }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={isBusy}
      onPress={onPress}
      style={[styles.button, isSecondary && styles.secondary]}
    >
      {isBusy ? (
        <ActivityIndicator color={colors.textDark} />
      ) : (
        <Text style={[styles.label, isSecondary && styles.secondaryLabel]}>{label}</Text>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 200,
      minHeight: 48,
      paddingHorizontal: spacing.lg,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    secondary: { backgroundColor: colors.surfaceLight },
    label: { fontSize: 16, fontWeight: typography.weights.semibold, color: colors.textDark },
    secondaryLabel: { color: colors.text },
  }),
);
