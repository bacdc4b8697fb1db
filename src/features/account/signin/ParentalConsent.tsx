import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { FormField } from '@/ui/components/FormField';
import { TickRow } from '@/ui/components/TickRow';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Registering } from './useRegistration';

/** For whoever is too young to agree alone. */
export function ParentalConsent({ fields, change, wrong, isBusy }: Registering) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.box}>
      <View style={styles.head}>
        <WarningIcon size={20} color={colors.warning} />
        <Text role="heading" style={styles.title}>
          {t('auth.parentalConsentRequired')}
        </Text>
      </View>
      <Text style={styles.text}>{t('auth.parentalConsentExplanation')}</Text>
      <FormField
        label={t('auth.parentEmail')}
        required
        value={fields.parentEmail}
        onChangeText={(parentEmail) => change({ parentEmail })}
        isWrong={wrong.has('parentEmail')}
        readOnly={isBusy}
        isEmail
        autoComplete="off"
      />
      <TickRow
        label={t('auth.parentalConsentCheckbox')}
        isOn={fields.hasParentsConsent}
        isWrong={wrong.has('parentalConsent')}
        disabled={isBusy}
        onPress={() => change({ hasParentsConsent: !fields.hasParentsConsent })}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    box: {
      gap: spacing.md,
      padding: spacing.md,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.warning,
    },
    head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.bold,
      color: colors.text,
    },
    text: { ...typography.caption, lineHeight: 20, color: colors.textSecondary },
  }),
);
