import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { PlanStatus, TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { ApiRequests, RequestOptions } from '../apiRequests';
import type { WireRecord } from '../sync/wireForms';
import { orGone } from './orGone';
import { path } from './path';

export const trainingPlanCalls = (api: ApiRequests) => ({
  getTrainingPlans: (athleteId?: string) =>
    api.get(`/training-plans${athleteId ? `?athlete_id=${athleteId}` : ''}`),
  getTrainingPlan: (planId: string) => api.get(path`/training-plans/${planId}`),
  createTrainingPlan: (record: Partial<TrainingPlan>) => api.post('/training-plans', record),
  updateTrainingPlan: (planId: string, record: Partial<TrainingPlan>) =>
    api.put(path`/training-plans/${planId}`, record),
  deleteTrainingPlan: (planId: string, options?: RequestOptions) =>
    orGone(api.delete(path`/training-plans/${planId}`, undefined, options)),
  /** Gives all plans that it changed, as a synchronisation brings them: an activation archives others. */
  setTrainingPlanStatus: (planId: string, status: PlanStatus, options?: RequestOptions) =>
    api.put<{ data: WireRecord[] }>(path`/training-plans/${planId}/status`, { status }, options),
  activateTrainingPlan: (planId: string) => api.post(path`/training-plans/${planId}/activate`),
  pauseTrainingPlan: (planId: string) => api.post(path`/training-plans/${planId}/pause`),
  completeSession: (sessionId: string, record: Partial<PlanCompletion>) =>
    api.post(path`/planned-sessions/${sessionId}/complete`, record),
});
