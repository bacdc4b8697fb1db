import { useTranslation } from 'react-i18next';
import { tellSuccess } from '@/app/shared/dialogs';
import { apiClient } from '@/server/apiClient';
import type { ApiError } from '@/server/apiError';
import { ActionButton } from '@/ui/components/ActionButton';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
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
  const { isBusy, run } = useOneAtATime();
  const resend = () =>
    run('[LoginScreen] Failed to resend parental consent email:', 'common.error', async () => {
      await apiClient.post('/auth/parental-consent/resend', { email });
      tellSuccess(t('auth.parentalConsentEmailResent'));
    });
  return (
    <SignInFrame brand="logo" title={t('auth.parentalConsentPending')}>
      <NoticeBox
        tone="warning"
        text={`${t('auth.parentalConsentPendingMessage')}\n\n${t('auth.parentalConsentPendingInfo')}`}
      />
      <ActionButton label={t('auth.resendParentalConsentEmail')} isBusy={isBusy} onPress={resend} />
      <ActionButton look="quiet" label={t('auth.useOtherAccount')} onPress={onUseOtherAccount} />
    </SignInFrame>
  );
}
