import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { askToDeletePlan } from './askToDeletePlan';
import { PlanActions } from './PlanActions';
import { PlanWeeks } from './PlanWeeks';

/** A template, or an athlete's plan and how they are getting on with it. */
export function TrainingPlanDetailScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { planId } = useRoute<RouteProp<AthletesRoutes, 'TrainingPlanDetail'>>().params;
  const plan = useStore((state) => state.getPlanById(planId));
  const [isDeleting, setIsDeleting] = useState(false);
  const remove = async () => {
    const isGone = await askToDeletePlan(planId, () => setIsDeleting(true));
    // The user may have left meanwhile.
    if (isGone && navigation.isFocused()) navigation.goBack();
    else setIsDeleting(false);
  };
  return (
    <ScreenFrame
      title={plan ? t('trainingPlans.plan') : undefined}
      needsNoRecords
      onBack={navigation.goBack}
      actions={plan && <PlanActions plan={plan} isDeleting={isDeleting} onDelete={remove} />}
    >
      {plan ? (
        <PlanWeeks plan={plan} />
      ) : (
        // On its way out the screen says nothing of what the user has deleted.
        !isDeleting && <EmptyState title={t('trainingPlans.planNotFound')} />
      )}
    </ScreenFrame>
  );
}
