import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** 1 first. */
  rank: number;
  name: string;
  /** What the result stands on. */
  detail: string;
  /** The result. */
  children: ReactNode;
  onPress: () => void;
}

/** An athlete in a ranking. */
export function LeaderRow({ rank, name, detail, children, onPress }: Props) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.badge}>
        <Text allowFontScaling={false} style={[styles.rank, rank <= 3 && styles.onPodium]}>
          {rank}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.detail}>{detail}</Text>
      </View>
      <View style={styles.result}>{children}</View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52 },
    pressed: { opacity: 0.7 },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 30,
      height: 30,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    rank: { ...typography.caption, fontWeight: 'bold', color: colors.textSecondary },
    onPodium: { color: colors.textAccent },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.medium, color: colors.text },
    detail: { fontSize: 13, color: colors.textSecondary },
    result: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  }),
);
