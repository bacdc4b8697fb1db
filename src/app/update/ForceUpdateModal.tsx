import IconDeviceMobileDown from '@tabler/icons-react-native/IconDeviceMobileDown';
import IconDownload from '@tabler/icons-react-native/IconDownload';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { appFiles } from '@/platform/appFiles';
import { openStore, type VersionCheckResult } from '@/server/versionCheck';
import { logger } from '@/shared/logger';
import { FormModal } from '@/ui/components/FormModal';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { DialogButton } from './DialogButton';

type Props = Pick<
  VersionCheckResult,
  'currentVersion' | 'minimumVersion' | 'updateUrl' | 'apkUrl' | 'message'
>;

/** Only an update leads out of it, or a later answer of the server. */
export function ForceUpdateModal(props: Props) {
  const { currentVersion, minimumVersion, updateUrl, apkUrl, message } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <FormModal
      visible
      narrow
      hideSave
      title={t('version.updateRequired')}
      icon={<IconDownload color={colors.textAccent} />}
    >
      <View style={styles.body}>
        <IconDeviceMobileDown size={48} color={colors.textAccent} />
        <Text style={styles.message}>
          {message || t('version.updateRequiredMessage', { version: minimumVersion })}
        </Text>
        <View>
          <Text style={styles.version}>
            {t('common.labelled', { label: t('version.currentVersion'), value: currentVersion })}
          </Text>
          <Text style={styles.version}>
            {t('common.labelled', { label: t('version.minimumVersion'), value: minimumVersion })}
          </Text>
        </View>
        {appFiles.update ? (
          <UpdateButton update={appFiles.update} />
        ) : (
          <StoreButtons updateUrl={updateUrl} apkUrl={apkUrl} />
        )}
      </View>
    </FormModal>
  );
}

function StoreButtons({ updateUrl, apkUrl }: Pick<Props, 'updateUrl' | 'apkUrl'>) {
  const { t } = useTranslation();
  return (
    <>
      {(updateUrl || !apkUrl) && (
        <DialogButton
          label={t(apkUrl ? 'version.store' : 'version.updateNow')}
          onPress={() => openStore(updateUrl || undefined)}
        />
      )}
      {apkUrl && (
        <DialogButton
          isSecondary
          label={t('version.downloadApk')}
          onPress={() => openStore(apkUrl)}
        />
      )}
    </>
  );
}

/** A browser fetches the new version itself. */
function UpdateButton({ update }: { update: () => Promise<void> }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [state, setState] = useState<'waiting' | 'busy' | 'failed'>('waiting');
  const press = () => {
    setState('busy');
    update().catch((error) => {
      logger.warn('[VersionCheck] The new version could not be loaded:', error);
      setState('failed');
    });
  };
  return (
    <>
      <DialogButton label={t('version.updateNow')} isBusy={state === 'busy'} onPress={press} />
      {state === 'failed' && (
        <Text {...spokenAlert} style={styles.failure}>
          {t('browser.checkConnection')}
        </Text>
      )}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    body: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.lg },
    message: { ...typography.body, textAlign: 'center', color: colors.text },
    version: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    failure: { ...typography.caption, textAlign: 'center', color: colors.textError },
  }),
);
