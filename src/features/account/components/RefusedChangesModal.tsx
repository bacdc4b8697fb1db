import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { RefusedChange } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { boutOfRefused, sendRefused } from '@/features/shooting/refusedShootings';
import { shareText } from '@/platform/shareText';
import { confirm, tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { closeSyncQuestions } from '@/shared/syncQuestions';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { Card } from '@/ui/components/Card';
import { FormModal } from '@/ui/components/FormModal';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { type RefusedText, refusedText } from '../records/refusedText';

/** What the server will never take, for whoever wrote it: to read, to pass on, or to delete. */
export function RefusedChangesModal() {
  const { t } = useTranslation();
  const styles = useStyles();
  const changes = useStore((state) => state.refusedChanges);
  const state = useStore.getState();
  useEffect(() => {
    // The sign has done its work.
    storage.markRefusedChangesRead().catch((error) => logger.warn('[Refused] Not marked:', error));
  }, []);

  const remove = async (change: RefusedChange) => {
    const isSure = await confirm({
      title: t('common.delete'),
      message: t('records.refusedDelete'),
      confirmText: t('common.delete'),
      isDestructive: true,
    });
    if (!isSure) return;
    await orTell('[Refused] Not deleted:', 'common.deleteFailed', () =>
      storage.deleteRefusedChange(change),
    );
  };

  const send = (change: RefusedChange) =>
    orTell('[Refused] Not sent:', 'common.saveFailed', () => sendRefused(change));

  return (
    <FormModal
      hideSave
      visible={changes.length > 0}
      onClose={closeSyncQuestions}
      title={t('records.refusedTitle')}
    >
      <View style={styles.list}>
        <Text style={styles.hint}>{t('records.refusedHint')}</Text>
        {[...changes].reverse().map((change) => (
          <RefusedCard
            key={`${change.type} ${change.id} ${change.timestamp}`}
            text={refusedText({ t, state }, change)}
            onSend={boutOfRefused(state, change) && (() => send(change))}
            onDelete={() => remove(change)}
          />
        ))}
      </View>
    </FormModal>
  );
}

interface CardProps {
  text: RefusedText;
  /** Where the server would take it by now. */
  onSend: (() => void) | null;
  onDelete: () => void;
}

function RefusedCard({ text, onSend, onDelete }: CardProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const share = async () => {
    const lines = text.fields.map(({ label, value }) => t('common.labelled', { label, value }));
    await orTell('[Refused] Not shared:', 'errors.title', async () => {
      const way = await shareText([text.title, ...lines].join('\n'));
      if (way === 'copied') tellSuccess(t('records.refusedCopied'));
    });
  };
  return (
    <Card>
      <Text role="heading" style={styles.title}>
        {text.title}
      </Text>
      <Text style={styles.hint}>{onSend ? t('sync.mayBeSentAgain') : text.reason}</Text>
      {text.fields.map(({ label, value }) => (
        <View key={label}>
          <Text style={styles.label}>{label}</Text>
          <Text selectable style={styles.value}>
            {value}
          </Text>
        </View>
      ))}
      {onSend && <ActionButton label={t('sync.sendShots')} onPress={onSend} />}
      <ButtonRow>
        {text.fields.length > 0 && (
          <ActionButton look="choice" label={t('common.share')} onPress={share} />
        )}
        <ActionButton look="remove" label={t('common.delete')} onPress={onDelete} />
      </ButtonRow>
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    list: { gap: spacing.md },
    hint: { ...typography.caption, color: colors.textSecondary },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    label: { ...typography.small, color: colors.textSecondary },
    value: { ...typography.body, color: colors.text },
  }),
);
