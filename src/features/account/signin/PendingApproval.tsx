import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { apiClient } from '@/server/apiClient';
import type { ApiError } from '@/server/apiError';
import { authService } from '@/server/auth/authService';
import { tellSuccess } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { NoticeBox } from '../components/NoticeBox';
import { isValidEmail } from '../model/validators';
import { SignInFrame } from './SignInFrame';

export const isParentAwaited = ({ error_code, parental_consent_required }: ApiError) =>
  error_code === 'PARENTAL_CONSENT_PENDING' || parental_consent_required === true;

export interface WaitingAccount {
  email: string;
  password: string;
  /** Older servers don't tell. */
  parentEmail?: string;
  isParentMailMissing?: boolean;
  /** What the server says of a consent that was taken back. */
  withdrawal?: string;
}

/** As the server says when it refuses the sign-in. */
export const waitingAccount = (email: string, password: string, refusal: ApiError) => ({
  email,
  password,
  parentEmail: refusal.parent_email,
  isParentMailMissing: refusal.is_parent_mail_missing === true,
  withdrawal: refusal.is_consent_withdrawn ? refusal.message : undefined,
});

interface Props {
  account: WaitingAccount;
  onUseOtherAccount: () => void;
}

/** A minor's account waits for a parent, whose address may have been mistyped. */
export function PendingApproval({ account, onUseOtherAccount }: Props) {
  const { t } = useTranslation();
  const { email, password } = account;
  const [asked, setAsked] = useState(account.parentEmail);
  const [parentEmail, setParentEmail] = useState(asked ?? '');
  const [isMailMissing, setIsMailMissing] = useState(account.isParentMailMissing);
  const { isBusy, run } = useOneAtATime();
  const isWrong = asked !== undefined && !isValidEmail(parentEmail);
  const send = () =>
    run('[LoginScreen] Failed to mail the parent:', 'common.error', async () => {
      // Without the password the server can't tell that the parent has answered by now.
      if (asked === undefined) {
        await apiClient.post('/auth/parental-consent/resend', { email });
      } else {
        const body = { email, password, parent_email: parentEmail };
        await apiClient.put('/auth/parental-consent', body);
        setAsked(parentEmail);
      }
      setIsMailMissing(false);
      tellSuccess(t('auth.parentalConsentEmailResent'));
    });
  /** The screens change with the store; whoever still has to wait is told so. */
  const signIn = () =>
    run('[LoginScreen] Still not approved:', 'common.error', () =>
      authService.login(email, password),
    );
  return (
    <SignInFrame
      brand="logo"
      title={t('auth.parentalConsentPending')}
      error={isMailMissing ? t('auth.parentMailMissing') : undefined}
    >
      <NoticeBox
        tone="warning"
        text={[
          account.withdrawal ?? (!isMailMissing && t('auth.parentalConsentPendingMessage')),
          t('auth.parentalConsentPendingInfo'),
        ]
          .filter(Boolean)
          .join('\n\n')}
      />
      {asked !== undefined && (
        <FormField
          label={t('auth.parentEmail')}
          value={parentEmail}
          onChangeText={setParentEmail}
          error={isWrong ? t('auth.invalidEmail') : undefined}
          readOnly={isBusy}
          isEmail
          autoComplete="off"
        />
      )}
      <ActionButton label={t('auth.login')} isBusy={isBusy} onPress={signIn} />
      <ActionButton
        look="plain"
        label={t('auth.resendParentalConsentEmail')}
        disabled={isWrong}
        isBusy={isBusy}
        onPress={send}
      />
      <ActionButton look="quiet" label={t('auth.useOtherAccount')} onPress={onUseOtherAccount} />
    </SignInFrame>
  );
}
