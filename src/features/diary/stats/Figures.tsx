import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** A few figures side by side, each above what it means. */
export function Figures({ figures }: { figures: { value: string; label: string }[] }) {
  const styles = useStyles();
  return (
    <View style={styles.figures}>
      {figures.map(({ value, label }) => (
        <View key={label} style={styles.figure}>
          <Text style={styles.value}>{value}</Text>
          <Text style={styles.label}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    figures: { flexDirection: 'row', gap: spacing.sm },
    figure: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 0,
      padding: 10,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    value: { ...typography.h3, color: colors.text },
    label: { fontSize: 12, color: colors.textSecondary },
  }),
);
