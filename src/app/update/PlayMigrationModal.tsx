import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { syncManager } from '@/server/syncManager';
import { openStore } from '@/server/versionCheck';
import { AppModal } from '@/ui/components/AppModal';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { DialogButton } from './DialogButton';

/** For copies that must come from the store from now on: what waits is sent before they are removed. */
export function PlayMigrationModal({ playStoreUrl }: { playStoreUrl: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const count = useStore((state) => state.pendingChangesCount);
  const isOnline = useStore((state) => state.isOnline);
  const [isBusy, setIsBusy] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);
  // While the queue can't be read, something may be in it.
  const [isCounted, setIsCounted] = useState(false);

  useEffect(() => {
    void syncManager.updatePendingChangesCount().then(setIsCounted);
  }, []);

  const send = async () => {
    setIsBusy(true);
    setHasFailed(false);
    const { success } = await syncManager.forceSync();
    setIsCounted(await syncManager.updatePendingChangesCount());
    setHasFailed(!success);
    setIsBusy(false);
  };

  return (
    <AppModal visible placement="full" label={t('appMigration.title')}>
      <View style={styles.screen}>
        <Text role="heading" style={styles.title}>
          {t('appMigration.title')}
        </Text>
        <Text style={styles.text}>{t('appMigration.explanation')}</Text>
        <View style={styles.card}>
          {isCounted && count === 0 ? (
            <>
              <Text style={styles.text}>{t('appMigration.uninstallFirst')}</Text>
              <DialogButton
                label={t('appMigration.openPlayStore')}
                onPress={() => openStore(playStoreUrl)}
              />
            </>
          ) : (
            <>
              <Text style={styles.text}>
                {t('appMigration.pendingWarning', { count: Math.max(count, 1) })}
              </Text>
              {isOnline ? (
                <DialogButton label={t('appMigration.syncNow')} isBusy={isBusy} onPress={send} />
              ) : (
                <Text style={styles.text}>{t('appMigration.offline')}</Text>
              )}
              {hasFailed && (
                <Text {...spokenAlert} style={styles.failure}>
                  {t('appMigration.syncFailed')}
                </Text>
              )}
            </>
          )}
        </View>
      </View>
    </AppModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    screen: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.md,
      padding: spacing.lg,
      backgroundColor: colors.background,
    },
    title: { ...typography.h2, textAlign: 'center', color: colors.text },
    text: { ...typography.body, maxWidth: 450, textAlign: 'center', color: colors.text },
    card: {
      alignItems: 'center',
      gap: spacing.md,
      width: '100%',
      maxWidth: 500,
      padding: spacing.lg,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    failure: { ...typography.caption, color: colors.textError },
  }),
);
