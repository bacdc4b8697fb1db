import { StyleSheet } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** What the fields of a form have in common, whether one writes in them or presses them. */
export const useFieldStyles = makeStyles((colors) => {
  const box = {
    minHeight: 52,
    paddingHorizontal: spacing.md,
    borderRadius: borderRadius.md,
    borderWidth: 1,
    borderColor: colors.surfaceLight,
    backgroundColor: colors.surface,
  } as const;
  return StyleSheet.create({
    field: { gap: spacing.xs },
    label: { ...typography.caption, color: colors.textSecondary },
    input: { ...typography.body, ...box, paddingVertical: spacing.sm, color: colors.text },
    button: { ...box, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  });
});
