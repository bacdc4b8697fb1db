import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** A titled group of rows. */
export function SettingsCard({ title, children }: { title?: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      {title && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      <View style={styles.card}>{children}</View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm, marginBottom: spacing.lg },
    title: { ...typography.label, color: colors.textSecondary },
    card: { overflow: 'hidden', borderRadius: borderRadius.lg, backgroundColor: colors.surface },
  }),
);
