import { useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { RecordGone } from '@/data/storage/recordEdit';
import { useStore } from '@/data/store/useStore';
import { useEditableAthletes } from '@/features/athletes/useEditableAthletes';
import { dayAfter } from '@/shared/days';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { getDayIndexInWeek, snapToWeekStart } from '@/shared/weeks';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useToday } from '@/ui/hooks/useToday';
import { askBesidePlan } from '../askBesidePlan';
import { assignPlan } from '../assignPlan';

export interface AssignmentRow {
  isSelected: boolean;
  startDate: string;
}

/** Who gets the plan, and from when; `onAssigned` follows when they have it. */
export function usePlanAssignment(
  planId: string,
  firstAthleteId: string | undefined,
  onAssigned: () => void,
) {
  const { t } = useTranslation();
  const today = useToday();
  const weekStart = useStore((state) => state.user?.week_start_day);
  /** Else the plan's first week would be over tonight. */
  const firstChoice = getDayIndexInWeek(today, weekStart) === 6 ? dayAfter(today) : today;
  const athletes = useEditableAthletes();
  const [rows, setRows] = useState<Record<string, AssignmentRow>>(
    firstAthleteId ? { [firstAthleteId]: { isSelected: true, startDate: firstChoice } } : {},
  );
  /** Whoever is ticked next begins with the others. */
  const [lastChoice, setLastChoice] = useState<string | null>(null);
  const nextStart = lastChoice ?? firstChoice;
  const { isBusy, run } = useOneAtATime();
  const selected = athletes.filter(({ id }) => rows[id]?.isSelected);
  const count = selected.length;
  const assignments = selected.map(({ id }) => ({
    athleteId: id,
    startDate: rows[id]!.startDate,
  }));
  const chosenDays = count > 0 ? assignments.map(({ startDate }) => startDate) : [nextStart];
  /** On which the plan begins: plans cover whole weeks. */
  const firstDays = [...new Set(chosenDays.map((day) => snapToWeekStart(day, weekStart)))].sort();

  const toggle = useCallback(
    (id: string) =>
      setRows((present) => ({
        ...present,
        [id]: { startDate: nextStart, ...present[id], isSelected: !present[id]?.isSelected },
      })),
    [nextStart],
  );
  const setStartDate = useCallback((id: string, startDate: string) => {
    setRows((present) => ({ ...present, [id]: { isSelected: true, startDate } }));
    setLastChoice(startDate);
  }, []);

  const assign = async () => {
    const { user } = useStore.getState();
    if (!user || assignments.length === 0) return;
    const whyNot = (error: unknown) =>
      t(
        error instanceof RecordGone
          ? 'trainingPlans.planNotFound'
          : 'trainingPlans.assign.assignFailed',
      );
    await run('[AssignPlan] Failed to assign plan:', whyNot, async () => {
      if (!(await askBesidePlan(assignments))) return;
      await assignPlan(planId, assignments, user);
      logger.info(
        '[AssignPlan] Assigned plan to athletes:',
        assignments.map(({ athleteId }) => athleteId),
      );
      showDialog({
        title: t('common.success'),
        message: t('trainingPlans.assign.assignedSuccess', { count: assignments.length }),
        buttons: [{ text: t('common.ok'), onPress: onAssigned }],
      });
    });
  };
  return { athletes, rows, count, firstDays, isBusy, toggle, setStartDate, assign };
}
