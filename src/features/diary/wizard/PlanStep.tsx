import { useTranslation } from 'react-i18next';
import { PlanCheckInPicker } from '../inputs/PlanCheckInPicker';
import { StepTitle } from '../inputs/wizardParts';
import type { DiaryWizard } from './useDiaryWizard';

export function PlanStep({ wizard }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const { state, dispatch, planned, planStatuses, presets } = wizard;
  return (
    <>
      <StepTitle
        title={t('diary.wizard.planCheckIn.title')}
        subtitle={t('diary.wizard.planCheckIn.subtitle')}
      />
      <PlanCheckInPicker
        sessions={planned}
        statuses={planStatuses}
        presets={presets}
        onChange={(id, status) =>
          dispatch({
            type: 'answer',
            changes: { planStatuses: { ...state.answers.planStatuses, [id]: status } },
          })
        }
      />
    </>
  );
}
