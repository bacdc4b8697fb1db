import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** What a consent is about, point by point. */
export function PointsBox({ title, points }: { title?: string; points: string[] }) {
  const styles = useStyles();
  return (
    <View style={styles.box}>
      {title && (
        <Text role="heading" aria-level={2} style={styles.title}>
          {title}
        </Text>
      )}
      {points.map((point) => (
        <View key={point} style={styles.point}>
          <Text aria-hidden style={styles.bullet}>
            •
          </Text>
          <Text style={styles.text}>{point}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) => {
  const text = { ...typography.caption, lineHeight: 20, color: colors.textSecondary } as const;
  return StyleSheet.create({
    box: {
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    point: { flexDirection: 'row', gap: spacing.sm },
    bullet: text,
    text: { ...text, flex: 1 },
  });
});
