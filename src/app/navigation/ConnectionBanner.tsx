import IconCloudDownload from '@tabler/icons-react-native/IconCloudDownload';
import IconWifiOff from '@tabler/icons-react-native/IconWifiOff';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useAreRecordsArriving } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { useIsLasting } from '@/ui/hooks/useIsLasting';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

/** Most squads are there before anybody could read of it. */
const ARRIVING_SHOWN_AFTER_MS = 2000;

/**
 * Why something may be missing: no network, or a first synchronisation that still runs. It sits on the
 * edge of the tab bar, between its icons and the screen: a header's title stays readable.
 */
export function ConnectionBanner() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isLandscape } = useResponsive();
  const isOnline = useStore((state) => state.isOnline);
  const count = useStore((state) => state.pendingChangesCount);
  const areArriving = useIsLasting(useAreRecordsArriving(), ARRIVING_SHOWN_AFTER_MS);
  if (isOnline && !areArriving) return null;
  const Icon = isOnline ? IconCloudDownload : IconWifiOff;
  return (
    <View role="alert" aria-live="polite" style={isLandscape ? styles.atTop : styles.onEdge}>
      <View style={isLandscape ? styles.inSidebar : styles.pill}>
        <Icon size={isLandscape ? 16 : 12} color={colors.warning} />
        <Text
          numberOfLines={isLandscape ? 4 : 1}
          style={[styles.text, isLandscape && styles.narrow]}
        >
          {t(isOnline ? 'sync.arriving' : 'sync.offline')}
        </Text>
        {!isOnline && count > 0 && <Text style={[styles.text, styles.count]}>{`· ${count}`}</Text>}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    onEdge: {
      position: 'absolute',
      top: -12,
      right: 0,
      left: 0,
      alignItems: 'center',
      pointerEvents: 'none',
    },
    // Out of the tabs' flow: they must not move below a finger.
    atTop: { position: 'absolute', top: spacing.xs, right: 0, left: 0, alignItems: 'center' },
    pill: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      height: 22,
      paddingHorizontal: 10,
      borderWidth: 1,
      borderColor: colors.warning,
      borderRadius: 999,
      backgroundColor: colors.surface,
    },
    inSidebar: {
      alignItems: 'center',
      width: 60,
      paddingVertical: spacing.xs,
      borderWidth: 1,
      borderColor: colors.warning,
      borderRadius: 6,
      backgroundColor: colors.surface,
    },
    text: { ...typography.small, fontWeight: typography.weights.semibold, color: colors.text },
    narrow: { fontSize: 9, textAlign: 'center' },
    count: { color: colors.textSecondary },
  }),
);
