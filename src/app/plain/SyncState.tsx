import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useSyncStatus } from '@/data/store/selectors';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { formatRelativeTime } from '../shared/dateFormat';

/** How the device stands to the server. */
export function SyncState() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isOnline, isSyncing, lastSyncAt, pendingChangesCount, ...status } = useSyncStatus();
  const { hasSyncError, lastSyncErrorMessage, syncConflicts } = status;

  const [state, color] = !isOnline
    ? ['sync.offline', colors.warning]
    : isSyncing
      ? ['sync.syncing', colors.info]
      : hasSyncError
        ? ['sync.syncFailed', colors.error]
        : ['sync.connected', colors.success];
  return (
    <View role="status" style={styles.card}>
      <View style={styles.line}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text style={styles.state}>{t(state)}</Text>
        {lastSyncAt && (
          <Text style={styles.detail}>
            {`${t('sync.lastSync')} · ${formatRelativeTime(lastSyncAt)}`}
          </Text>
        )}
      </View>
      {pendingChangesCount > 0 && (
        <Text style={styles.waiting}>
          {t('sync.pendingChangesCount', { count: pendingChangesCount })}
        </Text>
      )}
      {syncConflicts.length > 0 && (
        <Text style={styles.waiting}>
          {t('sync.conflictsCount', { count: syncConflicts.length })}
        </Text>
      )}
      {hasSyncError && lastSyncErrorMessage && (
        <Text style={styles.detail}>{lastSyncErrorMessage}</Text>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.xs,
      marginBottom: spacing.md,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.border,
    },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    state: { ...typography.caption, flexGrow: 1, color: colors.text },
    detail: { ...typography.small, color: colors.textSecondary },
    waiting: { ...typography.caption, color: colors.warning },
  }),
);
