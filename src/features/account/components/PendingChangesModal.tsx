import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { PendingChange } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { syncManager } from '@/server/syncManager';
import { groupBy } from '@/shared/groupBy';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { keptText } from '../records/reasonText';
import { kindName, recordTitle } from '../records/recordTexts';
import { NoticeBox } from './NoticeBox';

interface Props {
  visible: boolean;
  onClose: () => void;
}

/** More than these nobody reads; the count stands in the title. */
const MAX_SHOWN = 100;

/** What waits for the server, the latest first; above the rest what it has left here, by kind and reason. */
export function PendingChangesModal({ visible, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const count = useStore((state) => state.pendingChangesCount);
  const { changes, recoveryEnd } = usePendingChanges(visible && count > 0);
  const { isBusy, failure, diagnose } = useDiagnosis();
  const context = { t, state: useStore.getState() };
  const reasonOf = ({ type, keptFor }: PendingChange) => {
    const value = keptText(t, keptFor, recoveryEnd);
    return value && t('common.labelled', { label: kindName(t, type), value });
  };
  const groups = [...groupBy(changes ?? [], reasonOf)].sort(
    ([one], [other]) => Number(!one) - Number(!other),
  );
  return (
    <FormModal
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('sync.pendingChangesCount', { count })}
      footer={
        count > 0 && (
          <ActionButton
            look="plain"
            label={t('records.diagnose')}
            isBusy={isBusy}
            onPress={diagnose}
          />
        )
      }
    >
      {failure && (
        <View style={styles.group}>
          <NoticeBox isAlert tone="error" text={failure} />
        </View>
      )}
      {changes === null && <Text style={styles.about}>{t('common.loadFailed')}</Text>}
      {groups.map(([reason, alike]) => (
        <View key={reason} style={styles.group}>
          {reason && (
            <NoticeBox
              tone="warning"
              text={alike.length > 1 ? `${reason} (${alike.length})` : reason}
            />
          )}
          {alike.slice(0, MAX_SHOWN).map(({ type, id, action, data }) => (
            <View key={`${type} ${id}`} style={styles.change}>
              <Text
                style={styles.about}
              >{`${kindName(t, type)} · ${t(`records.actions.${action}`)}`}</Text>
              <Text style={styles.title}>{recordTitle(context, type, data)}</Text>
            </View>
          ))}
        </View>
      ))}
    </FormModal>
  );
}

/** A synchronisation, after which each change says why it is still here, unless it failed as a whole. */
function useDiagnosis() {
  const { t } = useTranslation();
  const [failure, setFailure] = useState<string | null>(null);
  const { isBusy, run } = useOneAtATime();
  const diagnose = () =>
    run('[SettingsScreen] Diagnose failed:', 'common.error', async () => {
      setFailure(null);
      const { success } = await syncManager.forceSync();
      const { isOnline, lastSyncErrorMessage } = useStore.getState();
      if (success) return;
      setFailure(
        isOnline ? (lastSyncErrorMessage ?? t('sync.syncFailed')) : t('sync.connectToSync'),
      );
    });
  return { isBusy, failure, diagnose };
}

interface Waiting {
  /** Null when the queue can't be read. */
  changes: readonly PendingChange[] | null;
  recoveryEnd: Date | null;
}

function usePendingChanges(isWanted: boolean): Waiting {
  const [waiting, setWaiting] = useState<Waiting>({ changes: [], recoveryEnd: null });
  const isSyncing = useStore((state) => state.isSyncing);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each synchronisation may tell why something waits
  useEffect(() => {
    if (!isWanted) return;
    const read = async () => {
      const queue = await storage.getPendingChanges();
      setWaiting({ changes: queue.reverse(), recoveryEnd: await storage.recoveryEnd() });
    };
    read().catch((error) => {
      logger.error('[SettingsScreen] Failed to get pending changes details:', error);
      setWaiting({ changes: null, recoveryEnd: null });
    });
  }, [isWanted, isSyncing]);
  return waiting;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    group: { marginBottom: spacing.md },
    change: {
      gap: 2,
      paddingVertical: spacing.sm,
      borderBottomWidth: 1,
      borderBottomColor: colors.border,
    },
    about: { ...typography.caption, color: colors.textSecondary },
    title: { ...typography.body, color: colors.text },
  }),
);
