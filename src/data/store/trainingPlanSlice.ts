import {
  selectActivePlan,
  selectPlannedSessionsForDate,
  selectTodaysSessions,
  weekOn,
} from '@/features/plans/model/activePlan';
import {
  LOGGED_STATUSES,
  type LoggedStatus,
  type PlanCompletion,
} from '@/features/plans/model/planCompletion';
import { computePlanProgress, type PlanProgress } from '@/features/plans/model/planProgress';
import { reschedulePlannedSession } from '@/features/plans/model/reschedulePlannedSession';
import type {
  PlannedSession,
  TrainingPlan,
  TrainingWeek,
} from '@/features/plans/model/trainingPlan';
import { daysBetween, plannedSessionDate, toDateString } from '@/shared/days';
import { dropRow, dropRows, patchRows, rowsBy } from '../rows';
import { listActions, type SliceCreator } from './slice';

type PlannedSessionStatus = LoggedStatus | 'today' | 'past' | 'upcoming';

/** The functions that look something up tell no component of changes: select the lists as well. */
export interface TrainingPlanSlice {
  setTrainingPlans: (plans: TrainingPlan[]) => void;
  addTrainingPlan: (plan: TrainingPlan) => void;
  updateTrainingPlan: (id: string, patch: Partial<TrainingPlan>) => void;
  /** With the completions of its sessions. */
  deleteTrainingPlan: (id: string) => void;
  setPlanCompletions: (completions: PlanCompletion[]) => void;
  addPlanCompletion: (completion: PlanCompletion) => void;
  updatePlanCompletion: (id: string, patch: Partial<PlanCompletion>) => void;
  deletePlanCompletion: (id: string) => void;
  reschedulePlannedSession: (
    planId: string,
    sessionId: string,
    weekNumber: number,
    dayOfWeek: number,
  ) => void;
  getPlansForAthlete: (athleteId: string) => readonly TrainingPlan[];
  getActivePlan: (athleteId: string) => TrainingPlan | null;
  getPlanById: (id: string) => TrainingPlan | null;
  getPlannedSessionsForDate: (athleteId: string, day: string) => PlannedSession[];
  getCurrentWeek: (plan: TrainingPlan) => TrainingWeek | null;
  getCompletionForSession: (plannedSessionId: string) => PlanCompletion | null;
  getPublicTemplates: () => TrainingPlan[];
  getDirtyPlans: () => TrainingPlan[];
  getDirtyCompletions: () => PlanCompletion[];
  getPlanProgress: (planId: string) => Omit<PlanProgress, 'remaining'>;
  getTodaysSessions: (athleteId: string) => PlannedSession[];
  getSessionStatus: (
    plannedSessionId: string,
    planStart: string,
    dayOfWeek: number,
    weekNumber: number,
  ) => PlannedSessionStatus;
}

const noProgress = { total: 0, completed: 0, skipped: 0, partial: 0, excused: 0, percentage: 0 };

export const createTrainingPlanSlice: SliceCreator<TrainingPlanSlice> = (set, get) => {
  const plans = listActions(set, 'trainingPlans');
  const completions = listActions(set, 'planCompletions');
  const getPlansForAthlete = (athleteId: string) =>
    rowsBy(get().trainingPlans, 'athlete_id', athleteId);
  const getPlanById = (id: string) => rowsBy(get().trainingPlans, 'id', id)[0] ?? null;
  const getCompletionForSession = (plannedSessionId: string) =>
    rowsBy(get().planCompletions, 'planned_session_id', plannedSessionId)[0] ?? null;
  return {
    setTrainingPlans: plans.set,
    addTrainingPlan: plans.add,
    updateTrainingPlan: plans.update,
    deleteTrainingPlan: (id) =>
      set((state) => {
        const weeks = state.trainingPlans.find((plan) => plan.id === id)?.weeks ?? [];
        const sessions = new Set(
          weeks.flatMap((week) => (week.plannedSessions ?? []).map((session) => session.id)),
        );
        return {
          trainingPlans: dropRow(state.trainingPlans, id),
          planCompletions: dropRows(state.planCompletions, (completion) =>
            sessions.has(completion.planned_session_id),
          ),
        };
      }),
    setPlanCompletions: completions.set,
    addPlanCompletion: completions.add,
    updatePlanCompletion: completions.update,
    deletePlanCompletion: completions.remove,
    reschedulePlannedSession: (planId, sessionId, weekNumber, dayOfWeek) =>
      set((state) => ({
        trainingPlans: patchRows(
          state.trainingPlans,
          (plan) => plan.id === planId,
          (plan) => reschedulePlannedSession(plan, sessionId, weekNumber, dayOfWeek),
        ),
      })),
    getPlansForAthlete,
    getActivePlan: (athleteId) => selectActivePlan(getPlansForAthlete(athleteId), athleteId),
    getPlanById,
    getPlannedSessionsForDate: (athleteId, day) =>
      selectPlannedSessionsForDate(getPlansForAthlete(athleteId), athleteId, day),
    getCurrentWeek: (plan) => {
      if (plan.status !== 'active' || !plan.start_date) return null;
      const today = toDateString(new Date());
      return (today < plan.start_date ? plan.weeks?.[0] : weekOn(plan, today)) ?? null;
    },
    getCompletionForSession,
    getPublicTemplates: () =>
      get().trainingPlans.filter((plan) => plan.is_template && plan.is_public),
    getDirtyPlans: () => get().trainingPlans.filter((plan) => plan.is_dirty),
    getDirtyCompletions: () => get().planCompletions.filter((each) => each.is_dirty),
    getPlanProgress: (planId) => {
      const plan = getPlanById(planId);
      if (!plan) return noProgress;
      const blocks = plan.athlete_id
        ? rowsBy(get().athleteAvailabilities, 'athlete_id', plan.athlete_id)
        : [];
      const { remaining: _, ...progress } = computePlanProgress(
        plan,
        getCompletionForSession,
        blocks,
      );
      return progress;
    },
    getTodaysSessions: (athleteId) =>
      selectTodaysSessions(getPlansForAthlete(athleteId), athleteId),
    getSessionStatus: (plannedSessionId, planStart, dayOfWeek, weekNumber) => {
      const completion = getCompletionForSession(plannedSessionId);
      const logged = LOGGED_STATUSES.find((status) => status === completion?.status);
      if (logged) return logged;
      const day = plannedSessionDate(planStart, weekNumber, dayOfWeek);
      const daysAhead = daysBetween(new Date(), day);
      if (daysAhead === 0) return 'today';
      return daysAhead < 0 ? 'past' : 'upcoming';
    },
  };
};
