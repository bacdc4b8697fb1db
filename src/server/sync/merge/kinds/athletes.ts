import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { STORAGE_KEYS } from '@/data/storage/keys';
import type { CycleSettingsByAthlete } from '@/data/storage/pendingChanges';
import type { ConsentSettings } from '@/features/account/model/consents';
import type { Athlete } from '@/features/athletes/model/athlete';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import { type ReadinessByAthlete, sharingOf } from '@/features/health/model/sharedReadiness';
import { forgetCycleSettings } from '../cycleSettings';
import type { ServerMerge } from '../serverMerge';

export async function mergeAthletes(merging: ServerMerge): Promise<Set<string>> {
  const before = await merging.draft.rows('athletes');
  const gone = await merging.merge('athletes', 'athletes');
  await keepWeights(merging, before);
  await forgetCycleSettings(merging.draft, gone);
  await forgetReadiness(merging.draft);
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

/** Of athletes who are gone, or share something else now: it also tells of the nights and of the cycle. */
async function forgetReadiness(draft: Draft): Promise<void> {
  const stored = await draft.get<ReadinessByAthlete>(STORAGE_KEYS.SHARED_READINESS, {});
  const athletes = await draft.rows('athletes');
  const settings = await draft.get<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
  const shared = Object.entries(stored).filter(([id, { sharing }]) => {
    const athlete = rowsBy(athletes, 'id', id)[0];
    const { share_recovery } = normalizeHealthSharingSettings(athlete?.health_sharing_settings);
    return share_recovery && sharing === sharingOf(athlete, settings[id]);
  });
  if (shared.length === Object.keys(stored).length) return;
  draft.set(STORAGE_KEYS.SHARED_READINESS, Object.fromEntries(shared));
}
