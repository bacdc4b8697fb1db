import IconMail from '@tabler/icons-react-native/IconMail';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { onForegroundChange } from '@/platform/appForeground';
import { apiClient } from '@/server/apiClient';
import { authService } from '@/server/auth/authService';
import { sameSession } from '@/server/auth/sameSession';
import { getServerMessage } from '@/server/errorMessages';
import { syncManager } from '@/server/syncManager';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { haptics } from '@/ui/haptics';
import { spokenStatus } from '@/ui/spokenNotice';
import { useColors } from '@/ui/theme/ThemeProvider';
import { NoticeBox } from '../components/NoticeBox';
import { keepUser } from '../keepUser';
import { SignInFrame } from './SignInFrame';

const CHECK_MS = 5000;

/** Holds the user until the link of the mail was followed, in whichever browser. */
export function EmailVerificationScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const user = useStore((state) => state.user);
  const email = user?.email ?? '';
  const [isBusy, setIsBusy] = useState(false);
  const [isSent, setIsSent] = useState(false);
  const [error, setError] = useState('');

  useEffect(() => {
    const checks = setInterval(() => void checkVerification(), CHECK_MS);
    const unsubscribe = onForegroundChange((isInForeground) => {
      if (isInForeground) void checkVerification();
    });
    return () => {
      clearInterval(checks);
      unsubscribe();
    };
  }, []);

  const resend = async () => {
    haptics.medium();
    setIsBusy(true);
    setError('');
    setIsSent(false);
    try {
      await apiClient.resendEmailVerification();
      setIsSent(true);
    } catch (failure) {
      logger.error('[EmailVerificationScreen] Failed to resend:', failure);
      setError(getServerMessage(failure) || t('common.error'));
    }
    setIsBusy(false);
  };
  const signOut = () => {
    haptics.medium();
    void authService.logout();
  };
  const isMissing = user?.is_verification_missing === true && !isSent;
  const hints = [
    t('auth.checkSpamFolder'),
    user?.verification_sender && t('auth.emailSentFrom', { email: user.verification_sender }),
    t('auth.linkExpiresIn'),
  ];
  return (
    <SignInFrame
      icon={<IconMail size={64} color={colors.textAccent} />}
      title={t('auth.verifyEmail')}
      text={isMissing ? undefined : t('auth.verifyEmailDescription', { email })}
      error={error || (isMissing ? t('auth.verificationMissing') : '')}
    >
      {!isMissing && <NoticeBox tone="accent" text={hints.filter(Boolean).join('\n')} />}
      {isSent && (
        <Text {...spokenStatus} style={[styles.sent, { color: colors.textSuccess }]}>
          {t('auth.verificationEmailSent')}
        </Text>
      )}
      <ActionButton label={t('auth.resendVerificationEmail')} isBusy={isBusy} onPress={resend} />
      <ActionButton look="quiet" label={t('auth.useOtherAccount')} onPress={signOut} />
    </SignInFrame>
  );
}

/** Nothing but what this screen shows is taken over, so that no older answer undoes anything. */
async function checkVerification(): Promise<void> {
  const isSameSession = sameSession();
  try {
    const answer = await apiClient.get<{ user: Record<string, unknown> }>('/auth/user');
    const email_verified = answer.user.email_verified === true;
    const is_verification_missing = answer.user.is_verification_missing === true || undefined;
    const { user } = useStore.getState();
    const isNews = email_verified || is_verification_missing !== user?.is_verification_missing;
    if (isNews && user && isSameSession()) {
      await keepUser({ ...user, email_verified, is_verification_missing });
      // The server took nothing before, and now gives what was shared with the address.
      if (email_verified) void syncManager.forceSync();
    }
  } catch (failure) {
    logger.error('[EmailVerificationScreen] Failed to check the address:', failure);
  }
}

const styles = StyleSheet.create({ sent: { textAlign: 'center' } });
