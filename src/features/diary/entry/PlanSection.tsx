import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { PlanCheckInPicker } from '../inputs/PlanCheckInPicker';
import { recordedStatuses, sessionsToCheckIn } from '../model/plannedCheckIns';
import { usePlanRecords } from '../usePlanRecords';
import { EntrySection, type InForm } from './EntrySection';

const none = {};

/** Nothing on a day without a planned session that waits for an answer. */
export function PlanSection({ form, sections, athleteId }: InForm) {
  const { t } = useTranslation();
  const { entry_date, planStatuses } = form.fields;
  const records = usePlanRecords();
  const planned = useMemo(
    () => sessionsToCheckIn(records, athleteId, entry_date),
    [records, athleteId, entry_date],
  );
  if (planned.length === 0) return null;
  return (
    <EntrySection
      sections={sections}
      name="plan"
      title={t('diary.wizard.planCheckIn.title')}
      count={planned.length}
    >
      <PlanCheckInPicker
        sessions={planned}
        statuses={{ ...recordedStatuses(records, planned), ...planStatuses }}
        presets={none}
        onChange={(id, status) => form.change({ planStatuses: { ...planStatuses, [id]: status } })}
      />
    </EntrySection>
  );
}
