/*
 * Draws a notice that the templates shown are kept ones, with a text that depends on whether the
 * device is online or the refresh failed for another reason.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** Above templates that may have changed since. */
export function StaleNotice({ isOnline }: { isOnline: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Text {...spokenAlert} style={styles.notice}>
      {t(
        isOnline
          ? 'diary.templates.showingCachedAfterError'
          : 'diary.templates.showingCachedOffline',
      )}
    </Text>
  );
}

/**
 * The `20` behind the colour is a hexadecimal opacity, 32 of 255 or about 13%, so `colors.warning`
 * has to be written as `#rrggbb`.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    notice: {
      overflow: 'hidden',
      marginBottom: spacing.md,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      ...typography.caption,
      color: colors.text,
      backgroundColor: `${colors.warning}20`,
    },
  }),
);
