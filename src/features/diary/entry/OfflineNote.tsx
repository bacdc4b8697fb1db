import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** What becomes of an entry that is saved without a network. */
export function OfflineNote() {
  const { t } = useTranslation();
  const styles = useStyles();
  const isOnline = useStore((state) => state.isOnline);
  if (isOnline) return null;
  return (
    <Text {...spokenStatus} style={styles.note}>
      {t('diary.offlineWillSync')}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    note: {
      ...typography.caption,
      overflow: 'hidden',
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      textAlign: 'center',
      color: colors.text,
      backgroundColor: colors.primaryLight,
    },
  }),
);
