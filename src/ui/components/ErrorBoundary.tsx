import type { ErrorInfo, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { spokenAlert } from '@/ui/spokenNotice';
import { borderRadius, colors, spacing, typography } from '@/ui/theme/tokens';
import { CrashBoundary } from './CrashBoundary';
import { Pressable } from './Pressable';

interface Props {
  /** In place of the standard crash screen. */
  fallback?: ReactNode;
  onError?: (error: Error, info: ErrorInfo) => void;
  children: ReactNode;
}

/** Around the whole app, the theme included: hence the fixed palette. */
export function ErrorBoundary({ fallback, onError, children }: Props) {
  return (
    <CrashBoundary
      onError={onError}
      renderCrash={(retry) => fallback ?? <CrashScreen onRetry={retry} />}
    >
      {children}
    </CrashBoundary>
  );
}

function CrashScreen({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation();
  return (
    <View {...spokenAlert} style={styles.screen}>
      <View style={styles.content}>
        <Text style={styles.face}>😵</Text>
        <Text role="heading" style={styles.title}>
          {t('errors.title')}
        </Text>
        <Text style={styles.message}>{t('errors.message')}</Text>
        <Pressable role="button" onPress={onRetry} style={styles.button}>
          <Text style={styles.buttonText}>{t('errors.tryAgain')}</Text>
        </Pressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: spacing.lg,
    backgroundColor: colors.background,
  },
  content: { alignItems: 'center', gap: spacing.md, width: '100%', maxWidth: 400 },
  face: { fontSize: 64 },
  title: { ...typography.h2, textAlign: 'center', color: colors.text },
  message: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
  button: {
    justifyContent: 'center',
    minHeight: 48,
    marginTop: spacing.md,
    paddingHorizontal: spacing.xl,
    borderRadius: borderRadius.md,
    backgroundColor: colors.primary,
  },
  buttonText: {
    fontSize: 16,
    fontWeight: typography.weights.semibold,
    color: colors.textDark,
  },
});
