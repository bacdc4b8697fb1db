import { useEffect, useEffectEvent, useMemo, useReducer, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type DraftPlace, loadDraft, moveDraft, storeDraft } from '@/data/drafts';
import { useStore } from '@/data/store/useStore';
import { onForegroundChange } from '@/platform/appForeground';
import type { SavedOn } from '@/server/serverFirst';
import { toDateString } from '@/shared/days';
import { useDraft } from '@/ui/hooks/useDraft';
import { useUnsavedChangesGuard } from '@/ui/hooks/useUnsavedChangesGuard';
import { diaryLeavingTexts } from '../leavingTexts';
import type { ActivityType } from '../model/diaryActivity';
import { entryFieldsOfWizard } from '../model/entryFields';
import { activitiesIn, enteredIn, entryWizard, startWizard, toldIn } from '../model/entryWizard';
import {
  checkInsOf,
  presetCheckIns,
  recordedStatuses,
  sessionsToCheckIn,
} from '../model/plannedCheckIns';
import { usePlanRecords } from '../usePlanRecords';
import { useResultSaving } from './useResultSaving';

export interface WizardProps {
  athleteId: string;
  /** Of the draft to go on with; else a new entry is of today. */
  date?: string;
  /** Chosen before. */
  activityType?: ActivityType;
  onClose: () => void;
  /** For an entry of the chosen day. */
  onOpenFullForm: (date: string) => void;
  onSaved: (entryId: string, savedOn: SavedOn) => void;
}

export type DiaryWizard = ReturnType<typeof useDiaryWizard>;

export function useDiaryWizard(props: WizardProps) {
  const { athleteId, date, activityType, onClose, onOpenFullForm, onSaved } = props;
  const { t } = useTranslation();
  const [state, dispatch] = useReducer(entryWizard, null, () => {
    const { user } = useStore.getState();
    const begun = startWizard({
      asksForConditions: user?.diary_show_weather_prompt === true,
      asksForKilometres: user?.diary_show_km_segments === true,
    });
    return activityType ? entryWizard(begun, { type: 'pickType', activityType }) : begun;
  });
  const { entryDate, planStatuses } = state.answers;
  const records = usePlanRecords();
  const planned = useMemo(
    () => sessionsToCheckIn(records, athleteId, entryDate),
    [records, athleteId, entryDate],
  );
  const activities = activitiesIn(state);
  const recorded = recordedStatuses(records, planned);
  const presets = presetCheckIns(
    planned,
    activities.map(({ activityType }) => activityType),
  );

  const { isSaving, save } = useResultSaving();
  const { isDirty, mayLeave } = useUnsavedChangesGuard({
    values: enteredIn(state),
    isSaving,
    texts: diaryLeavingTexts(t),
    onDiscard: () => void draft.discard(),
  });
  const [openedOn, setOpenedOn] = useState(date ?? entryDate);
  const beginToday = useEffectEvent(() => {
    const today = toDateString(new Date());
    if (isDirty || date !== undefined || entryDate !== openedOn || today === openedOn) return;
    dispatch({ type: 'pickDay', entryDate: today });
    setOpenedOn(today);
  });
  // Left open overnight with nothing in it, it is as good as closed: its later steps show no day.
  useEffect(() => onForegroundChange((isInForeground) => isInForeground && beginToday()), []);
  const place: DraftPlace = { form: 'wizard', athleteId, date: openedOn };
  const draft = useDraft({
    place,
    content: isDirty ? state : null,
    restore: async (found) => {
      // Whoever begins anew means today: what is half-written for another day waits on the home screen.
      const isAskedFor = date !== undefined || found.answers.entryDate === openedOn;
      if (isAskedFor || !(await moveDraft(place, found.answers.entryDate))) {
        dispatch({ type: 'restore', state: found });
      }
    },
  });
  /** The form finds it as its own draft; one that waits there already is not written over. */
  const handOver = async (): Promise<boolean> => {
    const place: DraftPlace = { form: 'full', athleteId, date: entryDate };
    if (!isDirty || (await loadDraft(place))) return false;
    const { entryId, answers } = state;
    const fields = entryFieldsOfWizard({ ...answers, entryId, activities: toldIn(state) });
    await storeDraft(place, { ...fields, planStatuses: answers.planStatuses, entryId });
    await draft.discard();
    return true;
  };

  const create = async () => {
    const { planStatuses: _, ...answers } = state.answers;
    const planCheckIns = checkInsOf(planned, planStatuses, recorded, presets);
    const result = { ...answers, entryId: state.entryId, activities, planCheckIns };
    const savedOn = await save(result, athleteId);
    if (!savedOn) return;
    void draft.discard();
    onSaved(state.entryId, savedOn);
  };
  return {
    state,
    dispatch,
    activities,
    athleteId,
    planned,
    planStatuses: { ...recorded, ...planStatuses },
    presets,
    isSaving,
    back: () => {
      if (!isSaving) dispatch({ type: 'back' });
    },
    create,
    close: async () => {
      if (!isSaving && (await mayLeave())) onClose();
    },
    openFullForm: async () => {
      if (!isSaving && ((await handOver()) || (await mayLeave()))) onOpenFullForm(entryDate);
    },
  };
}
