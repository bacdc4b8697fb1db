import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { openAddress } from '@/platform/openAddress';
import { MEDICAL_DISCLAIMER_URL } from '@/shared/legalLinks';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** What the advice is about; without one it is any. */
export type DisclaimerType = 'recovery' | 'cycle';

export function disclaimerText(type: DisclaimerType | undefined) {
  if (type === 'recovery') return 'medicalDisclaimer.recoveryScore.description';
  if (type === 'cycle') return 'medicalDisclaimer.cycleTracking.description';
  return 'medicalDisclaimer.notMedicalDeviceDescription';
}

interface Props {
  type?: DisclaimerType;
  onClose: () => void;
}

/** What the app is not, and when to see a doctor. */
export function MedicalDisclaimer({ type, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const openPage = async () => {
    if (await openAddress(MEDICAL_DISCLAIMER_URL)) return;
    logger.error('[MedicalDisclaimer] Failed to open URL:', MEDICAL_DISCLAIMER_URL);
  };
  return (
    <FormModal
      visible
      hideSave
      onClose={onClose}
      title={t('medicalDisclaimer.title')}
      footer={<ActionButton label={t('medicalDisclaimer.iUnderstand')} onPress={onClose} />}
    >
      <View style={styles.sections}>
        <Section title={t('medicalDisclaimer.notMedicalDevice')}>
          <Text style={styles.text}>{t('medicalDisclaimer.notMedicalDeviceDescription')}</Text>
        </Section>
        {type === 'recovery' && (
          <Section title={t('medicalDisclaimer.recoveryScore.title')}>
            <Text style={styles.text}>{t('medicalDisclaimer.recoveryScore.description')}</Text>
            <Points texts={t('medicalDisclaimer.recoveryScore.points', { returnObjects: true })} />
          </Section>
        )}
        {type === 'cycle' && (
          <Section title={t('medicalDisclaimer.cycleTracking.title')}>
            <Text style={styles.text}>{t('medicalDisclaimer.cycleTracking.description')}</Text>
            {t('medicalDisclaimer.cycleTracking.warnings', { returnObjects: true }).map(
              (warning) => (
                <View key={warning} style={styles.warning}>
                  <WarningIcon size={18} color={colors.error} />
                  <Text style={styles.warningText}>{warning}</Text>
                </View>
              ),
            )}
            <Text style={styles.text}>{t('medicalDisclaimer.cycleTracking.consultDoctor')}</Text>
          </Section>
        )}
        <Section title={t('medicalDisclaimer.thirdPartyData.title')}>
          <Text style={styles.text}>{t('medicalDisclaimer.thirdPartyData.description')}</Text>
          <Text style={styles.text}>{t('medicalDisclaimer.thirdPartyData.notice')}</Text>
        </Section>
        <Section title={t('medicalDisclaimer.seekMedicalAdvice.title')}>
          <Points
            texts={t('medicalDisclaimer.seekMedicalAdvice.situations', { returnObjects: true })}
          />
        </Section>
        <View style={styles.emergency}>
          <Text role="heading" aria-level={2} style={[styles.title, styles.warningText]}>
            {t('medicalDisclaimer.emergency.title')}
          </Text>
          <Text style={styles.warningText}>{t('medicalDisclaimer.emergency.message')}</Text>
        </View>
        <ActionButton
          look="quiet"
          label={t('medicalDisclaimer.viewFullDisclaimer')}
          onPress={() => void openPage()}
        />
      </View>
    </FormModal>
  );
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

function Points({ texts }: { texts: readonly string[] }) {
  const styles = useStyles();
  return texts.map((text) => (
    <View key={text} style={styles.point}>
      <Text style={styles.text}>•</Text>
      <Text style={[styles.text, styles.pointText]}>{text}</Text>
    </View>
  ));
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    sections: { gap: spacing.lg },
    section: { gap: spacing.sm },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.caption, lineHeight: 20, color: colors.text },
    point: { flexDirection: 'row', gap: spacing.sm },
    pointText: { flex: 1 },
    warning: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.error}10`,
    },
    warningText: { ...typography.caption, flexShrink: 1, lineHeight: 20, color: colors.textError },
    emergency: {
      gap: spacing.sm,
      padding: spacing.md,
      borderWidth: 1,
      borderColor: colors.error,
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.error}10`,
    },
  }),
);
