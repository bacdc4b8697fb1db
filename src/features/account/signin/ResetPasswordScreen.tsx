import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { authService } from '@/server/auth/authService';
import { getErrorMessage } from '@/server/errorMessages';
import { logger } from '@/shared/logger';
import type { RootRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { haptics } from '@/ui/haptics';
import { useColors } from '@/ui/theme/ThemeProvider';
import {
  type ValidationResult,
  validatePassword,
  validatePasswordMatch,
} from '../model/validators';
import { SignInFrame } from './SignInFrame';

type Phase = 'input' | 'submitting' | 'success' | 'error';
type Field = 'email' | 'password' | 'confirmPassword';
type FieldErrors = Partial<Record<Field, string>>;

/** The link of a mail leads here, whoever is signed in. */
export function ResetPasswordScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const { params } = useRoute<RouteProp<RootRoutes, 'ResetPassword'>>();
  const { goToLogin, requestNewLink } = useWaysOut();
  const [phase, setPhase] = useState<Phase>('input');
  const [error, setError] = useState('');
  const [fieldErrors, setFieldErrors] = useState<FieldErrors>({});
  const [fields, setFields] = useState({
    email: params?.email ?? '',
    password: '',
    confirmPassword: '',
  });
  const token = params?.token;

  const submit = async () => {
    const { email, password, confirmPassword } = fields;
    const told = ({ error }: ValidationResult) => (error ? t(error) : undefined);
    const errors: FieldErrors = {
      email: email.trim() ? undefined : t('auth.emailRequired'),
      password: told(validatePassword(password)),
      confirmPassword: told(validatePasswordMatch(password, confirmPassword)),
    };
    setFieldErrors(errors);
    if (Object.values(errors).some(Boolean)) {
      haptics.warning();
      return;
    }
    if (!token) {
      setPhase('error');
      haptics.error();
      return;
    }
    setPhase('submitting');
    setError('');
    logger.info('[ResetPasswordScreen] Submitting password reset');
    try {
      await apiClient.resetPassword(token, email, password);
      setPhase('success');
      haptics.success();
      logger.info('[ResetPasswordScreen] Password reset successful');
    } catch (failure) {
      setError(getErrorMessage(failure));
      logger.error('[ResetPasswordScreen] Password reset failed:', failure);
      setPhase('error');
      haptics.error();
    }
  };

  if (phase === 'submitting') {
    return (
      <SignInFrame text={t('auth.settingPassword')}>
        <ActivityIndicator size="large" color={colors.textAccent} />
      </SignInFrame>
    );
  }
  if (phase === 'success') {
    return (
      <SignInFrame
        icon={<IconCircleCheck size={64} color={colors.success} />}
        title={t('auth.passwordResetSuccess')}
        text={t('auth.passwordResetSuccessMessage')}
      >
        <ActionButton label={t('auth.goToLogin')} onPress={goToLogin} />
      </SignInFrame>
    );
  }
  if (phase === 'error' && !token) {
    return (
      <SignInFrame title={t('common.error')} text={t('auth.invalidResetLink')}>
        <ActionButton label={t('auth.requestNewLink')} onPress={requestNewLink} />
        <ActionButton look="plain" label={t('auth.goToLogin')} onPress={goToLogin} />
      </SignInFrame>
    );
  }
  const field = (name: Field) => ({
    value: fields[name],
    error: fieldErrors[name],
    onChangeText: (value: string) => {
      // A password manager fills several at once.
      setFields((before) => ({ ...before, [name]: value }));
      setFieldErrors((before) => ({ ...before, [name]: undefined }));
    },
  });
  const newPassword = {
    isPassword: true,
    placeholder: '••••••••',
    autoComplete: 'new-password',
    onSubmitEditing: submit,
  } as const;
  return (
    <SignInFrame title={t('auth.setNewPassword')} error={error}>
      <FormField
        {...field('email')}
        label={t('auth.email')}
        placeholder="anna@example.com"
        isEmail
      />
      <FormField
        {...field('password')}
        {...newPassword}
        label={t('auth.newPassword')}
        hint={t('auth.passwordRequirements')}
      />
      <FormField
        {...field('confirmPassword')}
        {...newPassword}
        label={t('auth.confirmNewPassword')}
      />
      <ActionButton label={t('auth.setNewPassword')} onPress={submit} />
      <ActionButton look="quiet" label={`← ${t('auth.backToLogin')}`} onPress={goToLogin} />
    </SignInFrame>
  );
}

/** Nothing stays behind: going back must not lead to the used link. */
function useWaysOut() {
  const navigation = useNavigation<NavigationProp<RootRoutes>>();
  const show = (wanted: 'Login' | 'ForgotPassword' | 'Main') => {
    // Before the introduction, say, there is no log-in screen: then the first one that there is.
    const { routeNames } = navigation.getState();
    const name = routeNames.includes(wanted) ? wanted : routeNames[0]!;
    navigation.reset({ index: 0, routes: [{ name }] });
  };
  const leaveTo = async (name: 'Login' | 'ForgotPassword') => {
    haptics.light();
    if (!useStore.getState().isAuthenticated) return show(name);
    // A new password ends all sessions, this device's too.
    if (await authService.endExpiredSession()) show('Login');
    else show('Main');
  };
  return {
    goToLogin: () => void leaveTo('Login'),
    requestNewLink: () => void leaveTo('ForgotPassword'),
  };
}
