import { useTranslation } from 'react-i18next';
import { syncManager } from '@/server/syncManager';
import { APP_VERSION } from '@/shared/config';
import { logger } from '@/shared/logger';
import { type ConsentType, REQUIRED_CONSENT_TYPES } from '../model/consents';
import { giveConsents } from './changeConsent';
import { PolicySheet } from './PolicySheet';

interface Props {
  visible: boolean;
  missingConsents: readonly ConsentType[];
}

/** Holds up a user who has not agreed to what the app can't be used without. */
export function InitialConsentCheckModal({ visible, missingConsents }: Props) {
  const { t } = useTranslation();
  const accept = async (types: ConsentType[]) => {
    const consents = types.map((type) => ({ type }));
    if (!(await giveConsents(consents, APP_VERSION))) return;
    logger.info('[App] Required consent granted, clearing missing consent state');
    void syncManager.forceSync();
  };
  return (
    <PolicySheet
      visible={visible}
      title={t('consent.consentRequired')}
      description={t('consent.consentRequiredDescription')}
      policies={missingConsents
        .filter((type) => REQUIRED_CONSENT_TYPES.includes(type))
        .map((type) => ({ type }))}
      warning={t('consent.requiredToUseApp')}
      onAccept={accept}
      failureText={t('consent.grantFailed')}
      logTag="[InitialConsentCheckModal]"
    />
  );
}
