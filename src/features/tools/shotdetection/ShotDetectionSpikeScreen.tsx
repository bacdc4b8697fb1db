import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { openCv } from '@/platform/openCv';

import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { DetectionResult } from './DetectionResult';
import type { OpenCvProbe } from './model/extraction';
import { useShotDetection } from './useShotDetection';

/** An experiment: shots found on the photo of a target. */
export function ShotDetectionSpikeScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation();
  const { isRunning, error, clearError, detection, detect } = useShotDetection();
  const [probe, setProbe] = useState<OpenCvProbe | null>(null);

  const runSelfTest = async () => {
    clearError();
    setProbe(await openCv.probe());
  };
  const start = (kind: 'paper' | 'board') => {
    setProbe(null);
    void detect(kind);
  };

  return (
    <ScreenFrame
      needsNoRecords
      scrolls
      title={t('shotDetection.title')}
      onBack={() => navigation.goBack()}
    >
      <View style={styles.column}>
        <ActionButton look="choice" label={t('shotDetection.selfTest')} onPress={runSelfTest} />
        {probe && (
          <Text style={styles.technical}>
            {probe.ok
              ? t('shotDetection.selfTestPassed', { count: probe.contourCount })
              : t('shotDetection.selfTestFailed', { message: probe.message })}
          </Text>
        )}
        <ButtonRow>
          <ActionButton
            label={t('shotDetection.paperPhoto')}
            disabled={isRunning}
            onPress={() => start('paper')}
          />
          <ActionButton
            label={t('shotDetection.boardPhoto')}
            disabled={isRunning}
            onPress={() => start('board')}
          />
        </ButtonRow>
        {isRunning && <ActivityIndicator color={colors.textAccent} />}
        {error !== null && (
          <View role="alert" style={styles.error}>
            <Text style={styles.errorTitle}>{t('shotDetection.errorTitle')}</Text>
            <Text style={styles.technical}>{error}</Text>
            <Text style={styles.about}>{t('shotDetection.errorHint')}</Text>
          </View>
        )}
        {detection && <DetectionResult detection={detection} />}
        <Text style={styles.about}>{t('shotDetection.about')}</Text>
      </View>
    </ScreenFrame>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: 12 },
    technical: { ...typography.small, fontFamily: 'monospace', color: colors.textSecondary },
    error: {
      gap: spacing.sm,
      padding: spacing.md,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.error,
    },
    errorTitle: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textError,
    },
    about: { ...typography.small, color: colors.textSecondary },
  }),
);
