import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { KeyboardRoom } from '@/ui/components/KeyboardRoom';
import { Pressable } from '@/ui/components/Pressable';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  icon?: ReactNode;
  title: string;
  description?: string;
  onBack?: () => void;
  children: ReactNode;
  /** Stays in reach below what scrolls. */
  footer?: ReactNode;
}

/** One page of the set-up: a column that is easy to read on any screen. */
export function SetupPage({ icon, title, description, onBack, children, footer }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  return (
    <KeyboardRoom style={styles.page}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.column, styles.content, !onBack && styles.centered]}
      >
        {onBack && (
          <Pressable role="button" onPress={onBack} style={styles.back}>
            <Text style={styles.backText}>{`← ${t('common.goBack')}`}</Text>
          </Pressable>
        )}
        {icon && <View style={styles.icon}>{icon}</View>}
        <Text
          role="heading"
          style={[styles.title, isTablet && styles.titleTablet, onBack && styles.atStart]}
        >
          {title}
        </Text>
        {description && <Text style={styles.description}>{description}</Text>}
        {children}
      </ScrollView>
      {footer && <View style={[styles.column, styles.footer]}>{footer}</View>}
    </KeyboardRoom>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    page: { flex: 1 },
    column: { width: '100%', maxWidth: 600, alignSelf: 'center', padding: spacing.lg },
    content: { flexGrow: 1, gap: spacing.md },
    centered: { justifyContent: 'center' },
    back: {
      alignSelf: 'flex-start',
      justifyContent: 'center',
      minHeight: 48,
      paddingRight: spacing.md,
    },
    backText: { ...typography.body, color: colors.textAccent },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      alignSelf: 'center',
      width: 80,
      height: 80,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primaryLight,
    },
    title: { ...typography.h2, textAlign: 'center', color: colors.text },
    titleTablet: typography.h1,
    atStart: { textAlign: 'left' },
    description: {
      ...typography.body,
      marginBottom: spacing.sm,
      lineHeight: 24,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    footer: { gap: spacing.xs, paddingTop: spacing.sm, paddingBottom: spacing.md },
  }),
);
