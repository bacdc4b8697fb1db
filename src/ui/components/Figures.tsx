import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';

interface Figure {
  value: string;
  /** Behind the value, where it is a part of a whole. */
  of?: number;
  label: string;
  /** Of the value. */
  color?: string;
  /** Of a dot before the value: labels need their whole width. */
  mark?: string;
}

/** In letters, beside two others on a phone. */
const LONGEST_OF_THREE = { value: 6, label: 13 };

/** A few figures, each above what it means. */
export function Figures({ figures }: { figures: Figure[] }) {
  const styles = useStyles();
  const colors = useColors();
  const isWrapped =
    figures.length > 3 ||
    figures.some(
      ({ value, label }) =>
        value.length > LONGEST_OF_THREE.value || label.length > LONGEST_OF_THREE.label,
    );
  return (
    <View style={styles.figures}>
      {figures.map(({ value, of, label, color, mark }) => (
        <View key={label} style={[styles.figure, isWrapped && styles.wrapped]}>
          <View style={styles.line}>
            {mark && <View style={[styles.mark, { backgroundColor: mark }]} />}
            <Text
              style={[styles.value, color && { color: readableOn(colors.surfaceLight, color) }]}
            >
              {value}
              {of !== undefined && <Text style={styles.of}> / {of}</Text>}
            </Text>
          </View>
          <Text style={styles.label}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    figures: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    figure: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 0,
      padding: 10,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    // All in a row where there is room, else two.
    wrapped: { flexBasis: 120 },
    value: { ...typography.h3, color: colors.text },
    of: { fontSize: 13, fontWeight: typography.weights.normal, color: colors.textSecondary },
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    mark: { width: 8, height: 8, borderRadius: borderRadius.full },
    label: { fontSize: 12, color: colors.textSecondary },
  }),
);
