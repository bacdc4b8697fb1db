import { StyleSheet, Text, View } from 'react-native';
import { i18n } from '@/i18n';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** What a point of a chart stands for. */
export interface PointValues {
  /** As a rule its day. */
  title: string;
  rows: readonly PointRow[];
}

interface PointRow {
  /** Before the text, with a colon. */
  label?: string;
  text: string;
  color?: string;
}

export const writeRow = ({ label, text }: PointRow): string =>
  label ? i18n.t('common.labelled', { label, value: text }) : text;

interface Props extends PointValues {
  /** Of the point, in the chart's drawing area. */
  x: number;
  /** Of the drawing area. */
  chartWidth: number;
  /** Stands on the drawing area, where neither it nor a finger hides the chart, in place of over its top. */
  isAbove?: boolean;
}

/** Touches reach what lies below it. */
export function ChartTooltip({ title, rows, x, chartWidth, isAbove = false }: Props) {
  const styles = useStyles();
  const left = Math.min(Math.max(0, x - WIDTH / 2), Math.max(0, chartWidth - WIDTH));
  return (
    <View aria-hidden style={[styles.box, isAbove ? { bottom: GAP } : { top: 0 }, { left }]}>
      <Text style={styles.title}>{title}</Text>
      {rows.map((row, index) => (
        <View key={index} style={styles.row}>
          {row.color && <View style={[styles.dot, { backgroundColor: row.color }]} />}
          <Text style={styles.text}>{writeRow(row)}</Text>
        </View>
      ))}
    </View>
  );
}

const WIDTH = 190;
const GAP = 4;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    box: {
      position: 'absolute',
      width: WIDTH,
      gap: 2,
      paddingHorizontal: spacing.sm,
      paddingVertical: 6,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
      pointerEvents: 'none',
    },
    title: { ...typography.small, color: colors.textSecondary },
    row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    text: {
      flexShrink: 1,
      ...typography.small,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
  }),
);
