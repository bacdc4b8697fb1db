import type { Draft } from '@/data/storage/draft';
import { STORAGE_KEYS } from '@/data/storage/keys';
import type { CycleSettingsByAthlete } from '@/data/storage/pendingChanges';
import { storage } from '@/data/storage/storage';
import type { CycleSettings } from '@/features/health/model/femaleCycle';
import type { SyncConflict } from '@/shared/syncConflict';
import type { WireRecord } from '../wireForms';

/** One object holds the settings of all athletes. Gives false when one had to stay as it is. */
export async function mergeCycleSettings(
  received: readonly WireRecord[],
  isWanted: () => boolean,
  withheld: readonly SyncConflict[] = [],
): Promise<boolean> {
  if (received.length === 0) return true;
  const unsettled = new Set(
    withheld.filter(({ type }) => type === 'cycle_settings').map(({ id }) => id),
  );
  let isComplete = true;
  const merge = (stored: CycleSettingsByAthlete) => {
    if (!isWanted()) return stored;
    const settings = { ...stored };
    for (const row of received) {
      const id = row.athlete_id as string;
      if (unsettled.has(id) || settings[id]?.is_dirty) isComplete = false;
      else if (row.deleted_at != null) delete settings[id];
      else settings[id] = fromServer(row);
    }
    return settings;
  };
  await storage.change((draft) => editCycleSettings(draft, merge));
  return isComplete;
}

export async function forgetCycleSettings(
  draft: Draft,
  athletes: ReadonlySet<string>,
): Promise<void> {
  if (athletes.size === 0) return;
  await editCycleSettings(draft, (stored) =>
    Object.fromEntries(Object.entries(stored).filter(([id]) => !athletes.has(id))),
  );
}

function fromServer(row: WireRecord): CycleSettings {
  return {
    ...(row as unknown as CycleSettings),
    share_phases_with_coach: Boolean(row.share_phases_with_coach),
    synced_at: (row.synced_at as string | undefined) ?? new Date().toISOString(),
    is_dirty: false,
  };
}

async function editCycleSettings(
  draft: Draft,
  edit: (settings: CycleSettingsByAthlete) => CycleSettingsByAthlete,
): Promise<void> {
  const stored = await draft.get<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
  const edited = edit(stored);
  if (JSON.stringify(edited) !== JSON.stringify(stored)) {
    draft.set(STORAGE_KEYS.CYCLE_SETTINGS, edited);
  }
}
