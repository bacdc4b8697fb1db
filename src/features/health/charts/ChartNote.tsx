import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

/** In place of a chart that has nothing to show. */
export function ChartNote({ icon, text }: { icon?: ReactNode; text: string }) {
  const styles = useStyles();
  return (
    <View style={styles.block}>
      {icon}
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.md },
    text: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
  }),
);
