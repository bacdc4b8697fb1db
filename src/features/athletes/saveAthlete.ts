import { appendRecord, now } from '@/data/storage/recordChanges';
import { type RecordEdit, writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { generateId } from '@/shared/ids';
import { seesWeight } from './athletePermissions';
import type { Athlete } from './model/athlete';
import type { AthleteDetails } from './model/athleteFields';

/** A new weight is a measurement as well. */
export function saveAthlete(
  edit: RecordEdit<Athlete, AthleteDetails>,
  { mayBeThere = false } = {},
): Promise<void> {
  const { id, userId: user_id, changes } = edit;
  return storage.change(async (draft) => {
    await writeEdit(draft, 'athletes', edit, { user_id, photo_url: null, team_ids: [] });
    if (mayBeThere) draft.changes.at(-1)!.isSentAgain = true;
    if (!changes.weight || (edit.shown && !seesWeight(useStore.getState(), id))) return;
    const time = now();
    await appendRecord(draft, 'fitnessMetrics', {
      id: generateId(),
      athlete_id: id,
      user_id,
      metric_type: 'weight',
      value: changes.weight,
      unit: 'kg',
      measured_at: time,
      source: 'manual',
      health_source_id: null,
      notes: null,
      created_at: time,
      updated_at: time,
      is_dirty: true,
      synced_at: null,
    });
  });
}
