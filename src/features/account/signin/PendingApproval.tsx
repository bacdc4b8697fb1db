import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { apiClient } from '@/server/apiClient';
import type { ApiError } from '@/server/apiError';
import { getServerMessage } from '@/server/errorMessages';
import { ActionButton } from '@/ui/components/ActionButton';
import { NoticeBox } from '../components/NoticeBox';
import { SignInFrame } from './SignInFrame';

export const isParentAwaited = ({ error_code, parental_consent_required }: ApiError) =>
  error_code === 'PARENTAL_CONSENT_PENDING' || parental_consent_required === true;

interface Props {
  email: string;
  onUseOtherAccount: () => void;
}

/** A minor's account waits for a parent. */
export function PendingApproval({ email, onUseOtherAccount }: Props) {
  const { t } = useTranslation();
  const [isSending, setIsSending] = useState(false);
  const resend = async () => {
    setIsSending(true);
    try {
      await apiClient.post('/auth/parental-consent/resend', { email });
      showDialog({ title: t('common.success'), message: t('auth.parentalConsentEmailResent') });
    } catch (failure) {
      logger.error('[LoginScreen] Failed to resend parental consent email:', failure);
      const message = getServerMessage(failure) || t('common.error');
      showDialog({ title: t('common.error'), message });
    }
    setIsSending(false);
  };
  return (
    <SignInFrame brand="logo" title={t('auth.parentalConsentPending')}>
      <NoticeBox
        tone="warning"
        text={`${t('auth.parentalConsentPendingMessage')}\n\n${t('auth.parentalConsentPendingInfo')}`}
      />
      <ActionButton
        label={t('auth.resendParentalConsentEmail')}
        isBusy={isSending}
        onPress={resend}
      />
      <ActionButton look="quiet" label={t('auth.useOtherAccount')} onPress={onUseOtherAccount} />
    </SignInFrame>
  );
}
