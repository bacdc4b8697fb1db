import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

interface Props {
  value: string;
  /** What has become of it. */
  change?: { text: string; isBetter: boolean; isWorse: boolean };
}

/** At the right of a chart's title. */
export function LatestValue({ value, change }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <Text style={styles.value}>{value}</Text>
      {change && (
        <Text
          style={[styles.change, change.isBetter && styles.better, change.isWorse && styles.worse]}
        >
          {change.text}
        </Text>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { flexShrink: 0, alignItems: 'flex-end' },
    value: {
      ...typography.body,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    change: { fontSize: 12, fontVariant: ['tabular-nums'], color: colors.textSecondary },
    better: { color: colors.textSuccess },
    worse: { color: colors.textError },
  }),
);
