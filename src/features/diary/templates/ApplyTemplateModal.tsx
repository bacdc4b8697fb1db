/*
 * A dialog in two steps that gives a diary template to one athlete from a chosen start day. The
 * step follows from whether an athlete is known: without one the list shows and saving is hidden,
 * with one the preview takes its place. Saving passes through `useOneAtATime`, whose busy flag
 * also takes away the way to close the dialog until the request has ended.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { Athlete } from '@/features/athletes/model/athlete';
import { useEditableAthletes } from '@/features/athletes/useEditableAthletes';
import { FormModal } from '@/ui/components/FormModal';
import { useToast } from '@/ui/components/ToastProvider';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useToday } from '@/ui/hooks/useToday';
import type { DiaryTemplate } from '../model/diaryTemplate';
import { ApplyPreview } from './ApplyPreview';
import { AthleteToApply } from './AthleteToApply';
import { applyDiaryTemplate } from './changeTemplate';

interface Props {
  template: DiaryTemplate;
  onClose: () => void;
  onApplied: () => void;
}

/** First the athlete, then the day on which the template begins; there only while it is open. */
export function ApplyTemplateModal({ template, onClose, onApplied }: Props) {
  const { t } = useTranslation();
  const { showToast } = useToast();
  const today = useToday();
  const athletes = useEditableAthletes();
  const [chosen, setChosen] = useState<Athlete | null>(null);
  // `today` is only the first value: if the day changes while the dialog is open, the chosen date
  // stays.
  const [startDate, setStartDate] = useState(today);
  const { isBusy, run } = useOneAtATime();
  // With exactly one editable athlete the first step is skipped; with none or several this stays
  // null until a tap. Changing the athlete sets `chosen` back to null, which would lead to the
  // same person again if there were only one, so that way is offered only for two or more.
  const athlete = chosen ?? (athletes.length === 1 ? athletes[0]! : null);

  const apply = async () => {
    if (!athlete) return;
    const logLine = '[DiaryTemplateDetailScreen] Failed to apply template';
    // A rejected request leaves this callback at the `await`, so the haptics, the toast and
    // `onApplied` follow only a success.
    await run(logLine, 'diary.templates.applyError', async () => {
      const { skipped } = await applyDiaryTemplate(template.id, athlete.id, startDate);
      haptics.success();
      showToast(
        'success',
        t(skipped > 0 ? 'diary.templates.applySuccessWithSkipped' : 'diary.templates.applySuccess'),
      );
      onApplied();
    });
  };
  return (
    <FormModal
      visible
      title={t(athlete ? 'diary.templates.applyTemplate' : 'diary.templates.selectAthlete')}
      step={athlete ? 'day' : 'athlete'}
      onClose={isBusy ? undefined : onClose}
      hideSave={!athlete}
      saveLabel={t('diary.templates.apply')}
      onSave={apply}
      isLoading={isBusy}
    >
      {athlete ? (
        <ApplyPreview
          template={template}
          athlete={athlete}
          onChangeAthlete={athletes.length > 1 ? () => setChosen(null) : undefined}
          startDate={startDate}
          onStartDate={setStartDate}
        />
      ) : (
        <AthleteToApply athletes={athletes} onChoose={setChosen} />
      )}
    </FormModal>
  );
}
