import IconCalendar from '@tabler/icons-react-native/IconCalendar';
import IconHeartRateMonitor from '@tabler/icons-react-native/IconHeartRateMonitor';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import { syncManager } from '@/server/syncManager';
import { APP_VERSION } from '@/shared/config';
import { logger } from '@/shared/logger';
import type { PendingConsentRequest } from '@/shared/syncConflict';
import { ActionButton } from '@/ui/components/ActionButton';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { NoticeBox } from '../components/NoticeBox';
import { ConsentDialog } from './ConsentDialog';
import { giveConsents } from './changeConsent';

const SYNC_DELAY_MS = 500;

const texts = {
  health_data: { title: 'healthTitle', description: 'healthDescription' },
  cycle_data: { title: 'cycleTitle', description: 'cycleDescription' },
} as const;
const unknownTexts = { title: 'title', description: 'description' } as const;

const dataTypeKeys: Record<string, TextKey> = {
  daily_sleep: 'health.dataTypes.sleep',
  fitness_metric: 'health.dataTypes.fitnessMetrics',
  female_cycle: 'cycle.dataTypes.cycle',
  female_cycle_bbt: 'cycle.dataTypes.bbt',
};

/** The server has refused records for want of a consent. They wait on the device. */
export function ConsentRequiredModal({ request }: { request: PendingConsentRequest | null }) {
  return request && <OpenDialog request={request} />;
}

function OpenDialog({ request }: { request: PendingConsentRequest }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { consentType, blockedItemCount, blockedTypes } = request;
  const { isBusy, hasFailed, grant, postpone } = useAnswer(request);
  const keys = texts[consentType] ?? unknownTexts;
  const title = t(`consent.syncRequired.${keys.title}`);
  const Icon = consentType === 'health_data' ? IconHeartRateMonitor : IconCalendar;
  return (
    <ConsentDialog
      visible
      ignoresTapsOutside
      onClose={postpone}
      icon={<Icon size={40} color={colors.textAccent} />}
      title={title}
      description={t(`consent.syncRequired.${keys.description}`, { count: blockedItemCount })}
      buttons={
        <>
          {hasFailed && <NoticeBox isAlert tone="error" text={t('consent.grantFailed')} />}
          <ActionButton
            label={t('consent.syncRequired.grantConsent')}
            isBusy={isBusy}
            onPress={grant}
          />
          <ActionButton
            look="plain"
            label={t('consent.syncRequired.later')}
            disabled={isBusy}
            onPress={postpone}
          />
        </>
      }
    >
      <View style={styles.blocked}>
        <Text style={styles.blockedTitle}>{t('consent.syncRequired.blockedData')}</Text>
        {blockedTypes.map((type) => (
          <Text key={type} style={styles.blockedType}>
            {`•  ${dataTypeKeys[type] ? t(dataTypeKeys[type]) : type}`}
          </Text>
        ))}
      </View>
      <NoticeBox tone="accent" text={t('consent.syncRequired.dataPreserved')} />
    </ConsentDialog>
  );
}

function useAnswer({ consentType }: PendingConsentRequest) {
  const [isBusy, setIsBusy] = useState(false);
  const [hasFailed, setHasFailed] = useState(false);

  const grant = async () => {
    setIsBusy(true);
    setHasFailed(false);
    try {
      if (!(await giveConsents([{ type: consentType }], APP_VERSION))) return;
      const { clearSuppressedConsentPrompt, clearPendingConsentRequest } = useStore.getState();
      clearSuppressedConsentPrompt(consentType);
      clearPendingConsentRequest();
      setTimeout(() => void syncManager.forceSync(), SYNC_DELAY_MS);
    } catch (error) {
      logger.error('[ConsentRequiredModal] Failed to grant consent:', error);
      setHasFailed(true);
    }
    setIsBusy(false);
  };

  /** Asks no more for this kind until the app starts anew. */
  const postpone = () => {
    const { suppressConsentPrompt, clearPendingConsentRequest } = useStore.getState();
    suppressConsentPrompt(consentType);
    clearPendingConsentRequest();
  };

  return { isBusy, hasFailed, grant, postpone };
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    blocked: {
      gap: spacing.xs,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    blockedTitle: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    blockedType: { ...typography.caption, color: colors.text },
  }),
);
