import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import type { TextKey } from '@/i18n/textKey';
import { apiClient } from '@/server/apiClient';
import { getErrorMessage, getFieldErrors } from '@/server/errorMessages';
import { showDialog, tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { spacing } from '@/ui/theme/tokens';
import { PasswordForm } from '../components/PasswordForm';
import { passwordChangeErrors } from './passwordChangeErrors';

const empty = { current: '', password: '', confirmation: '' };
type Field = keyof typeof empty;

export function ChangePasswordScreen() {
  const { t } = useTranslation();
  const { goBack } = useNavigation();
  const [fields, setFields] = useState(empty);
  const [errors, setErrors] = useState<Partial<Record<Field, TextKey>>>({});
  const [isBusy, setIsBusy] = useState(false);

  const submit = async () => {
    const found = passwordChangeErrors(fields);
    setErrors(found);
    if (Object.keys(found).length > 0) return;
    setIsBusy(true);
    try {
      await apiClient.changePassword(fields.current, fields.password);
      showDialog({
        title: t('common.success'),
        message: t('settings.passwordChanged'),
        buttons: [{ text: t('common.ok'), onPress: goBack }],
      });
    } catch (error) {
      logger.error('[ChangePasswordScreen] Change password error:', error);
      if (getFieldErrors(error, 'current_password').length > 0) {
        setErrors({ current: 'settings.currentPasswordIncorrect' });
      } else {
        const [aboutPassword] = getFieldErrors(error, 'password');
        const message = aboutPassword || getErrorMessage(error);
        tellFailure(message);
      }
    }
    setIsBusy(false);
  };

  const field = (name: Field, label: 'currentPassword' | 'newPassword' | 'confirmNewPassword') => ({
    label: t(`settings.${label}`),
    placeholder: t(`settings.${label}Placeholder`),
    isPassword: true,
    value: fields[name],
    error: errors[name] && t(errors[name]),
    onSubmitEditing: submit,
    onChangeText: (value: string) => {
      // A password manager fills several at once.
      setFields((before) => ({ ...before, [name]: value }));
      setErrors((before) => ({ ...before, [name]: undefined }));
    },
  });
  return (
    <ScreenFrame needsNoRecords scrolls title={t('settings.changePassword')} onBack={goBack}>
      <PasswordForm style={styles.form}>
        <FormField {...field('current', 'currentPassword')} autoComplete="current-password" />
        <FormField
          {...field('password', 'newPassword')}
          autoComplete="new-password"
          hint={t('auth.passwordRequirements')}
        />
        <FormField {...field('confirmation', 'confirmNewPassword')} autoComplete="new-password" />
        <ActionButton
          label={t(isBusy ? 'common.saving' : 'settings.changePassword')}
          disabled={isBusy}
          onPress={submit}
        />
      </PasswordForm>
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({ form: { gap: spacing.md } });
