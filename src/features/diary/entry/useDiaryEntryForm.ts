import { StackActions, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { DraftPlace } from '@/data/drafts';
import { activitiesOfEntry } from '@/data/store/diarySlice';
import { useStore } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { toDateString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import type { ScreenRoutes } from '@/shared/routes';
import { useToast } from '@/ui/components/ToastProvider';
import { useDraft } from '@/ui/hooks/useDraft';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { diaryLeavingTexts } from '../leavingTexts';
import type { DiaryEntry } from '../model/diaryEntry';
import {
  type EntryFields,
  entryFieldsOf,
  entryValuesOf,
  missingInEntry,
} from '../model/entryFields';
import { checkInsOf, recordedStatuses, sessionsToCheckIn } from '../model/plannedCheckIns';
import { savedOnDevice } from '../savedOnDevice';
import { saveEntry } from '../saveEntry';

export type DiaryEntryForm = ReturnType<typeof useDiaryEntryForm>;

/** Half-written: an edit with the entry as it was, or a new one. */
type LeftEntry =
  | { shown: DiaryEntry; fieldsBefore: EntryFields; fields: EntryFields }
  | (EntryFields & { entryId?: string });

export function useDiaryEntryForm(route: ScreenRoutes['DiaryEntryForm']) {
  const { athleteId, entryId, date } = route;
  const { t } = useTranslation();
  const { showToast } = useToast();
  const navigation = useNavigation();
  const [hasChosenEvents, setHasChosenEvents] = useState(false);
  const [openedFor] = useState(() => date ?? toDateString(new Date()));
  const form = useRecordForm({
    collection: 'diaryEntries',
    id: entryId,
    fieldsOf: (entry) => {
      const { diaryActivities, user } = useStore.getState();
      return entryFieldsOf(entry, entry ? activitiesOfEntry(diaryActivities, entry.id) : [], {
        entry_date: openedFor,
        visibility: usualVisibility(user),
      });
    },
    valuesOf: (fields) => entryValuesOf(fields, athleteId),
    problemIn: (fields) => {
      const missing = missingInEntry(fields);
      return missing && t(missing);
    },
    canEdit: () => athletePermissionsIn(useStore.getState(), athleteId).canEdit,
    save: async (edit, fields, before) => {
      const { activities, entry_date, planStatuses } = fields;
      const records = useStore.getState();
      const planned = sessionsToCheckIn(records, athleteId, entry_date);
      const savedOn = await saveEntry({
        ...edit,
        activities,
        activitiesBefore: before?.activities,
        planCheckIns: checkInsOf(
          planned,
          planStatuses,
          recordedStatuses(records, planned),
          // Its question lies below the first screen: who hasn't seen it has said nothing.
          {},
        ),
      });
      await draft.discard();
      if (savedOn === 'device') showToast('info', savedOnDevice());
    },
    withNewIds: (fields) => ({
      ...fields,
      activities: fields.activities.map((activity) => ({ ...activity, id: generateId() })),
    }),
    goneText: t('diary.entryDeletedMeanwhile'),
    leavingTexts: diaryLeavingTexts(t),
    onDiscard: () => void draft.discard(),
    onSaved: (id) => {
      const below = navigation.getState()?.routes.at(-2);
      // The page below would look for the deleted entry, in whose place this one was made.
      if (entryId && id !== entryId && below?.name === 'DiaryEntryDetail') {
        navigation.dispatch(StackActions.popTo(below.name, { athleteId, entryId: id }));
      } else navigation.goBack();
    },
  });
  const { isReady, isDirty, fields, fieldsBefore, shown } = form;
  const place: DraftPlace = entryId
    ? { form: 'edit', athleteId: entryId, date: '' }
    : { form: 'full', athleteId, date: openedFor };
  const draft = useDraft<LeftEntry>({
    place: isReady ? place : null,
    content: isDirty
      ? shown
        ? { shown, fieldsBefore, fields }
        : { ...fields, entryId: form.id }
      : null,
    restore: (found) => {
      if ('shown' in found) return form.resume(found);
      const { entryId: id = form.id, ...written } = found;
      form.resume({ id, fields: written });
    },
  });
  return {
    ...form,
    /** From then on a shooting session brings no event with it. */
    areEventsChosen: hasChosenEvents || form.fieldsBefore.event_ids.length > 0,
    chooseEvents: (event_ids: string[]) => {
      setHasChosenEvents(true);
      form.change({ event_ids });
    },
  };
}
