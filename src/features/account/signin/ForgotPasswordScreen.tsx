import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconMailCheck from '@tabler/icons-react-native/IconMailCheck';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { apiClient } from '@/server/apiClient';
import { getErrorMessage } from '@/server/errorMessages';
import type { RootRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { haptics } from '@/ui/haptics';
import { useColors } from '@/ui/theme/ThemeProvider';
import { SignInFrame } from './SignInFrame';

/** Has a link for a new password mailed. */
export function ForgotPasswordScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<RootRoutes>>();
  const { params } = useRoute<RouteProp<RootRoutes, 'ForgotPassword'>>();
  const [email, setEmail] = useState(params?.email ?? '');
  const [isBusy, setIsBusy] = useState(false);
  const [isSent, setIsSent] = useState(false);
  const [error, setError] = useState('');

  const send = async () => {
    // The return key works in a field that can't be edited, too.
    if (isBusy) return;
    if (!email.trim()) {
      setError(t('auth.emailRequired'));
      haptics.warning();
      return;
    }
    setIsBusy(true);
    setError('');
    try {
      await apiClient.forgotPassword(email);
      setIsSent(true);
      haptics.success();
    } catch (failure) {
      setError(getErrorMessage(failure));
      haptics.error();
    }
    setIsBusy(false);
  };
  const goBack = () => {
    haptics.light();
    // A link that had expired may have led here, with nothing behind it.
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.reset({ index: 0, routes: [{ name: 'Login' }] });
  };

  if (isSent) {
    return (
      <SignInFrame
        icon={<IconMailCheck size={64} color={colors.textAccent} />}
        title={t('auth.checkEmail')}
        text={t('auth.resetLinkSent')}
      >
        <ActionButton label={t('auth.backToLogin')} onPress={goBack} />
      </SignInFrame>
    );
  }
  return (
    <SignInFrame title={t('auth.resetPassword')} text={t('auth.resetPasswordDescription')}>
      <FormField
        label={t('auth.email')}
        aria-label={t('auth.emailAddress')}
        placeholder="anna@example.com"
        error={error}
        value={email}
        onChangeText={setEmail}
        onSubmitEditing={send}
        readOnly={isBusy}
        isEmail
      />
      <ActionButton
        label={t(isBusy ? 'auth.sending' : 'auth.sendResetLink')}
        disabled={isBusy}
        onPress={send}
      />
      <ActionButton look="quiet" label={`← ${t('auth.backToLogin')}`} onPress={goBack} />
    </SignInFrame>
  );
}
