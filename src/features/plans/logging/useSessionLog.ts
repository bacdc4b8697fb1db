import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { activitiesOfEntry } from '@/data/store/diarySlice';
import { type AppState, useStore } from '@/data/store/useStore';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useUnsavedChangesGuard } from '@/ui/hooks/useUnsavedChangesGuard';
import {
  type CompletionFields,
  completionFields,
  completionInput,
  withPlannedAmount,
} from '../model/completionFields';
import { pickNearestDiaryEntryId } from '../model/nearestDiaryEntry';
import { isTrainedStatus } from '../model/planCompletion';
import { logDay } from '../model/plannedDay';
import { replacedSessions } from '../model/replacedSessions';
import { sessionTitle } from '../model/sessionTypes';
import type { PlannedSession, TrainingPlan } from '../model/trainingPlan';
import { clearPlanCompletion, recordPlanCompletion } from '../recordPlanCompletion';
import { usePlanClearFeedback, usePlanCompletionFeedback } from '../usePlanFeedback';

export interface SessionLogProps {
  plan: TrainingPlan;
  session: PlannedSession;
  onClose: () => void;
  /** For a user who would rather write the diary entry in full. */
  onCreateDiaryEntry?: (athleteId: string, date: string) => void;
}

/** The form for how a planned session went. What arrives while it is open leaves it alone. */
export function useSessionLog({ plan, session, onClose, onCreateDiaryEntry }: SessionLogProps) {
  const { t } = useTranslation();
  const tellLogged = usePlanCompletionFeedback();
  const tellCleared = usePlanClearFeedback();
  const athleteId = plan.athlete_id ?? '';
  const [{ shown, date, nearest, fields: fieldsBefore }] = useState(() =>
    openLog(useStore.getState(), plan, session),
  );
  const [fields, setFields] = useState(fieldsBefore);
  const wasTrained = isTrainedStatus(shown?.status);
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const entriesOfDay = useMemo(
    () => entries.filter(({ entry_date }) => entry_date === date),
    [entries, date],
  );
  const isGuest = useStore(
    (state) => rowsBy(state.athletes, 'id', athleteId)[0]?.is_guest === true,
  );
  const { isBusy, run } = useOneAtATime();
  const { mayLeave } = useUnsavedChangesGuard({ values: fields, isSaving: isBusy });

  /** Closes the form, unless the work fails: the user is told, and can try again. */
  const finish = (work: () => Promise<void>): Promise<boolean> =>
    run(
      '[SessionLog] Failed to save the log of a planned session:',
      'trainingPlans.progress.completionFailed',
      async () => {
        await work();
        onClose();
      },
    );
  const record = (suppress_auto_entry: boolean) =>
    finish(async () => {
      const told = completionInput(fields);
      const present = useStore.getState().getCompletionForSession(session.id);
      // An entry that follows tells how long it was, and so does an earlier log, also one that arrived meanwhile.
      const isToldElsewhere = suppress_auto_entry || isTrainedStatus(present?.status);
      const result = await recordPlanCompletion({
        session,
        athleteId,
        completedDate: date,
        shown,
        input: {
          ...(isToldElsewhere ? told : withPlannedAmount(told, session)),
          suppress_auto_entry,
        },
        fallbackTitle: sessionTitle(t, session),
      });
      tellLogged(result, fields.status);
    });

  return {
    athleteId,
    /** Of the log, and of the diary entries that it can be linked to. */
    date,
    isLogged: shown !== null,
    fields,
    change: (changes: Partial<CompletionFields>) => {
      let { diaryEntryId } = fields;
      const wasSkipped = !isTrainedStatus(fields.status);
      const isSkipped = !isTrainedStatus(changes.status ?? fields.status);
      // The day's entry tells of what was trained, perhaps in another session.
      if (wasSkipped && !isSkipped) diaryEntryId ??= nearest;
      if (!wasSkipped && isSkipped && diaryEntryId === nearest) {
        diaryEntryId = shown?.diary_entry_id ?? null;
      }
      setFields({ ...fields, diaryEntryId, ...changes });
    },
    entriesOfDay,
    /** It may have moved to another day. */
    linked: rowsBy(entries, 'id', fields.diaryEntryId ?? undefined)[0],
    /** The first log of a training, unless an entry is linked: see `recordPlanCompletion`. */
    makesEntry: !wasTrained && !isGuest && !fields.diaryEntryId && isTrainedStatus(fields.status),
    isBusy,
    save: () => record(false),
    undo: () =>
      finish(async () => {
        await clearPlanCompletion(session.id);
        tellCleared();
      }),
    createDiaryEntry:
      onCreateDiaryEntry &&
      (async () => {
        if (await record(true)) onCreateDiaryEntry(athleteId, date);
      }),
    close: async () => {
      if (!isBusy && (await mayLeave())) onClose();
    },
  };
}

export type SessionLog = ReturnType<typeof useSessionLog>;

function openLog(state: AppState, plan: TrainingPlan, session: PlannedSession) {
  const shown = state.getCompletionForSession(session.id);
  const date = shown?.completed_date || logDay(plan, session.id);
  const plans = rowsBy(state.trainingPlans, 'athlete_id', plan.athlete_id ?? '');
  const replaced = replacedSessions(plans, session);
  const isTakenByTraining = (entryId: string) =>
    rowsBy(state.planCompletions, 'diary_entry_id', entryId).some(
      ({ status, planned_session_id }) =>
        isTrainedStatus(status) && !replaced.has(planned_session_id),
    );
  // An entry that tells of another session is none of this one's.
  const free = rowsBy(state.diaryEntries, 'athlete_id', plan.athlete_id ?? '')
    .filter(({ id, entry_date }) => entry_date === date && !isTakenByTraining(id))
    .map((entry) => ({
      ...entry,
      activities: activitiesOfEntry(state.diaryActivities, entry.id),
    }));
  const nearest = pickNearestDiaryEntryId(free, session);
  return { shown, date, nearest, fields: completionFields(session, shown, nearest) };
}
