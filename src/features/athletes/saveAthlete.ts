import { generateId } from '@/app/shared/ids';
import { storage } from '@/data/storage/storage';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import type { Athlete } from './model/athlete';
import type { AthleteDetails } from './model/athleteFields';

const localEdit = () => ({
  updated_at: new Date().toISOString(),
  is_dirty: true,
  synced_at: null,
});

export async function addAthlete(
  id: string,
  userId: string,
  details: AthleteDetails,
): Promise<Athlete> {
  const stamps = localEdit();
  const athlete: Athlete = {
    id,
    user_id: userId,
    ...details,
    photo_url: null,
    team_ids: [],
    created_at: stamps.updated_at,
    ...stamps,
  };
  await storage.addAthlete(athlete);
  return athlete;
}

/** `shown` is the athlete as the user saw it. Gives it back with the changes. */
export async function updateAthlete(
  shown: Athlete,
  changes: Partial<AthleteDetails>,
): Promise<Athlete> {
  if (Object.keys(changes).length === 0) return shown;
  const patch = { ...changes, ...localEdit() };
  await storage.updateAthlete(shown.id, patch, shown);
  return { ...shown, ...patch };
}

export async function addWeight(athleteId: string, userId: string, value: number): Promise<void> {
  const stamps = localEdit();
  const metric: FitnessMetric = {
    id: generateId(),
    athlete_id: athleteId,
    user_id: userId,
    metric_type: 'weight',
    value,
    unit: 'kg',
    measured_at: stamps.updated_at,
    source: 'manual',
    health_source_id: null,
    notes: null,
    created_at: stamps.updated_at,
    ...stamps,
  };
  await storage.addFitnessMetric(metric);
}
