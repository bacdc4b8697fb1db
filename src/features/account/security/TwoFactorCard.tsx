import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { openAddress } from '@/platform/openAddress';
import type { TwoFactorSetup } from '@/server/endpoints/securityCalls';
import { tellFailure } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormField } from '@/ui/components/FormField';
import { QrCode } from '@/ui/components/QrCode';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { PasswordForm } from '../components/PasswordForm';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsRow } from '../components/SettingsRow';
import type { AccountSecurity } from './useAccountSecurity';

export function TwoFactorCard({ account }: { account: AccountSecurity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { setup } = account;
  const status = account.security?.status;
  return (
    <SettingsCard title={t('security.twoFactor')}>
      <Text style={styles.hint}>{t('security.twoFactorDescription')}</Text>
      {status && (
        <SettingsRow
          title={t('security.status')}
          end={
            <Text style={[styles.status, status.enabled ? styles.on : styles.off]}>
              {t(status.enabled ? 'security.statusOn' : 'security.statusOff')}
            </Text>
          }
        />
      )}
      {status?.enabled && (
        <SettingsRow
          title={t('security.recoveryCodesLeft')}
          end={<Text style={styles.status}>{status.recovery_codes_remaining ?? 0}</Text>}
        />
      )}
      <View style={styles.body}>
        {status?.enabled ? (
          <PasswordActions account={account} />
        ) : setup ? (
          <SetupSteps account={account} setup={setup} />
        ) : (
          <SetupStart account={account} />
        )}
      </View>
    </SettingsCard>
  );
}

function SetupStart({ account }: { account: AccountSecurity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isBusy, isPasswordAsked, startSetup } = account;
  const [password, setPassword] = useState('');
  const start = () => startSetup(password || undefined);
  const button = (
    <ActionButton label={t('security.enableTwoFactor')} disabled={isBusy} onPress={start} />
  );
  if (!isPasswordAsked) return button;
  return (
    <PasswordForm style={styles.actions}>
      <FormField
        label={t('security.confirmPassword')}
        isPassword
        autoComplete="current-password"
        value={password}
        onChangeText={setPassword}
        readOnly={isBusy}
        onSubmitEditing={start}
      />
      {button}
    </PasswordForm>
  );
}

function SetupSteps({ account, setup }: { account: AccountSecurity; setup: TwoFactorSetup }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isBusy, confirmSetup, cancelSetup } = account;
  const [code, setCode] = useState('');
  const email = useStore((state) => state.user?.email ?? '');
  const address = authenticatorAddress(email, setup.secret);
  return (
    <>
      <Text style={styles.step}>{t('security.setupStep1')}</Text>
      <QrCode text={address} />
      <ActionButton
        look="plain"
        label={t('security.openAuthenticator')}
        onPress={async () => {
          if (!(await openAddress(address))) tellFailure(t('security.noAuthenticator'));
        }}
      />
      <Text selectable testID="two-factor-key" style={[styles.code, styles.key]}>
        {setup.secret}
      </Text>
      <Text style={styles.step}>{t('security.setupStep2')}</Text>
      <Text style={styles.note}>{t('security.recoveryCodesOnce')}</Text>
      <View>
        {setup.recovery_codes.map((each) => (
          <Text key={each} selectable testID="recovery-code" style={styles.code}>
            {each}
          </Text>
        ))}
      </View>
      <Text style={styles.step}>{t('security.setupStep3')}</Text>
      <FormField
        aria-label={t('security.codePlaceholder')}
        placeholder={t('security.codePlaceholder')}
        value={code}
        onChangeText={setCode}
        readOnly={isBusy}
        inputMode="numeric"
        autoComplete="one-time-code"
        autoCorrect={false}
        onSubmitEditing={() => confirmSetup(code)}
        style={styles.code}
      />
      <ActionButton
        label={t('security.confirmAndEnable')}
        disabled={isBusy}
        onPress={() => confirmSetup(code)}
      />
      <ActionButton
        look="quiet"
        label={t('common.cancel')}
        disabled={isBusy}
        onPress={cancelSetup}
      />
    </>
  );
}

/** By which authenticators take a key over, from a camera or on the same device. */
const authenticatorAddress = (email: string, secret: string) =>
  `otpauth://totp/Kestrova:${encodeURIComponent(email)}?secret=${secret.replace(/\s/g, '')}&issuer=Kestrova`;

function PasswordActions({ account }: { account: AccountSecurity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isBusy, replaceCodes, switchOff } = account;
  const [password, setPassword] = useState('');
  const act = async (action: (password: string) => Promise<boolean>) => {
    if (await action(password)) setPassword('');
  };
  return (
    <PasswordForm style={styles.actions}>
      <FormField
        label={t('security.confirmPassword')}
        isPassword
        autoComplete="current-password"
        value={password}
        onChangeText={setPassword}
        readOnly={isBusy}
        // There are two buttons to choose from.
        onSubmitEditing={() => {}}
      />
      <ActionButton
        look="choice"
        label={t('security.regenerateCodes')}
        disabled={isBusy}
        onPress={() => act(replaceCodes)}
      />
      <ActionButton
        look="danger"
        label={t('security.disableTwoFactor')}
        disabled={isBusy}
        onPress={() => act(switchOff)}
      />
    </PasswordForm>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    hint: {
      ...typography.caption,
      paddingHorizontal: spacing.md,
      paddingTop: spacing.md,
      color: colors.textSecondary,
    },
    body: { gap: spacing.sm, padding: spacing.md },
    actions: { gap: spacing.sm },
    status: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    on: { color: colors.textSuccess },
    off: { color: colors.textWarning },
    step: { ...typography.body, marginTop: spacing.sm, color: colors.text },
    note: { ...typography.caption, color: colors.textSecondary },
    code: { ...typography.body, letterSpacing: 2, textAlign: 'center', color: colors.text },
    key: { fontWeight: typography.weights.bold },
  }),
);
