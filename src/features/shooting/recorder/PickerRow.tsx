import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

interface Props {
  isSelected: boolean;
  onPress: () => void;
  children: ReactNode;
}

export function PickerRow({ isSelected, onPress, children }: Props) {
  const styles = useStyles();
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      onPress={onPress}
      style={[styles.row, isSelected && styles.selected]}
    >
      {children}
      {isSelected && <Text style={styles.check}>✓</Text>}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
    },
    selected: { backgroundColor: colors.surfaceLight },
    check: { fontSize: 18, fontWeight: typography.weights.bold, color: colors.textAccent },
  }),
);
