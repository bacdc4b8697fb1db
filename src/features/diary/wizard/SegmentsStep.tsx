import { useTranslation } from 'react-i18next';
import { KmSegmentFields } from '../inputs/KmSegmentFields';
import { StepTitle } from '../inputs/wizardParts';
import type { DiaryWizard } from './useDiaryWizard';

export function SegmentsStep({ wizard }: { wizard: DiaryWizard }) {
  const { t } = useTranslation();
  const { state, dispatch } = wizard;
  return (
    <>
      <StepTitle title={t('diary.wizard.kmSegments')} subtitle={t('diary.wizard.kmSegmentsHint')} />
      <KmSegmentFields
        segments={state.activity.kmSegments ?? []}
        onChange={(kmSegments) => dispatch({ type: 'enter', changes: { kmSegments } })}
        testID="wizard-segment"
      />
    </>
  );
}
