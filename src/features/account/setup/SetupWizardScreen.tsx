import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { AdaptiveSafeAreaView } from '@/ui/components/AdaptiveSafeAreaView';
import { ProgressDots } from '@/ui/components/ProgressDots';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { useSetupWizard } from './useSetupWizard';

/** Leads a new user through what the app needs to be of use. `onDismiss` follows at its end. */
export function SetupWizardScreen({ onDismiss }: { onDismiss: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const wizard = useSetupWizard(onDismiss);
  const { step, visible, isSkipping, isWorking } = wizard;
  if (!step) {
    return (
      <AdaptiveSafeAreaView style={styles.waiting}>
        <ActivityIndicator size="large" color={colors.textAccent} />
      </AdaptiveSafeAreaView>
    );
  }
  const Step = step.component;
  return (
    <AdaptiveSafeAreaView edges={['top', 'right', 'bottom', 'left']}>
      <View style={styles.header}>
        <View style={styles.side} />
        {visible.length > 1 && (
          <ProgressDots showsDone count={visible.length} current={visible.indexOf(step)} />
        )}
        <View style={styles.side}>
          <ActionButton
            look="quiet"
            label={t('setupWizard.skip')}
            isBusy={isSkipping}
            disabled={isWorking}
            onPress={wizard.skipAll}
          />
        </View>
      </View>
      <View style={[styles.step, isSkipping && styles.untouchable]}>
        <Step
          key={step.id}
          isBusy={isWorking}
          setIsBusy={wizard.setIsWorking}
          onComplete={wizard.complete}
          onSkip={wizard.skip}
        />
      </View>
    </AdaptiveSafeAreaView>
  );
}

const styles = StyleSheet.create({
  waiting: { alignItems: 'center', justifyContent: 'center' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 60,
    paddingHorizontal: spacing.sm,
  },
  side: { flex: 1, alignItems: 'flex-end' },
  step: { flex: 1 },
  untouchable: { pointerEvents: 'none' },
});
