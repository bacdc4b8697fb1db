import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { KeyboardAvoidingView, StyleSheet, Text, type TextInputInstance, View } from 'react-native';
import { isApiError } from '@/server/apiError';
import { authService } from '@/server/auth/authService';
import { getErrorMessage, getFieldErrors } from '@/server/errorMessages';
import { AdaptiveSafeAreaView } from '@/ui/components/AdaptiveSafeAreaView';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { appIdentity } from '../shared/config';
import { LanguageChoice } from './LanguageChoice';
import { PlainButton } from './PlainButton';
import { TextField } from './TextField';

export function SignInPage() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const [isBusy, setIsBusy] = useState(false);
  const [refusal, setRefusal] = useState<unknown>(null);
  const passwordField = useRef<TextInputInstance>(null);

  const signIn = async () => {
    if (isBusy) return;
    setIsBusy(true);
    setRefusal(null);
    try {
      await authService.login(email.trim(), password);
    } catch (error) {
      setRefusal(error);
    }
    setIsBusy(false);
  };
  const [emailError] = getFieldErrors(refusal, 'email');
  const [passwordError] = getFieldErrors(refusal, 'password');
  const isRateLimited = isApiError(refusal) && refusal.status === 429;
  return (
    <AdaptiveSafeAreaView style={isTablet && styles.behindPanel}>
      <KeyboardAvoidingView behavior="padding" style={styles.fill}>
        <RefreshableScrollView contentContainerStyle={styles.page}>
          <View role="form" style={[styles.form, isTablet && styles.panel]}>
            <View style={styles.head}>
              <Text role="heading" style={styles.name}>
                {appIdentity.displayName}
              </Text>
              <Text style={styles.tagline}>{t('auth.tagline')}</Text>
            </View>
            {refusal != null && !emailError && !passwordError && (
              <Text role="alert" style={styles.error}>
                {isRateLimited ? t('sync.rateLimited') : getErrorMessage(refusal)}
              </Text>
            )}
            <TextField
              label={t('auth.email')}
              error={emailError}
              value={email}
              onChangeText={setEmail}
              onSubmitEditing={() => (password ? signIn() : passwordField.current?.focus())}
              submitBehavior="submit"
              readOnly={isBusy}
              inputMode="email"
              autoComplete="email"
              autoCapitalize="none"
              autoCorrect={false}
              enterKeyHint="next"
            />
            <TextField
              ref={passwordField}
              label={t('auth.password')}
              error={passwordError}
              value={password}
              onChangeText={setPassword}
              onSubmitEditing={signIn}
              readOnly={isBusy}
              secureTextEntry
              autoComplete="current-password"
              enterKeyHint="go"
            />
            <PlainButton isMain label={t('auth.login')} isBusy={isBusy} onPress={signIn} />
            <LanguageChoice />
          </View>
        </RefreshableScrollView>
      </KeyboardAvoidingView>
    </AdaptiveSafeAreaView>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fill: { flex: 1 },
    behindPanel: { backgroundColor: colors.surface },
    page: { justifyContent: 'center' },
    form: { gap: spacing.md },
    panel: {
      width: '100%',
      maxWidth: 450,
      alignSelf: 'center',
      padding: spacing.xl,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.background,
    },
    head: { alignItems: 'center', gap: spacing.xs, marginBottom: spacing.md },
    name: { ...typography.h1, fontSize: 32, letterSpacing: 2, color: colors.textAccent },
    tagline: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    error: { ...typography.caption, textAlign: 'center', color: colors.error },
  }),
);
