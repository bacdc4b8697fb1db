import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  title?: string;
  /** What is done here can't be undone. */
  isDangerous?: boolean;
  children: ReactNode;
}

/** A titled group of rows. */
export function SettingsCard(props: Props) {
  const styles = useStyles();
  return (
    <SettingsGroup {...props}>
      <View style={[styles.card, props.isDangerous && styles.danger]}>{props.children}</View>
    </SettingsGroup>
  );
}

/** What belongs under one title; it brings its own ground. */
export function SettingsGroup({ title, isDangerous = false, children }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      {title && (
        <Text
          role="heading"
          aria-level={2}
          style={[styles.title, isDangerous && styles.dangerTitle]}
        >
          {title}
        </Text>
      )}
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm, marginBottom: spacing.lg },
    title: { ...typography.label, color: colors.textSecondary },
    dangerTitle: { color: colors.textError },
    danger: { borderWidth: 1, borderColor: `${colors.error}60` },
    card: { overflow: 'hidden', borderRadius: borderRadius.lg, backgroundColor: colors.surface },
  }),
);
