import { now, patchRecord } from '@/data/storage/recordChanges';
import { storage } from '@/data/storage/storage';
import { syncManager } from '@/server/syncManager';
import { type HealthSharingKey, normalizeHealthSharingSettings } from '../model/healthSharing';

/** Two quick switches both count: each changes what is stored, not what was shown. */
export function shareHealth(
  athleteId: string,
  keys: readonly HealthSharingKey[],
  isShared: boolean,
): Promise<boolean> {
  syncManager.skipGap();
  return storage.change(async (draft) => {
    const athlete = (await draft.rows('athletes')).find(({ id }) => id === athleteId);
    const health_sharing_settings = normalizeHealthSharingSettings(
      athlete?.health_sharing_settings,
    );
    for (const key of keys) health_sharing_settings[key] = isShared;
    return patchRecord(
      draft,
      'athletes',
      athleteId,
      { health_sharing_settings },
      { updatedAt: now },
    );
  });
}
