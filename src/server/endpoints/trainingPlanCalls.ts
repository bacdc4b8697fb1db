import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { PlanStatus, TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { ApiRequests } from '../apiRequests';
import { path } from './path';

export const trainingPlanCalls = (api: ApiRequests) => ({
  getTrainingPlans: (athleteId?: string) =>
    api.get(`/training-plans${athleteId ? `?athlete_id=${athleteId}` : ''}`),
  getTrainingPlan: (planId: string) => api.get(path`/training-plans/${planId}`),
  createTrainingPlan: (record: Partial<TrainingPlan>) => api.post('/training-plans', record),
  updateTrainingPlan: (planId: string, record: Partial<TrainingPlan>) =>
    api.put(path`/training-plans/${planId}`, record),
  deleteTrainingPlan: (planId: string) => api.delete(path`/training-plans/${planId}`),
  setTrainingPlanStatus: (planId: string, status: PlanStatus) =>
    api.put(path`/training-plans/${planId}/status`, { status }),
  activateTrainingPlan: (planId: string) => api.post(path`/training-plans/${planId}/activate`),
  pauseTrainingPlan: (planId: string) => api.post(path`/training-plans/${planId}/pause`),
  completeSession: (sessionId: string, record: Partial<PlanCompletion>) =>
    api.post(path`/planned-sessions/${sessionId}/complete`, record),
});
