import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** Warns that edits pile up on the device, or that some were lost, and offers to synchronise. */
export function PendingChangesWarningBanner({ onSyncPress }: { onSyncPress?: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isWarning = useStore((state) => state.pendingChangesWarning);
  const lost = useStore((state) => state.pendingChangesDataLoss);
  const waiting = useStore((state) => state.pendingChangesCount);
  const canSync = useStore((state) => state.isOnline && !state.isSyncing);
  if (!isWarning && lost === 0) return null;
  const hasLoss = lost > 0;
  const color = hasLoss ? colors.error : colors.warning;
  return (
    <View
      role="alert"
      style={[styles.strip, { backgroundColor: `${color}20`, borderBottomColor: `${color}40` }]}
    >
      <WarningIcon size={20} color={color} />
      <View style={styles.texts}>
        <Text style={[styles.title, { color }]}>
          {t(hasLoss ? 'sync.dataLossTitle' : 'sync.pendingWarningTitle')}
        </Text>
        <Text style={styles.message}>
          {hasLoss
            ? t('sync.dataLossMessage', { count: lost })
            : t('sync.pendingWarningMessage', { count: waiting })}
        </Text>
      </View>
      {canSync && onSyncPress && (
        <Pressable role="button" onPress={onSyncPress} style={styles.button}>
          <RefreshIcon size={16} color={colors.textAccent} />
          <Text style={styles.buttonText}>{t('sync.syncNow')}</Text>
        </Pressable>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    strip: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'flex-end',
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderBottomWidth: 1,
    },
    // Where a long button would leave less, it goes below.
    texts: { flexGrow: 1, flexShrink: 1, flexBasis: 190 },
    title: { ...typography.caption, fontWeight: typography.weights.bold },
    message: { ...typography.caption, color: colors.textSecondary },
    button: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 48,
      paddingHorizontal: 12,
      borderRadius: borderRadius.sm,
      backgroundColor: `${colors.primary}20`,
    },
    buttonText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);
