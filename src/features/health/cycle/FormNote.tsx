/*
 * Renders a small padded box for a form, with an optional title above the text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** What the user may want to know, below the fields. */
export function FormNote({ title, text }: { title?: string; text: string }) {
  const styles = useStyles();
  return (
    <View style={styles.box}>
      {title && <Text style={styles.title}>{title}</Text>}
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/**
 * A hook, because the colours are handed in by the theme. FormNote can use it although it is
 * declared further down: the call happens on rendering, when this constant already exists.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    box: {
      gap: spacing.xs,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.caption, color: colors.textSecondary },
  }),
);
