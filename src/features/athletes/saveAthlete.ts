import { generateId } from '@/app/shared/ids';
import type { RecordEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import type { Athlete } from './model/athlete';
import type { AthleteDetails } from './model/athleteFields';

const localEdit = () => ({
  updated_at: new Date().toISOString(),
  is_dirty: true,
  synced_at: null,
});

/** With a first or another measurement, when the weight is a new one. */
export async function saveAthlete(edit: RecordEdit<Athlete, AthleteDetails>): Promise<void> {
  const { id, userId, shown, changes } = edit;
  if (shown) await updateAthlete(shown, changes);
  else await addAthlete(id, userId, changes);
  if (changes.weight) await addWeight(id, userId, changes.weight);
}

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
