import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { NoticeBox } from '@/features/account/components/NoticeBox';
import { FormField } from '@/ui/components/FormField';
import { IconChips } from '@/ui/components/IconChips';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { useToday } from '@/ui/hooks/useToday';
import { spacing } from '@/ui/theme/tokens';
import { isTemplateGiven } from '../model/hasPlanRunning';
import { PLAN_TYPES } from '../model/trainingPlan';
import { AthleteAndStart } from './AthleteAndStart';
import { useEditedPlan } from './PlanEditorContext';

/** What a plan says of itself, above its weeks. */
export function PlanBasics() {
  const { t } = useTranslation();
  const { fields, text, change, plan } = useEditedPlan();
  const today = useToday();
  const isGiven = useStore(
    ({ trainingPlans }) => plan?.is_template && isTemplateGiven(trainingPlans, plan.id, today),
  );
  return (
    <View style={styles.column}>
      {isGiven && <NoticeBox tone="warning" text={t('trainingPlans.templateIsGiven')} />}
      <FormField
        {...text('name')}
        label={t('trainingPlans.planName')}
        placeholder={t('trainingPlans.planNamePlaceholder')}
        required
        maxLength={255}
        testID="plan-name"
      />
      <FormField
        {...text('description')}
        label={t('trainingPlans.description')}
        placeholder={t('trainingPlans.descriptionPlaceholder')}
        multiline
        style={styles.description}
      />
      <LabelledChips label={t('trainingPlans.planType')}>
        <IconChips
          label={t('trainingPlans.planType')}
          options={PLAN_TYPES.map((key) => ({ key, label: t(`trainingPlans.types.${key}`) }))}
          value={fields.type}
          onPress={(type) => change({ type })}
        />
      </LabelledChips>
      {plan && !plan.is_template && <AthleteAndStart />}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
  description: { minHeight: 88 },
});
