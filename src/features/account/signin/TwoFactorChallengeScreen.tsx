import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import type { TextKey } from '@/i18n/textKey';
import type { ApiError } from '@/server/apiError';
import { authService } from '@/server/auth/authService';
import { getServerMessage } from '@/server/errorMessages';
import { logger } from '@/shared/logger';
import type { RootRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { haptics } from '@/ui/haptics';
import { SignInFrame } from './SignInFrame';

const refusals: Record<string, TextKey> = {
  TWO_FACTOR_CHALLENGE_EXPIRED: 'auth.twoFactorExpired',
  TWO_FACTOR_TOO_MANY_ATTEMPTS: 'auth.twoFactorTooManyAttempts',
  TWO_FACTOR_INVALID_CODE: 'auth.twoFactorInvalidCode',
};

/** Takes the code of an authenticator app, or one of the codes for a lost phone. */
export function TwoFactorChallengeScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const { params } = useRoute<RouteProp<RootRoutes, 'TwoFactorChallenge'>>();
  const [code, setCode] = useState('');
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState('');

  const verify = async () => {
    // The return key works in a field that can't be edited, too.
    if (isBusy) return;
    haptics.medium();
    const typed = code.trim();
    if (!typed) return setError(t('auth.twoFactorCodeRequired'));
    if (!params?.twoFactorToken) return setError(t('auth.twoFactorExpired'));
    setIsBusy(true);
    setError('');
    try {
      await authService.completeTwoFactorChallenge(params.twoFactorToken, typed);
    } catch (failure) {
      const { error_code = '' } = failure as ApiError;
      logger.warn('[TwoFactorChallengeScreen] Verification failed', error_code);
      const refusal = refusals[error_code];
      setError(refusal ? t(refusal) : getServerMessage(failure) || t('common.error'));
      setCode('');
    }
    setIsBusy(false);
  };
  return (
    <SignInFrame title={t('auth.twoFactorTitle')} text={t('auth.twoFactorSubtitle')} error={error}>
      <FormField
        autoFocus
        aria-label={t('auth.twoFactorCode')}
        placeholder={t('auth.twoFactorCodePlaceholder')}
        hint={t('auth.twoFactorRecoveryHint')}
        value={code}
        onChangeText={setCode}
        readOnly={isBusy}
        autoComplete="one-time-code"
        autoCapitalize="characters"
        autoCorrect={false}
        onSubmitEditing={verify}
        submitBehavior="submit"
        style={styles.code}
      />
      <ActionButton label={t('auth.twoFactorVerify')} isBusy={isBusy} onPress={verify} />
      <ActionButton
        look="quiet"
        label={t('auth.twoFactorBackToLogin')}
        disabled={isBusy}
        onPress={navigation.goBack}
      />
    </SignInFrame>
  );
}

const styles = StyleSheet.create({
  code: { fontSize: 24, letterSpacing: 6, textAlign: 'center' },
});
