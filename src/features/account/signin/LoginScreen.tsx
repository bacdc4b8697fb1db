import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, type TextInputInstance, View } from 'react-native';
import type { ApiError } from '@/server/apiError';
import { authService } from '@/server/auth/authService';
import { getServerMessage } from '@/server/errorMessages';
import { logger } from '@/shared/logger';
import type { RootRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { haptics } from '@/ui/haptics';
import { isValidEmail } from '../model/validators';
import { mayReplaceLastUser } from './mayReplaceLastUser';
import {
  isParentAwaited,
  PendingApproval,
  type WaitingAccount,
  waitingAccount,
} from './PendingApproval';
import { SignInFrame } from './SignInFrame';

/** Nothing navigates after a sign-in: the screens change with the store. */
export function LoginScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<RootRoutes>>();
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const passwordField = useRef<TextInputInstance>(null);
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState('');
  /** Of a minor whose parent has not agreed yet. */
  const [waiting, setWaiting] = useState<WaitingAccount | null>(null);

  const explain = (failure: ApiError) => {
    const { error_code, two_factor_required, two_factor_token } = failure;
    if ((error_code === 'TWO_FACTOR_REQUIRED' || two_factor_required) && two_factor_token) {
      navigation.navigate('TwoFactorChallenge', { twoFactorToken: two_factor_token, email });
    } else if (isParentAwaited(failure)) {
      setWaiting(waitingAccount(email, password, failure));
    } else if (failure.errors?.email) {
      setError(failure.errors.email[0] ?? '');
    } else {
      setError(getServerMessage(failure) || t('common.error'));
    }
  };

  const signIn = async () => {
    // The return key works in a field that can't be edited, too.
    if (isBusy) return;
    haptics.medium();
    if (!email || !password) return setError(t('auth.emailPasswordRequired'));
    if (!isValidEmail(email)) return setError(t('auth.invalidEmail'));
    setIsBusy(true);
    setError('');
    try {
      if (await mayReplaceLastUser(email)) await authService.login(email, password);
    } catch (failure) {
      const { error_code, message } = failure as ApiError;
      logger.error('[LoginScreen] Login error:', { error_code, message });
      explain(failure as ApiError);
    }
    setIsBusy(false);
  };

  if (waiting) {
    const startOver = () => {
      setWaiting(null);
      setEmail('');
      setPassword('');
    };
    return <PendingApproval account={waiting} onUseOtherAccount={startOver} />;
  }
  return (
    <SignInFrame brand="logo" text={t('auth.tagline')} error={error}>
      <FormField
        label={t('auth.email')}
        value={email}
        onChangeText={setEmail}
        readOnly={isBusy}
        isEmail
        onSubmitEditing={() => passwordField.current?.focus()}
        submitBehavior="submit"
      />
      <FormField
        ref={passwordField}
        label={t('auth.password')}
        value={password}
        onChangeText={setPassword}
        onSubmitEditing={signIn}
        readOnly={isBusy}
        secureTextEntry
        autoComplete="current-password"
        submitBehavior="submit"
      />
      <ActionButton label={t('auth.login')} isBusy={isBusy} onPress={signIn} />
      <View style={styles.links}>
        <ActionButton
          look="quiet"
          label={t('auth.register')}
          disabled={isBusy}
          onPress={() => navigation.navigate('Register')}
        />
        <ActionButton
          look="quiet"
          label={t('auth.forgotPassword')}
          disabled={isBusy}
          onPress={() => navigation.navigate('ForgotPassword', { email: email.trim() })}
        />
      </View>
    </SignInFrame>
  );
}

const styles = StyleSheet.create({
  links: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-around' },
});
