import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import type { TrainingPlan } from './model/trainingPlan';

interface PlanRights {
  /** Say how a session went, take that back, and change the plan's status. */
  canLog: boolean;
  /** Edit the plan, move its sessions, and delete it. */
  canEdit: boolean;
}

type Records = Parameters<typeof athletePermissionsIn>[0];
type Plan = Pick<TrainingPlan, 'user_id' | 'athlete_id'>;

/** What the signed-in user may do with a plan. One without athlete is its owner's alone. */
export function planRightsIn(records: Records, plan: Plan | null | undefined): PlanRights {
  if (!plan || !records.user) return { canLog: false, canEdit: false };
  // Some servers number their users, and the two ids then come in different types.
  const isOwner = String(plan.user_id) === String(records.user.id);
  const canLog = plan.athlete_id ? athletePermissionsIn(records, plan.athlete_id).canEdit : isOwner;
  return { canLog, canEdit: isOwner && canLog };
}

export const usePlanRights = (plan: Plan | null | undefined) =>
  useStore(useShallow((state) => planRightsIn(state, plan)));
