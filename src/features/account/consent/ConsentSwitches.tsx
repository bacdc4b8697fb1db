import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { fetchConsentStatus } from '@/server/auth/consentStatus';
import { logger } from '@/shared/logger';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { SettingsSwitch } from '../components/SettingsRow';
import { ConsentWithdrawalModal } from './ConsentWithdrawalModal';
import { useConsentSwitches } from './useConsentSwitches';

const LOG_PREFIX = '[SettingsScreen]';

/** What may be synchronised, beside the other choices about it. */
export function ConsentSwitches() {
  const { t } = useTranslation();
  const isOnline = useStore((state) => state.isOnline);
  const { switchFor, withdrawal } = useConsentSwitches(LOG_PREFIX, useOneAtATime());
  useFocusEffect(useCallback(() => void refresh(), []));

  const health = switchFor('health_data');
  const cycle = switchFor('cycle_data');
  return (
    <>
      <SettingsSwitch
        {...health}
        disabled={health.disabled || !isOnline}
        title={t('settings.healthDataConsent')}
        description={t('settings.healthDataConsentDesc')}
      />
      <SettingsSwitch
        {...cycle}
        disabled={cycle.disabled || !isOnline}
        title={t('settings.cycleDataConsent')}
        description={t('settings.cycleDataConsentDesc')}
      />
      <ConsentWithdrawalModal {...withdrawal} />
    </>
  );
}

/** Another device may have changed them. */
async function refresh(): Promise<void> {
  if (!useStore.getState().isOnline) return;
  try {
    await fetchConsentStatus();
  } catch (error) {
    logger.warn(`${LOG_PREFIX} Failed to refresh consent status:`, error);
  }
}
