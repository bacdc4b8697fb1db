import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, Platform, StyleSheet, Text, View } from 'react-native';
import { checkForUpdates, openStore, type VersionCheckResult } from '@/server/versionCheck';
import { APP_VERSION } from '@/shared/config';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SettingsCard } from './SettingsCard';
import { SettingsRow } from './SettingsRow';

/** A page is the newest version whenever it is loaded: a browser has nothing to update. */
const canUpdate = Platform.OS !== 'web';

/** The version of the app, and what the server says of it. */
export function UpdateSection() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <SettingsCard>
      <SettingsRow
        title={t('version.currentVersion')}
        end={<Text style={styles.version}>{APP_VERSION}</Text>}
      />
      {canUpdate && <ServedVersion />}
    </SettingsCard>
  );
}

function ServedVersion() {
  const { t } = useTranslation();
  const colors = useColors();
  const { result, isChecking, check } = useVersionCheck();
  if (!result) return <ActivityIndicator size="small" color={colors.textAccent} />;
  if (result.enabled === false) return null;
  if (result.forceUpdate || result.updateAvailable) return <NewerVersion result={result} />;
  return (
    <SettingsRow
      title={t('version.upToDate')}
      description={t(isChecking ? 'version.checking' : 'version.tapToCheck')}
      disabled={isChecking}
      onPress={() => check(true)}
      end={
        isChecking ? (
          <ActivityIndicator size="small" color={colors.textAccent} />
        ) : (
          <CheckIcon size={20} color={colors.success} />
        )
      }
    />
  );
}

function useVersionCheck() {
  const [result, setResult] = useState<VersionCheckResult | null>(null);
  const [isChecking, setIsChecking] = useState(true);
  const check = useCallback(async (isForced: boolean) => {
    setIsChecking(true);
    try {
      setResult(await checkForUpdates(isForced));
    } catch (error) {
      logger.error('[UpdateSection] Failed to check for updates:', error);
    }
    setIsChecking(false);
  }, []);
  useFocusEffect(useCallback(() => void check(false), [check]));
  return { result, isChecking, check };
}

function NewerVersion({ result }: { result: VersionCheckResult }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [isOpening, setIsOpening] = useState(false);
  const {
    forceUpdate: isRequired,
    latestVersion: version,
    releaseNotes,
    updateUrl,
    apkUrl,
  } = result;
  const open = async (address: string) => {
    setIsOpening(true);
    try {
      await openStore(address);
    } catch (error) {
      logger.error('[UpdateSection] Failed to open store:', error);
    }
    setIsOpening(false);
  };
  const updateText = isRequired ? 'version.updateNow' : 'version.update';
  return (
    <View style={[styles.panel, isRequired ? styles.required : styles.available]}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t(isRequired ? 'version.updateRequired' : 'version.updateAvailable')}
      </Text>
      <Text style={styles.text}>
        {t(isRequired ? 'version.updateRequiredMessage' : 'version.newVersionAvailable', {
          version,
        })}
      </Text>
      {releaseNotes ? <Text style={styles.notes}>{releaseNotes}</Text> : null}
      {updateUrl ? (
        <ActionButton
          look={isRequired ? 'danger' : 'primary'}
          label={t(apkUrl ? 'version.store' : updateText)}
          isBusy={isOpening}
          onPress={() => open(updateUrl)}
        />
      ) : null}
      {apkUrl ? (
        <ActionButton
          look="choice"
          label={t('version.apk')}
          disabled={isOpening}
          onPress={() => open(apkUrl)}
        />
      ) : null}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    version: { ...typography.body, color: colors.textSecondary },
    panel: {
      gap: spacing.sm,
      margin: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
    },
    required: { backgroundColor: `${colors.error}20` },
    available: { backgroundColor: `${colors.primary}20` },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.caption, color: colors.text },
    notes: { ...typography.small, fontStyle: 'italic', color: colors.textSecondary },
  }),
);
