import IconEdit from '@tabler/icons-react-native/IconEdit';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { ProgressDots } from '@/ui/components/ProgressDots';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { haptics } from '@/ui/haptics';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { StepActions } from '../inputs/wizardParts';
import { currentStep, wizardProgress } from '../model/entryWizard';
import { ActivityStep } from './ActivityStep';
import { ConditionsStep } from './ConditionsStep';
import { FeelingsStep } from './FeelingsStep';
import { MetricsStep } from './MetricsStep';
import { PlanStep } from './PlanStep';
import { SegmentsStep } from './SegmentsStep';
import { type DiaryWizard, useDiaryWizard, type WizardProps } from './useDiaryWizard';

const steps = {
  activity: ActivityStep,
  metrics: MetricsStep,
  segments: SegmentsStep,
  weather: ConditionsStep,
  feelings: FeelingsStep,
  plan: PlanStep,
};

/** One entry in short steps. Mounted while it is open, so that each begins anew, today and now. */
export function DiaryEntryWizard(props: WizardProps) {
  const { t } = useTranslation();
  const colors = useColors();
  const wizard = useDiaryWizard(props);
  const { state, planned, activities } = wizard;
  const step = currentStep(state);
  const Step = steps[step];
  const isEntering = step === 'metrics' || step === 'segments';
  const count = isEntering ? state.added.length : activities.length;
  return (
    <FormModal
      visible
      hideSave
      title={t('diary.quickEntry.title')}
      icon={<IconEdit color={colors.textAccent} />}
      onClose={wizard.close}
      onBack={step === 'activity' ? undefined : wizard.back}
      step={step}
      footer={<Footer wizard={wizard} />}
    >
      <View style={styles.step}>
        <ProgressDots showsDone {...wizardProgress(state, planned.length > 0)} />
        {count > 0 && step !== 'feelings' && (
          <View style={styles.badge}>
            <QuietBadge text={t('diary.activitiesAdded', { count })} />
          </View>
        )}
        <Step wizard={wizard} />
      </View>
    </FormModal>
  );
}

function Footer({ wizard }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const { state, dispatch, planned } = wizard;
  const step = currentStep(state);
  const goOn = () => {
    haptics.light();
    dispatch({ type: 'next' });
  };
  if (step === 'activity') {
    return (
      <View style={styles.choices}>
        <View style={styles.choice}>
          <ActionButton
            look="plain"
            label={t('diary.wizard.openFullForm')}
            onPress={wizard.openFullForm}
          />
        </View>
        {state.added.length > 0 && (
          <View style={styles.choice}>
            <ActionButton label={t('common.skip')} onPress={goOn} />
          </View>
        )}
      </View>
    );
  }
  const isLast = step === 'plan' || (step === 'feelings' && planned.length === 0);
  return (
    <StepActions
      onBack={wizard.back}
      label={t(isLast ? 'diary.wizard.createEntry' : 'common.next')}
      onPress={isLast ? wizard.create : goOn}
      isBusy={wizard.isSaving}
      testID={`wizard-${step}-next`}
    />
  );
}

const styles = StyleSheet.create({
  step: { gap: spacing.md },
  badge: { alignItems: 'center' },
  choices: { flexDirection: 'row', gap: spacing.sm },
  choice: { flex: 1 },
});
