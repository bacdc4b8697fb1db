import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useUser } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { ownHealthAthleteId } from '@/features/health/import/ownAthlete';
import { HealthConnectionRow } from '@/features/health/settings/HealthConnectionRow';
import { HealthSettingsModal } from '@/features/health/settings/HealthSettingsModal';
import { i18n } from '@/i18n';
import { openAddress } from '@/platform/openAddress';
import { APP_VERSION, appIdentity } from '@/shared/config';
import { tellFailure } from '@/shared/dialogs';
import {
  COMPANY_NAME,
  COMPANY_URL,
  getTermsOfServiceUrl,
  PRIVACY_POLICY_URL,
  SUPPORT_EMAIL,
} from '@/shared/legalLinks';
import { logger } from '@/shared/logger';
import type { SettingsRoutes } from '@/shared/routes';
import { Pressable } from '@/ui/components/Pressable';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { PanelIcon } from '@/ui/icons/deviceIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsRow } from '../components/SettingsRow';
import { SyncCard } from '../components/SyncCard';
import { UpdateSection } from '../components/UpdateSection';
import { DeleteAccountRow } from '../consent/DeleteAccountRow';
import { exportData } from '../exportData';
import { askToSignOut } from '../signOut';

export function SettingsScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<SettingsRoutes>>();
  const { isTablet, isLandscape } = useResponsive();
  const isWide = isTablet && isLandscape;
  return (
    <ScreenFrame needsNoRecords scrolls title={t('settings.title')}>
      <View style={isWide && styles.columns}>
        <View style={isWide && styles.column}>
          <UserCard />
          <SettingsCard>
            <SettingsRow
              hasChevron
              title={t('settings.personalSettings')}
              description={t('settings.personalSettingsDescription')}
              onPress={() => navigation.navigate('PersonalSettings')}
            />
            <SettingsRow
              hasChevron
              title={t('settings.myConnections')}
              description={t('settings.myConnectionsDescription')}
              onPress={() => navigation.navigate('MyConnections')}
            />
          </SettingsCard>
          <Integrations />
        </View>
        <View style={isWide && styles.column}>
          <SyncCard />
          <ExportCard />
          <SettingsCard title={t('settings.security')}>
            <SettingsRow
              hasChevron
              title={t('settings.changePassword')}
              onPress={() => navigation.navigate('ChangePassword')}
            />
            <SettingsRow
              hasChevron
              title={t('settings.accountSecurity')}
              description={t('settings.accountSecurityDescription')}
              onPress={() => navigation.navigate('AccountSecurity')}
            />
          </SettingsCard>
          <SettingsCard title={t('settings.aboutAndSupport')}>
            <SettingsRow title={appIdentity.displayName} />
            <SettingsRow
              title={t('settings.contactSupport')}
              description={SUPPORT_EMAIL}
              onPress={writeToSupport}
            />
            <SettingsRow
              title={`${t('settings.createdBy')} ${COMPANY_NAME}`}
              onPress={() => open(COMPANY_URL)}
            />
          </SettingsCard>
          <UpdateSection />
          <SettingsCard>
            <SettingsRow
              hasChevron
              title={t('settings.privacyAndData')}
              onPress={() => navigation.navigate('PrivacySettings')}
            />
            <SettingsRow
              hasChevron
              title={t('settings.privacyPolicy')}
              onPress={() => open(PRIVACY_POLICY_URL)}
            />
            <SettingsRow
              hasChevron
              title={t('settings.termsOfService')}
              onPress={() => open(getTermsOfServiceUrl())}
            />
          </SettingsCard>
          <SettingsCard isDangerous title={t('settings.dangerZone')}>
            <DeleteAccountRow />
          </SettingsCard>
          {__DEV__ && <GalleryCard />}
          <Pressable role="button" onPress={askToSignOut} style={styles.signOut}>
            <Text style={styles.signOutText}>{t('auth.logout')}</Text>
          </Pressable>
        </View>
      </View>
    </ScreenFrame>
  );
}

/** Only developers see it. */
function GalleryCard() {
  const navigation = useNavigation<NavigationProp<SettingsRoutes>>();
  return (
    <SettingsCard>
      {/* biome-ignore lint/plugin: no user reads it */}
      <SettingsRow hasChevron title="Gallery" onPress={() => navigation.navigate('Gallery')} />
    </SettingsCard>
  );
}

function UserCard() {
  const styles = useStyles();
  const user = useUser();
  return (
    <View style={styles.user}>
      <View style={styles.avatar}>
        <Text style={styles.initial}>{user?.name?.charAt(0).toUpperCase() || '?'}</Text>
      </View>
      <View style={styles.names}>
        <Text style={styles.name}>{user?.name}</Text>
        <Text style={styles.email}>{user?.email}</Text>
      </View>
    </View>
  );
}

function Integrations() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<SettingsRoutes>>();
  // What a coach's phone measures belongs to nobody of the squad.
  const isAthlete = useStore(() => ownHealthAthleteId() !== null);
  const [isHealthOpen, setIsHealthOpen] = useState(false);
  return (
    <SettingsCard title={t('settings.integrations')}>
      {isAthlete && <HealthConnectionRow onPress={() => setIsHealthOpen(true)} />}
      <HealthSettingsModal visible={isHealthOpen} onClose={() => setIsHealthOpen(false)} />
      <PanelRow onPress={() => navigation.navigate('LedPanel')} />
    </SettingsCard>
  );
}

function PanelRow({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const panel = useStore((state) => state.ledPanelDevice);
  return (
    <SettingsRow
      hasChevron
      Icon={PanelIcon}
      title={t('ledPanel.title')}
      description={panel ? panel.name || t('ledPanel.connectedDevice') : t('ledPanel.notConnected')}
      end={panel && <IconCircleCheck size={22} color={colors.success} />}
      onPress={onPress}
    />
  );
}

function ExportCard() {
  const { t } = useTranslation();
  const [isBusy, setIsBusy] = useState(false);
  const start = async () => {
    setIsBusy(true);
    await exportData();
    setIsBusy(false);
  };
  return (
    <SettingsCard>
      <SettingsRow
        hasChevron
        title={t(isBusy ? 'settings.exporting' : 'settings.exportData')}
        description={t('settings.exportDataDescription')}
        disabled={isBusy}
        onPress={start}
      />
    </SettingsCard>
  );
}

async function writeToSupport(): Promise<void> {
  const subject = encodeURIComponent(`Kestrova App Feedback (v${APP_VERSION}, android)`);
  if (await openAddress(`mailto:${SUPPORT_EMAIL}?subject=${subject}`)) return;
  logger.error('[SettingsScreen] Failed to open email client');
  const { t } = i18n;
  tellFailure(t('settings.emailClientError', { email: SUPPORT_EMAIL }));
}

async function open(address: string): Promise<void> {
  if (!(await openAddress(address))) logger.error('[SettingsScreen] Failed to open', address);
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    columns: { flexDirection: 'row', gap: spacing.lg },
    column: { flex: 1, minWidth: 0 },
    user: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, marginBottom: spacing.lg },
    avatar: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 56,
      height: 56,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    initial: { ...typography.h2, color: colors.textDark },
    names: { flex: 1 },
    name: { ...typography.h3, color: colors.text },
    email: { ...typography.caption, color: colors.textSecondary },
    signOut: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      borderRadius: borderRadius.lg,
      backgroundColor: `${colors.error}10`,
    },
    signOutText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textError,
    },
  }),
);
