import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** For the headers of lists, while the device is offline. */
export function OfflineBadge({ isTablet = false }: { isTablet?: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={[styles.badge, isTablet && styles.badgeTablet]}>
      <Text style={[styles.text, isTablet && styles.textTablet]}>{t('sync.offline')}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      paddingHorizontal: spacing.sm,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.sm,
      backgroundColor: colors.warning,
    },
    badgeTablet: { paddingHorizontal: spacing.md, paddingVertical: spacing.sm },
    text: {
      fontSize: typography.sizes.sm,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
    textTablet: { fontSize: typography.sizes.md },
  }),
);
