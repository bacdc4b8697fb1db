import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { formatRelativeTime } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { type SyncStatus, syncDotColor, syncStatusText } from './syncStatus';

interface Props {
  /** Without the last sync and the number of waiting changes. */
  compact?: boolean;
  /** Only the dot, and whether the device is online. */
  iconOnly?: boolean;
  onPress?: () => void;
}

/** How the device and its changes stand to the server. */
export function SyncStatusIndicator({ compact = false, iconOnly = false, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const status = useStore(
    useShallow(
      (state): SyncStatus => ({
        isOnline: state.isOnline,
        isSyncing: state.isSyncing,
        lastSyncAt: state.lastSyncAt,
        pendingChangesCount: state.pendingChangesCount,
        hasSyncError: state.hasSyncError,
        pendingChangesWarning: state.pendingChangesWarning,
        pendingChangesDataLoss: state.pendingChangesDataLoss,
      }),
    ),
  );
  const { isOnline, lastSyncAt, pendingChangesCount: pending } = status;
  const text = syncStatusText(status, t);
  const lastSync = lastSyncAt && formatRelativeTime(lastSyncAt);
  const label = [
    text,
    lastSync && t('common.labelled', { label: t('sync.lastSync'), value: lastSync }),
    onPress && pending > 0 && t('sync.pendingChangesCount', { count: pending }),
  ];

  const dot = <View style={[styles.dot, { backgroundColor: syncDotColor(status, colors) }]} />;
  const content = iconOnly ? (
    <>
      {dot}
      <Text style={styles.connection}>{t(isOnline ? 'common.online' : 'common.offline')}</Text>
    </>
  ) : (
    <>
      {dot}
      <View>
        <Text style={compact ? styles.compactText : styles.text}>{text}</Text>
        {lastSync && !compact && (
          <Text style={styles.lastSync}>
            {t('common.labelled', { label: t('sync.lastSync'), value: lastSync })}
          </Text>
        )}
      </View>
      {pending > 0 && !compact && <Text style={styles.count}>{pending}</Text>}
    </>
  );
  const look = [styles.line, !iconOnly && styles.pill, compact && styles.compactPill];
  const spoken = { 'aria-label': label.filter(Boolean).join(', '), testID: 'sync-status' };
  if (!onPress) {
    return (
      <View accessible role="img" {...spoken} style={look}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      accessibilityHint={t('spoken.viewSync')}
      {...spoken}
      onPress={onPress}
      style={({ pressed }) => [look, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    pill: {
      gap: spacing.sm,
      minHeight: 44,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    compactPill: { gap: 6, paddingHorizontal: spacing.sm },
    pressed: { opacity: 0.7 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    connection: { fontSize: 11, fontWeight: typography.weights.medium, color: colors.text },
    text: { ...typography.small, color: colors.text },
    compactText: { fontSize: 11, color: colors.text },
    lastSync: { fontSize: 11, color: colors.textSecondary },
    count: {
      ...typography.badge,
      minWidth: 18,
      paddingHorizontal: spacing.xs,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      color: colors.textDark,
      backgroundColor: colors.warning,
    },
  }),
);
