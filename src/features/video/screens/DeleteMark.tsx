import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** Deletes the selected drawing. */
export function DeleteMark({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={t('videoAnalyzer.deleteSelected')}
      onPress={() => {
        haptics.warning();
        onPress();
      }}
      style={styles.badge}
    >
      <Text style={styles.text}>{t('videoAnalyzer.delete')}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      position: 'absolute',
      top: spacing.sm,
      right: spacing.sm,
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.full,
      backgroundColor: colors.error,
    },
    text: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.background,
    },
  }),
);
