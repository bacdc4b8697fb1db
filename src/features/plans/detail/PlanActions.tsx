import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconFileTypePdf from '@tabler/icons-react-native/IconFileTypePdf';
import IconUsersPlus from '@tabler/icons-react-native/IconUsersPlus';
import { useTranslation } from 'react-i18next';
import { useDocumentExport } from '@/features/events/useDocumentExport';
import { exportTrainingPlanPdf } from '@/server/documents/pdfDocuments';
import type { AthletesRoutes } from '@/shared/routes';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { EditIcon, TrashIcon } from '@/ui/icons/actionIcons';
import type { TrainingPlan } from '../model/trainingPlan';
import { usePlanRights } from '../planRights';

interface Props {
  plan: TrainingPlan;
  isDeleting: boolean;
  onDelete: () => void;
}

/** What can be done with the plan as a whole, in the screen's header. */
export function PlanActions({ plan, isDeleting, onDelete }: Props) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canEdit } = usePlanRights(plan);
  const { isBusy, run } = useDocumentExport();
  const { id: planId, name, is_template } = plan;
  return (
    <>
      {is_template && (
        <HeaderButton
          Icon={IconUsersPlus}
          label={t('trainingPlans.attachToAthlete')}
          onPress={() => navigation.navigate('AssignPlan', { planId })}
        />
      )}
      <HeaderButton
        Icon={IconFileTypePdf}
        label={t('export.pdf')}
        isBusy={isBusy}
        onPress={() => run(() => exportTrainingPlanPdf(planId, name, { exportMode: true }))}
      />
      {canEdit && (
        <>
          <HeaderButton
            Icon={EditIcon}
            label={t('common.edit')}
            onPress={() => navigation.navigate('CreateTrainingPlan', { planId })}
          />
          <HeaderButton
            isDestructive
            Icon={TrashIcon}
            label={t('common.delete')}
            isBusy={isDeleting}
            onPress={onDelete}
          />
        </>
      )}
    </>
  );
}
