import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  title: string;
  description?: string;
}

/** A setting with its control below. */
export function Setting({ children, ...texts }: Props & { children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.setting}>
      <Texts {...texts} />
      {children}
    </View>
  );
}

interface ToggleProps extends Props {
  value: boolean;
  onToggle: () => void;
}

/** A press anywhere on the row switches it: gloves don't hit a small switch. */
export function ToggleSetting({ value, onToggle, ...texts }: ToggleProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="switch"
      aria-label={texts.title}
      aria-checked={value}
      accessibilityHint={texts.description}
      onPress={onToggle}
      style={[styles.setting, styles.toggle]}
    >
      <Texts {...texts} />
      <View style={[styles.track, value && styles.trackOn]}>
        <View style={[styles.thumb, value && styles.thumbOn]} />
      </View>
    </Pressable>
  );
}

function Texts({ title, description }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.texts}>
      <Text style={styles.title}>{title}</Text>
      {description && <Text style={styles.description}>{description}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    setting: { gap: 12, paddingHorizontal: spacing.md, paddingVertical: 12 },
    toggle: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 60 },
    texts: { flexShrink: 1, flexGrow: 1, gap: 2 },
    title: { ...typography.body, color: colors.text },
    description: { ...typography.caption, color: colors.textSecondary },
    track: {
      flexShrink: 0,
      width: 52,
      height: 30,
      padding: 3,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    trackOn: { alignItems: 'flex-end', backgroundColor: colors.primary },
    thumb: {
      width: 24,
      height: 24,
      borderRadius: borderRadius.full,
      backgroundColor: colors.textSecondary,
    },
    thumbOn: { backgroundColor: colors.textDark },
  }),
);
