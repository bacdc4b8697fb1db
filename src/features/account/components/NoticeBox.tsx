import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  tone: 'accent' | 'warning' | 'error';
  /** Something has just gone wrong: a screen reader tells it at once. */
  isAlert?: boolean;
  text: string;
  children?: ReactNode;
}

export function NoticeBox({ tone, isAlert = false, text, children }: Props) {
  const styles = useStyles();
  return (
    <View role={isAlert ? 'alert' : undefined} style={[styles.box, styles[tone]]}>
      <Text style={styles.text}>{text}</Text>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    box: { padding: spacing.md, borderRadius: borderRadius.md },
    accent: { backgroundColor: `${colors.primary}30` },
    warning: { backgroundColor: `${colors.warning}25` },
    error: { backgroundColor: `${colors.error}25` },
    text: { ...typography.caption, lineHeight: 20, color: colors.text },
  }),
);
