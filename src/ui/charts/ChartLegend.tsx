import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';

interface Props {
  items: { color: string; text: string }[];
  /** Behind them, like a button that colours the chart. */
  children?: ReactNode;
}

/** What the colours of a chart mean. */
export function ChartLegend({ items, children }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.legend}>
      {items.map(({ color, text }) => (
        <View key={`${color} ${text}`} style={styles.item}>
          <View style={[styles.line, { backgroundColor: color }]} />
          <Text style={styles.text}>{text}</Text>
        </View>
      ))}
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    legend: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'center',
      columnGap: spacing.md,
      rowGap: spacing.xs,
    },
    item: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    line: { width: 16, height: 3, borderRadius: borderRadius.full },
    text: { fontSize: 12, color: colors.textSecondary },
  }),
);
