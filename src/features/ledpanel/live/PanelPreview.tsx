import { StyleSheet, Text, View } from 'react-native';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** The panel's rows as they will stand there. */
export function PanelPreview({ lines }: { lines: readonly string[] }) {
  return (
    <View style={styles.panel}>
      {lines.map((line, row) => (
        <Text key={row} style={styles.line}>
          {line}
        </Text>
      ))}
    </View>
  );
}

// As dark as a panel, in both palettes.
const styles = StyleSheet.create({
  panel: {
    alignItems: 'center',
    padding: spacing.md,
    borderRadius: borderRadius.md,
    backgroundColor: '#101010',
  },
  line: {
    ...typography.h3,
    fontVariant: ['tabular-nums'],
    letterSpacing: 3,
    color: '#FFFFFF',
  },
});
