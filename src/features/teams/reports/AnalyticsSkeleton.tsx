import { StyleSheet, View } from 'react-native';
import { SkeletonBase } from '@/ui/components/Skeletons';
import { borderRadius, spacing } from '@/ui/theme/tokens';

/** Four figures and two cards. */
export function AnalyticsSkeleton() {
  const block = (height: number) => <SkeletonBase height={height} borderRadius={borderRadius.lg} />;
  const pair = (
    <View style={styles.pair}>
      <View style={styles.half}>{block(90)}</View>
      <View style={styles.half}>{block(90)}</View>
    </View>
  );
  return (
    <View style={styles.column}>
      {pair}
      {pair}
      {block(200)}
      {block(150)}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.sm },
  pair: { flexDirection: 'row', gap: spacing.sm },
  half: { flex: 1 },
});
