import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Value {
  label: string;
  value: ReactNode;
  /** Below the value. */
  note?: string;
  color?: string;
}

/** What a chart comes to, side by side below it. */
export function ValueRow({ values }: { values: readonly Value[] }) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      {values.map(({ label, value, note, color }) => (
        <View key={label} style={styles.cell}>
          <Text style={styles.text}>{label}</Text>
          {typeof value === 'string' ? (
            <Text style={[styles.value, color ? { color } : null]}>{value}</Text>
          ) : (
            <View style={styles.drawn}>{value}</View>
          )}
          {note && <Text style={styles.text}>{note}</Text>}
        </View>
      ))}
    </View>
  );
}

const VALUE_HEIGHT = 22;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    // A long label takes from the others' room before the row breaks.
    cell: { flexGrow: 1, flexBasis: 'auto', gap: 2 },
    text: { fontSize: 12, color: colors.textSecondary },
    value: {
      ...typography.body,
      lineHeight: VALUE_HEIGHT,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    drawn: { justifyContent: 'center', height: VALUE_HEIGHT },
  }),
);
