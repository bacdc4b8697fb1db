import { StyleSheet, Text } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';

interface Props {
  value: number | null;
  previousValue: number | null;
  /** Writes the size of the change. */
  format?: (size: number) => string;
  higherIsBetter?: boolean;
}

/** By how much a figure differs from the one before; nothing where that says nothing. */
export function ChangeIndicator(props: Props) {
  const { value, previousValue, format = oneDecimal, higherIsBetter = true } = props;
  const colors = useColors();
  if (value === null || !previousValue) return null;
  // As it is written: sums of fractions are hardly ever equal.
  const change = rounded(value - previousValue, 10);
  const size = format(Math.abs(change));
  if (size === format(0))
    return <Text style={[styles.text, { color: colors.textSecondary }]}>=</Text>;
  const isMore = change > 0;
  return (
    <Text
      style={[
        styles.text,
        { color: isMore === higherIsBetter ? colors.textSuccess : colors.textError },
      ]}
    >
      {isMore ? `+${size} ↑` : `-${size} ↓`}
    </Text>
  );
}

export const oneDecimal = (value: number) => formatNumber(value, 1);

const styles = StyleSheet.create({
  text: { ...typography.small, fontWeight: typography.weights.semibold },
});
