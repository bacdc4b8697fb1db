import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { tellSuccess } from '@/shared/dialogs';
import type { OneAtATime } from '@/ui/hooks/useOneAtATime';
import { type ConsentType, DATA_DELETION_CONSENT_TYPES } from '../model/consents';
import { grantConsent, withdrawConsent } from './changeConsent';

/**
 * The consents as switches. They show what the store knows, never what is hoped for. Turning one off
 * that protects records opens `ConsentWithdrawalModal` first.
 */
export function useConsentSwitches(logPrefix: string, { isBusy, run }: OneAtATime) {
  const { t } = useTranslation();
  const consents = useStore((state) => state.consentSettings.consents);
  const [consentType, setConsentType] = useState<ConsentType>('health_data');
  const [isWithdrawing, setIsWithdrawing] = useState(false);

  const save = (work: () => Promise<void>) =>
    run(`${logPrefix} Failed to save:`, 'common.saveFailed', work);
  const change = (type: ConsentType, isOn: boolean) => {
    if (isOn) {
      void save(() => grantConsent(type, logPrefix));
    } else if (DATA_DELETION_CONSENT_TYPES.includes(type)) {
      setConsentType(type);
      setIsWithdrawing(true);
    } else void save(() => withdrawConsent(type, logPrefix));
  };
  const withdraw = async () => {
    await withdrawConsent(consentType, logPrefix);
    setIsWithdrawing(false);
    tellSuccess(t('consent.withdrawal.success'));
  };

  return {
    switchFor: (type: ConsentType) => ({
      value: consents[type]?.granted ?? false,
      disabled: isBusy,
      onValueChange: (isOn: boolean) => change(type, isOn),
    }),
    withdrawal: {
      visible: isWithdrawing,
      consentType,
      onConfirm: () => save(withdraw),
      onCancel: () => setIsWithdrawing(false),
    },
  };
}
