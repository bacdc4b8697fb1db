import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { keepCounts } from '@/ui/keepCounts';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, darkColors, readableOn, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** 1 first. */
  rank: number;
  name: string;
  /** What the result stands on. */
  detail: string;
  /** The first three ranks shine in gold, silver and bronze. */
  hasMedals?: boolean;
  /** The result. */
  children: ReactNode;
  onPress: () => void;
}

/** An athlete in a ranking. */
export function LeaderRow(props: Props) {
  const { rank, name, detail, hasMedals = false, children, onPress } = props;
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={[styles.badge, hasMedals && styles.medal]}>
        <Text
          allowFontScaling={false}
          style={[
            styles.rank,
            rank <= 3 && styles.onPodium,
            hasMedals && { color: medals[rank - 1] ?? darkColors.textSecondary },
          ]}
        >
          {rank}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.detail}>{keepCounts(detail)}</Text>
      </View>
      <View style={styles.result}>{children}</View>
    </Pressable>
  );
}

const medals = ['#FFD700', '#C0C0C0', '#CD7F32'];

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
    // Dark in both palettes, or the medals could not be read.
    medal: { backgroundColor: darkColors.background },
    rank: {
      ...typography.caption,
      fontWeight: 'bold',
      color: readableOn(colors.surfaceLight, colors.textSecondary),
    },
    onPodium: { color: colors.textAccent },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.medium, color: colors.text },
    detail: { fontSize: 13, color: colors.textSecondary },
    result: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  }),
);
