/*
 * Builds the text and button styles of the debug views from the theme's colours; `code` is
 * monospaced so that UUIDs line up, and buttons wrap onto further rows.
 */
import { StyleSheet } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

export const useDebugStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    text: { ...typography.caption, color: colors.textSecondary },
    code: { ...typography.small, fontFamily: 'monospace', color: colors.text },
    buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  }),
);
