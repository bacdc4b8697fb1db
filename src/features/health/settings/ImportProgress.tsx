import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { PlanProgressBar } from '@/features/plans/progress/PlanProgressBar';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { HistoricalImportProgress } from '../import/runHistoricalImport';

/** Null until the first step begins. */
export function ImportProgress({ progress }: { progress: HistoricalImportProgress | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (!progress) {
    return (
      <View style={styles.panel}>
        <ActivityIndicator color={colors.textAccent} />
        <Text style={styles.phase}>{t('health.import.importing')}</Text>
      </View>
    );
  }
  const { phase, currentItem, currentStep, totalSteps } = progress;
  return (
    <View style={styles.panel}>
      <Text style={styles.phase}>{phase}</Text>
      <PlanProgressBar percentage={Math.round((currentStep / totalSteps) * 100)} />
      <Text style={styles.detail}>{currentItem}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    panel: { gap: spacing.md, paddingVertical: spacing.xl },
    phase: { ...typography.h3, textAlign: 'center', color: colors.text },
    detail: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
  }),
);
