import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useResponsive } from '@/ui/responsive';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  visible: boolean;
  hide: () => void;
}

/** Between a screen's header and its list; takes what `useRefreshFailedNotice` gives. */
export function RefreshFailedNotice({ visible, hide }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet, contentMaxWidth } = useResponsive();
  const isOnline = useStore((state) => state.isOnline);
  if (!visible) return null;
  return (
    <View
      style={[
        styles.column,
        { maxWidth: contentMaxWidth, paddingHorizontal: isTablet ? spacing.lg : spacing.md },
      ]}
    >
      <View {...spokenAlert} style={styles.strip}>
        <Text numberOfLines={2} style={styles.message}>
          {t(isOnline ? 'common.refreshFailed' : 'common.refreshFailedOffline')}
        </Text>
        <Pressable role="button" onPress={hide} style={styles.dismiss}>
          <Text style={styles.dismissText}>{t('common.dismiss')}</Text>
        </Pressable>
      </View>
    </View>
  );
}

/** How far around its text the button can be touched. */
const DISMISS_REACH = 12;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { alignSelf: 'center', width: '100%', marginBottom: spacing.sm },
    strip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.warning}20`,
    },
    message: { flex: 1, fontSize: 13, color: colors.text },
    dismiss: { padding: DISMISS_REACH, margin: -DISMISS_REACH },
    dismissText: {
      fontSize: 13,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
  }),
);
