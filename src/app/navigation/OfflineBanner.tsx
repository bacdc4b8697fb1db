import IconWifiOff from '@tabler/icons-react-native/IconWifiOff';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStore } from '@/data/store/useStore';

import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

/** Over every screen, in nobody's way. */
export function OfflineBanner() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const insets = useSafeAreaInsets();
  const isOnline = useStore((state) => state.isOnline);
  const count = useStore((state) => state.pendingChangesCount);
  if (isOnline) return null;
  return (
    <View role="alert" aria-live="polite" style={[styles.pill, { marginTop: insets.top + 4 }]}>
      <IconWifiOff size={12} color={colors.warning} />
      <Text numberOfLines={1} style={styles.text}>
        {t('sync.offline')}
      </Text>
      {count > 0 && <Text style={[styles.text, styles.count]}>{`· ${count}`}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    pill: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'center',
      gap: 6,
      paddingHorizontal: 10,
      paddingVertical: spacing.xs,
      borderWidth: 1,
      borderColor: colors.warning,
      borderRadius: 999,
      backgroundColor: colors.surface,
      opacity: 0.94,
    },
    text: { ...typography.small, fontWeight: typography.weights.semibold, color: colors.text },
    count: { color: colors.textSecondary },
  }),
);
