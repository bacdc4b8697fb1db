import { STORAGE_KEYS } from '@/data/storage/keys';
import type { ConsentSettings } from '@/features/account/model/consents';
import type { Athlete } from '@/features/athletes/model/athlete';
import { forgetCycleSettings } from '../cycleSettings';
import type { ServerMerge } from '../serverMerge';

export async function mergeAthletes(merging: ServerMerge): Promise<Set<string>> {
  const before = await merging.draft.rows('athletes');
  const gone = await merging.merge('athletes', 'athletes');
  await keepWeights(merging, before);
  await forgetCycleSettings(merging.draft, gone);
  return gone;
}

/** Without the user's consent the server takes no weight: what was typed stays here. */
async function keepWeights(merging: ServerMerge, before: readonly Athlete[]): Promise<void> {
  const settings = await merging.draft.get<ConsentSettings | null>(
    STORAGE_KEYS.CONSENT_SETTINGS,
    null,
  );
  if (!settings || settings.consents.health_data?.granted) return;
  const typed = new Map(before.flatMap(({ id, weight }) => (weight ? [[id, weight]] : [])));
  const merged = await merging.draft.rows('athletes');
  const isLost = ({ id, weight, has_full_access = true }: Athlete) =>
    !weight && has_full_access && typed.has(id);
  if (!merged.some(isLost)) return;
  const kept = merged.map((row) => (isLost(row) ? { ...row, weight: typed.get(row.id) } : row));
  await merging.set('athletes', kept);
}
