import IconLock from '@tabler/icons-react-native/IconLock';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { TextKey } from '@/i18n/textKey';
import { PRIVACY_POLICY_URL } from '@/shared/legalLinks';
import { ActionButton } from '@/ui/components/ActionButton';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { grantConsent } from '../consent/changeConsent';
import { PointsBox } from '../consent/PointsBox';
import { PolicyLink } from '../consent/PolicyLinks';
import type { ConsentType } from '../model/consents';
import { SetupPage } from './SetupPage';
import type { SetupStepProps } from './setupSteps';

interface Props extends SetupStepProps {
  type: ConsentType;
  /** Of the texts about this kind of data. */
  group: 'consent.healthData' | 'consent.cycleData';
  icon: ReactNode;
  allowLabel: string;
  collected: TextKey[];
  notice?: TextKey;
  rights: TextKey[];
}

/** Asks for the consent to one sensitive kind of data. */
export function ConsentStep(props: Props) {
  const { type, group, icon, allowLabel, collected, notice, rights, ...step } = props;
  const { isBusy, setIsBusy, onComplete, onSkip } = step;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();

  const allow = async () => {
    setIsBusy(true);
    const logLine = `[SetupWizardScreen] Failed to grant the consent ${type}:`;
    await orTell(logLine, 'consent.grantFailed', async () => {
      await grantConsent(type, '[SetupWizardScreen]', { startsImport: false });
      onComplete();
    });
    setIsBusy(false);
  };
  return (
    <SetupPage
      icon={icon}
      title={t(`${group}.title`)}
      description={t(`${group}.description`)}
      footer={
        <>
          <ActionButton label={allowLabel} isBusy={isBusy} onPress={allow} />
          <ActionButton
            look="quiet"
            label={t('consent.skipForNow')}
            disabled={isBusy}
            onPress={onSkip}
          />
        </>
      }
    >
      <PointsBox title={t(`${group}.whatWeCollect`)} points={collected.map((key) => t(key))} />
      {notice && (
        <View style={styles.notice}>
          <IconLock size={20} color={colors.textAccent} />
          <Text style={styles.text}>{t(notice)}</Text>
        </View>
      )}
      <PointsBox title={t(`${group}.yourRights`)} points={rights.map((key) => t(key))} />
      <View style={styles.link}>
        <PolicyLink label={t('consent.viewPrivacyPolicy')} address={PRIVACY_POLICY_URL} />
      </View>
    </SetupPage>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    notice: {
      flexDirection: 'row',
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.primaryLight,
    },
    text: { ...typography.caption, flex: 1, lineHeight: 20, color: colors.textSecondary },
    link: { alignItems: 'center' },
  }),
);
