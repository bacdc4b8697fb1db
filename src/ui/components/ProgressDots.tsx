import { StyleSheet, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';

interface Props {
  count: number;
  current: number;
  /** Those before the current one keep the accent colour. */
  showsDone?: boolean;
}

/** Where one stands in a short row of pages. */
export function ProgressDots({ count, current, showsDone = false }: Props) {
  const styles = useStyles();
  return (
    <View aria-hidden style={styles.row}>
      {Array.from({ length: count }, (_, index) => (
        <View
          key={index}
          style={[
            styles.dot,
            showsDone && index < current && styles.reached,
            index === current && [styles.reached, styles.current],
          ]}
        />
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', justifyContent: 'center', gap: spacing.sm },
    dot: {
      width: 8,
      height: 8,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    reached: { backgroundColor: colors.textAccent },
    current: { width: 24 },
  }),
);
