import { ActivityIndicator, Pressable, StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  onPress: () => void;
  /** The one thing to do on a page is filled; the others are words. */
  isMain?: boolean;
  isBusy?: boolean;
}

export function PlainButton({ label, onPress, isMain = false, isBusy = false }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      disabled={isBusy}
      onPress={onPress}
      style={[styles.button, isMain && styles.main, isBusy && styles.busy]}
    >
      {isBusy ? (
        <ActivityIndicator size="small" color={isMain ? colors.textDark : colors.textAccent} />
      ) : (
        <Text style={[styles.label, isMain && styles.mainLabel]}>{label}</Text>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.md,
    },
    main: { minHeight: 52, backgroundColor: colors.primary },
    busy: { opacity: 0.5 },
    label: { ...typography.caption, color: colors.textSecondary },
    mainLabel: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
  }),
);
