import type { Athlete } from '@/features/athletes/model/athlete';
import type { AthleteAvailability } from '@/features/health/model/availability';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import { planFromServer } from '@/server/sync/wireForms';
import { notFound, Refusal } from '../http/refusal';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

/** What one user sees of a plan. */
export interface PlanInSight {
  plan: TrainingPlan;
  athlete?: Athlete;
  /** By the id of the planned session. */
  completions: ReadonlyMap<string, PlanCompletion>;
  availabilities: AthleteAvailability[];
  /** The athlete keeps logs from the user: what has none may be done all the same. */
  isWithheld: boolean;
}

export async function readPlan(sight: Sight, id: string): Promise<PlanInSight> {
  const [row] = await readRecords<TrainingPlan>(sight, { type: 'training_plan', ids: [id] });
  if (!row) throw new Refusal(404, notFound);
  const plan = planFromServer({ ...row }) as unknown as TrainingPlan;
  const sessions = (plan.weeks ?? []).flatMap(({ plannedSessions = [] }) => plannedSessions);
  const logs = await readRecords<PlanCompletion>(sight, {
    type: 'plan_completion',
    parentIds: sessions.map((session) => session.id),
  });
  const ids = plan.athlete_id ? [plan.athlete_id] : [];
  const [athlete] = await readRecords<Athlete>(sight, { type: 'athlete', ids });
  return {
    plan,
    athlete,
    completions: new Map(logs.map((log) => [log.planned_session_id, log])),
    availabilities: await readRecords(sight, { type: 'athlete_availability', athleteIds: ids }),
    isWithheld: sight.access.withheld.has(plan.athlete_id ?? ''),
  };
}
