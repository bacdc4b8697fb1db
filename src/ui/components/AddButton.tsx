import { StyleSheet, Text } from 'react-native';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

/** Beside the title of what it adds to. */
export function AddButton({ label, onPress }: { label: string; onPress: () => void }) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable role="button" onPress={onPress} style={styles.button}>
      <PlusIcon size={18} color={colors.textAccent} />
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      minHeight: 44,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    label: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);
