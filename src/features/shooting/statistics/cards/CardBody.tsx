import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing } from '@/ui/theme/tokens';

/** A card without its title, which the section around it has. */
export function CardBody({ children }: { children: ReactNode }) {
  return <View style={styles.body}>{children}</View>;
}

export function Note({ children }: { children: string }) {
  return <Text style={useStyles().note}>{children}</Text>;
}

const styles = StyleSheet.create({ body: { gap: spacing.md } });

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ note: { fontSize: 12, lineHeight: 17, color: colors.textSecondary } }),
);
