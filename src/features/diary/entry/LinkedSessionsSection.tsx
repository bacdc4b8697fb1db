import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { inferEventsFromSessions } from '@/features/events/model/inferEventsFromSessions';
import { isDeletedSession } from '@/features/shooting/model/liveSessions';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { SessionAttachmentPicker } from '../inputs/SessionAttachmentPicker';
import { linkedSessionIds, unlinkSession } from '../model/entryFields';
import { EntrySection, type InForm } from './EntrySection';

/** The shootings of the day, and those that the entry is linked to already. */
export function LinkedSessionsSection({ form, sections, athleteId }: InForm) {
  const { t } = useTranslation();
  const { fields, change } = form;
  const { entry_date, event_ids } = fields;
  const linked = linkedSessionIds(fields);
  const areOffered = useStore((state) =>
    rowsBy(state.shootingSessions, 'athlete_id', athleteId).some(
      (session) =>
        !isDeletedSession(session) &&
        (session.session_date === entry_date || linked.includes(session.id)),
    ),
  );
  if (!areOffered) return null;

  const select = (ids: string[]) => {
    const removed = linked.find((id) => !ids.includes(id));
    if (removed) return change(unlinkSession(fields, removed));
    const added = ids.filter((id) => !linked.includes(id));
    const shooting_session_ids = [...fields.shooting_session_ids, ...added];
    // Once the user has had a say about the events, they stay as they are.
    if (form.areEventsChosen) return change({ shooting_session_ids });
    const events = inferEventsFromSessions(added, useStore.getState().shootingSessions);
    change({ shooting_session_ids, event_ids: [...new Set([...event_ids, ...events])] });
  };
  return (
    <EntrySection
      sections={sections}
      name="sessions"
      title={t('diary.linkedSessions')}
      Icon={ShootingIcon}
      count={linked.length}
    >
      <SessionAttachmentPicker
        athleteId={athleteId}
        date={entry_date}
        selectedSessionIds={linked}
        onSelectionChange={select}
      />
    </EntrySection>
  );
}
