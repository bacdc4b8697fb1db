import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

const HEALTH_COLOR = '#FF2D55';

/** Marks an activity that came from the phone's health store. */
export function ImportedBadge() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.badge}>
      <IconHeart size={12} color={HEALTH_COLOR} />
      <Text style={styles.text}>{t('health.workouts.imported')}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'flex-start',
      gap: spacing.xs,
      paddingHorizontal: spacing.sm,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      backgroundColor: `${HEALTH_COLOR}20`,
    },
    text: { ...typography.small, color: colors.text },
  }),
);
