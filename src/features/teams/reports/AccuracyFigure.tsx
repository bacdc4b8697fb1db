import { StyleSheet, Text } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { trendArrow } from './teamAnalytics';

interface Props {
  text: string;
  /** Of the text; without it the arrow is coloured instead. */
  color?: string;
  trend: string | null | undefined;
}

/** How well somebody shoots, and where that is going. */
export function AccuracyFigure({ text, color, trend }: Props) {
  const colors = useColors();
  const arrow = trendArrow(trend);
  const trendColor = { '↑': colors.success, '↓': colors.error, '→': colors.textSecondary }[arrow];
  return (
    <>
      <Text style={[styles.figure, { color: color ?? colors.text }]}>{text}</Text>
      <Text style={[styles.arrow, { color: color ? colors.textSecondary : trendColor }]}>
        {arrow}
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  figure: {
    ...typography.body,
    fontWeight: typography.weights.semibold,
    fontVariant: ['tabular-nums'],
  },
  arrow: {
    width: 18,
    textAlign: 'center',
    ...typography.body,
    fontWeight: typography.weights.bold,
  },
});
