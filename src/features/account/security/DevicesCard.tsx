import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { SignedInDevice } from '@/server/endpoints/securityCalls';
import { formatRelativeTime } from '@/shared/dateFormat';
import { ActionButton } from '@/ui/components/ActionButton';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsRow } from '../components/SettingsRow';
import type { AccountSecurity } from './useAccountSecurity';

interface Props {
  account: AccountSecurity;
  devices: readonly SignedInDevice[];
}

/** Where the user is signed in. */
export function DevicesCard({ account, devices }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isBusy, signOutDevice, signOutOthers } = account;
  return (
    <SettingsCard title={t('security.devices')}>
      <Text style={styles.hint}>{t('security.devicesDescription')}</Text>
      {devices.length === 0 && <SettingsRow title={t('security.noDevices')} />}
      {devices.map((device) => (
        <SettingsRow
          key={device.id}
          {...describe(device)}
          end={
            !device.is_current && (
              <Pressable
                role="button"
                aria-label={t('security.signOutDevice')}
                disabled={isBusy}
                onPress={() => signOutDevice(device)}
                style={[styles.signOut, isBusy && styles.off]}
              >
                <Text style={styles.signOutText}>{t('security.signOut')}</Text>
              </Pressable>
            )
          }
        />
      ))}
      {devices.length > 1 && (
        <View style={styles.others}>
          <ActionButton
            look="choice"
            label={t('security.signOutOthers')}
            disabled={isBusy}
            onPress={signOutOthers}
          />
        </View>
      )}
    </SettingsCard>
  );

  function describe({ name, platform, is_current, last_used_at }: SignedInDevice) {
    const time = last_used_at ? formatRelativeTime(last_used_at) : '';
    // "Just now" comes into a line.
    const use = time
      ? `${t('security.lastUsed')} ${time.charAt(0).toLowerCase()}${time.slice(1)}`
      : t('security.neverUsed');
    return {
      title: [name || t('common.unknown'), is_current && t('security.thisDevice')]
        .filter(Boolean)
        .join(' · '),
      description: [platform, use].filter(Boolean).join(' · '),
    };
  }
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    hint: {
      ...typography.caption,
      paddingHorizontal: spacing.md,
      paddingTop: spacing.md,
      color: colors.textSecondary,
    },
    signOut: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.sm },
    off: { opacity: 0.5 },
    signOutText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textError,
    },
    others: { padding: spacing.md },
  }),
);
