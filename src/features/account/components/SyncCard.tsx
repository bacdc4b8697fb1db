import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { formatClock, formatDate } from '@/shared/dateFormat';
import { askAboutConflicts, showRefusedChanges } from '@/shared/syncQuestions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ConsentSwitches } from '../consent/ConsentSwitches';
import { useSyncTools } from '../sync/useSyncTools';
import { PendingChangesModal } from './PendingChangesModal';
import { SettingsCard } from './SettingsCard';
import { SettingsRow, SettingsSwitch } from './SettingsRow';

export function SyncCard() {
  const { t } = useTranslation();
  const pendingCount = useStore((state) => state.pendingChangesCount);
  const asideCount = useStore((state) => state.pendingChangesDataLoss);
  const conflictCount = useStore((state) => state.syncConflicts.length);
  const refusedCount = useStore((state) => state.refusedChanges.length);
  const [isListOpen, setIsListOpen] = useState(false);
  const { isOnline, isSyncing, offlineOnlyMode } = useStore(
    useShallow(({ isOnline, isSyncing, offlineOnlyMode }) => ({
      isOnline,
      isSyncing,
      offlineOnlyMode,
    })),
  );
  const tools = useSyncTools();
  const isBusy = isSyncing || tools.isSyncing;

  const setOfflineOnly = async (isOn: boolean) => {
    useStore.getState().setOfflineOnlyMode(isOn);
    await storage.setOfflineOnlyMode(isOn);
  };

  return (
    <SettingsCard title={t('settings.dataAndSync')}>
      <ConnectionState />
      {conflictCount > 0 && (
        <SettingsRow
          hasChevron
          isWarning
          title={t('sync.conflictsCount', { count: conflictCount })}
          onPress={askAboutConflicts}
        />
      )}
      {refusedCount > 0 && (
        <SettingsRow
          hasChevron
          isWarning
          title={t('records.refusedCount', { count: refusedCount })}
          onPress={showRefusedChanges}
        />
      )}
      {asideCount > 0 && (
        <SettingsRow isWarning title={t('sync.dataLoss', { count: asideCount })} />
      )}
      {pendingCount > 0 && (
        <SettingsRow
          hasChevron
          isWarning
          title={t('sync.pendingChangesCount', { count: pendingCount })}
          onPress={() => setIsListOpen(true)}
        />
      )}
      <SettingsSwitch
        title={t('settings.offlineOnlyMode')}
        description={t('settings.offlineOnlyModeDescription')}
        value={offlineOnlyMode}
        onValueChange={setOfflineOnly}
      />
      <ConsentSwitches />
      <SettingsRow
        title={t(isBusy ? 'sync.syncing' : 'settings.syncNow')}
        disabled={isBusy || !isOnline}
        onPress={tools.sync}
      />
      <SettingsRow
        title={t('settings.forceFullSync')}
        description={t('settings.forceFullSyncHint')}
        disabled={isBusy || !isOnline}
        onPress={tools.forceFullSync}
      />
      {pendingCount > 0 && (
        <SettingsRow
          isDestructive
          title={t('settings.clearPendingChanges')}
          description={t('settings.clearPendingChangesHint')}
          onPress={tools.clearPendingChanges}
        />
      )}
      <PendingChangesModal visible={isListOpen} onClose={() => setIsListOpen(false)} />
    </SettingsCard>
  );
}

function ConnectionState() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isOnline = useStore((state) => state.isOnline);
  const lastSyncAt = useStore((state) => state.lastSyncAt);
  return (
    <View style={styles.state}>
      <View style={styles.connection}>
        <View style={[styles.dot, { backgroundColor: isOnline ? colors.success : colors.error }]} />
        <Text style={styles.text}>{t(isOnline ? 'sync.connected' : 'sync.offline')}</Text>
      </View>
      {lastSyncAt && (
        <Text style={styles.lastSync}>
          {t('common.labelled', {
            label: t('settings.lastSync'),
            value: `${formatDate(lastSyncAt)} ${formatClock(lastSyncAt)}`,
          })}
        </Text>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    state: { gap: spacing.xs, padding: spacing.md },
    connection: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    text: { ...typography.body, color: colors.text },
    lastSync: { ...typography.caption, color: colors.textSecondary },
  }),
);
