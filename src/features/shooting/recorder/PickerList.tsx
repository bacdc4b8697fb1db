import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

interface ListProps {
  hints: readonly string[];
  /** When there is nothing to choose. */
  emptyText: string;
  /** The rows. */
  children: ReactNode[];
}

/** One of the squad or of the events. */
export function PickerList({ hints, emptyText, children }: ListProps) {
  const styles = useStyles();
  return (
    <View role="radiogroup">
      {hints.map((hint) => (
        <Text key={hint} style={styles.hint}>
          {hint}
        </Text>
      ))}
      {children.length > 0 ? children : <Text style={styles.empty}>{emptyText}</Text>}
    </View>
  );
}

interface RowProps {
  badge: ReactNode;
  name: string;
  detail?: string;
  isSelected: boolean;
  onPress: () => void;
}

export function PickerRow({ badge, name, detail, isSelected, onPress }: RowProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      onPress={onPress}
      style={[styles.row, isSelected && styles.selected]}
    >
      <View>{badge}</View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={[styles.name, isSelected && styles.selectedName]}>
          {name}
        </Text>
        {detail && <Text style={styles.detail}>{detail}</Text>}
      </View>
      {isSelected && <Text style={styles.check}>✓</Text>}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    hint: { marginBottom: 12, fontSize: 13, color: colors.textSecondary },
    empty: { fontSize: 14, color: colors.textSecondary },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingVertical: 6,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
    },
    selected: { backgroundColor: colors.surfaceLight },
    texts: { flex: 1 },
    name: { fontSize: 16, fontWeight: typography.weights.medium, color: colors.text },
    selectedName: { color: colors.textAccent },
    detail: { fontSize: 12, color: colors.textSecondary },
    check: { fontSize: 18, fontWeight: typography.weights.bold, color: colors.textAccent },
  }),
);
