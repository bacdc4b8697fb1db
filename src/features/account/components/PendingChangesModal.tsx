import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { PendingChange } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { formatDate } from '@/shared/dateFormat';
import { logger } from '@/shared/logger';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { kindName, recordTitle } from '../records/recordTexts';

interface Props {
  visible: boolean;
  onClose: () => void;
}

/** More than these nobody reads; the count stands in the title. */
const MAX_SHOWN = 100;

/** What waits for the server, the latest first. */
export function PendingChangesModal({ visible, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const count = useStore((state) => state.pendingChangesCount);
  const { changes, recoveryEnd } = usePendingChanges(visible && count > 0);
  const context = { t, state: useStore.getState() };
  return (
    <FormModal
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('sync.pendingChangesCount', { count })}
    >
      {changes === null && <Text style={styles.about}>{t('common.loadFailed')}</Text>}
      {changes?.slice(0, MAX_SHOWN).map(({ type, id, action, data, isAwaiting }) => (
        <View key={`${type} ${id}`} style={styles.change}>
          <Text
            style={styles.about}
          >{`${kindName(t, type)} · ${t(`records.actions.${action}`)}`}</Text>
          <Text style={styles.title}>{recordTitle(context, type, data)}</Text>
          {isAwaiting && recoveryEnd && (
            <Text style={styles.about}>
              {t('records.awaitsOwner', { date: formatDate(recoveryEnd) })}
            </Text>
          )}
        </View>
      ))}
    </FormModal>
  );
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
