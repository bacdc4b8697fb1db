/*
 * Renders the translated word for "required" as a small uppercase badge on the warning colour.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** Marks a consent without which nobody can use the app. */
export function RequiredBadge() {
  const { t } = useTranslation();
  const styles = useStyles();
  return <Text style={styles.badge}>{t('consent.required')}</Text>;
}

/**
 * Hiding the overflow clips the background to the rounded corners, which text on iOS needs. The
 * alignSelf keeps the badge as wide as its word in a column.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      ...typography.badge,
      alignSelf: 'flex-start',
      overflow: 'hidden',
      paddingHorizontal: spacing.sm,
      paddingVertical: 3,
      borderRadius: borderRadius.sm,
      textTransform: 'uppercase',
      color: colors.textDark,
      backgroundColor: colors.warning,
    },
  }),
);
