import { type RouteProp, useRoute } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import type { ScreenRoutes } from '@/shared/routes';
import { FormScreen } from '@/ui/components/FormScreen';
import { PlanEditorContext } from './PlanEditorContext';
import { PlanSheets } from './PlanSheets';
import { usePlanEditor } from './usePlanEditor';
import { WeekList } from './WeekList';

/** Writes a template, or changes a plan. */
export function CreateTrainingPlanScreen() {
  const { t } = useTranslation();
  const { params } = useRoute<RouteProp<ScreenRoutes, 'CreateTrainingPlan'>>();
  const editor = usePlanEditor(params ?? {});
  const { fields, plan, openWeeks, commands } = editor;
  return (
    <FormScreen
      title={t(plan ? 'trainingPlans.editPlan' : 'trainingPlans.createPlan')}
      form={editor}
      notFoundText={t('trainingPlans.planNotFound')}
      testID="plan-save"
      scrolls={false}
    >
      <PlanEditorContext value={editor}>
        <WeekList weeks={fields.weeks} openWeeks={openWeeks} commands={commands} />
        <PlanSheets />
      </PlanEditorContext>
    </FormScreen>
  );
}
