import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { CrashBoundary } from './CrashBoundary';
import { Pressable } from './Pressable';

interface Props {
  screenName: string;
  onRetry?: () => void;
  onGoBack?: () => void;
  children: ReactNode;
}

/** A crash of one heavy screen leaves the rest of the app running. */
export function ScreenErrorBoundary({ screenName, onRetry, onGoBack, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <CrashBoundary
      screenName={screenName}
      renderCrash={(retry) => (
        <View {...spokenAlert} style={styles.screen}>
          <Text role="heading" style={styles.title}>
            {t('errors.screenError')}
          </Text>
          <Text style={styles.message}>{t('errors.screenErrorMessage')}</Text>
          <Text style={styles.name}>
            {t('common.labelled', { label: t('errors.screen'), value: screenName })}
          </Text>
          <View style={styles.buttons}>
            {onGoBack && (
              <Pressable
                role="button"
                onPress={() => {
                  retry();
                  onGoBack();
                }}
                style={styles.button}
              >
                <Text style={styles.buttonText}>{t('common.goBack')}</Text>
              </Pressable>
            )}
            <Pressable
              role="button"
              onPress={() => {
                retry();
                onRetry?.();
              }}
              style={[styles.button, styles.mainButton]}
            >
              <Text style={[styles.buttonText, styles.mainButtonText]}>{t('errors.tryAgain')}</Text>
            </Pressable>
          </View>
        </View>
      )}
    >
      {children}
    </CrashBoundary>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    screen: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.md,
      padding: spacing.lg,
      backgroundColor: colors.background,
    },
    title: { ...typography.h3, textAlign: 'center', color: colors.text },
    message: {
      ...typography.body,
      maxWidth: 400,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    name: { ...typography.small, color: colors.textSecondary },
    buttons: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'center',
      gap: spacing.md,
      marginTop: spacing.md,
    },
    button: {
      justifyContent: 'center',
      minHeight: 48,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    buttonText: { fontSize: 16, fontWeight: typography.weights.semibold, color: colors.text },
    mainButton: { backgroundColor: colors.primary },
    mainButtonText: { color: colors.textDark },
  }),
);
