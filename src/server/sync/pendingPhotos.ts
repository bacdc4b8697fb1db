import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { Equipment } from '@/features/equipment/model/equipment';
import { logger } from '@/shared/logger';
import { imageService } from '../imageService';
import { checkConnection } from './checkConnection';
import type { SyncRun } from './syncRun';

interface PhotoSyncResult {
  uploaded: number;
  failed: number;
}

const MAX_RETRIES = 3;
const MAX_PARALLEL_UPLOADS = 5;

const isWaiting = (item: Equipment) => Boolean(item.photo_pending_upload && item.photo_local_path);

/** Photos that could not be uploaded when they were taken. `attempt` is the number made before. */
export async function syncPendingPhotosWithRetry(
  run: SyncRun,
  attempt = 0,
): Promise<PhotoSyncResult> {
  const retryLater = async (reason: string, log: typeof logger.info) => {
    const delay = 1000 * 2 ** attempt;
    log(`${reason}, retrying in ${delay}ms (attempt ${attempt + 1}/${MAX_RETRIES})`);
    await new Promise((resolve) => setTimeout(resolve, delay));
    return syncPendingPhotosWithRetry(run, attempt + 1);
  };
  const { setFailedPhotoUploads } = useStore.getState();
  try {
    const result = await syncPendingPhotos(run);
    if (result.failed > 0 && attempt < MAX_RETRIES) {
      return retryLater(`[SyncService] Photo sync had ${result.failed} failures`, logger.info);
    }
    setFailedPhotoUploads(result.failed);
    if (result.failed > 0) {
      logger.warn(`[SyncService] ${result.failed} photo(s) failed to upload after all retries`);
    }
    return result;
  } catch (error) {
    logger.error('[SyncService] Photo sync attempt failed:', attempt + 1, error);
    if (attempt < MAX_RETRIES) return retryLater('[SyncService] Photo sync failed', logger.warn);
    const failed = useStore.getState().equipment.filter((item) => item.photo_pending_upload).length;
    if (failed > 0) setFailedPhotoUploads(failed);
    logger.error('[SyncService] Photo sync failed after max retries');
    return { uploaded: 0, failed };
  }
}

export async function syncPendingPhotos(run: SyncRun): Promise<PhotoSyncResult> {
  if (!run.isSignedIn()) return { uploaded: 0, failed: 0 };
  const waiting = useStore.getState().equipment.filter(isWaiting);
  if (waiting.length === 0) return { uploaded: 0, failed: 0 };
  if (!(await checkConnection())) {
    logger.debug('[SyncService] Offline, skipping photo sync');
    return { uploaded: 0, failed: 0 };
  }
  logger.info(
    `[SyncService] Uploading ${waiting.length} photos in parallel (max ${MAX_PARALLEL_UPLOADS} concurrent)`,
  );
  const outcomes = await runWithConcurrency(
    waiting,
    (item) => uploadPhoto(run, item),
    MAX_PARALLEL_UPLOADS,
  );
  const uploaded = outcomes.filter(Boolean).length;
  const failed = outcomes.length - uploaded;
  logger.info(`[SyncService] Photo sync complete: ${uploaded} uploaded, ${failed} failed`);
  return { uploaded, failed };
}

/** The item is edited with its new address, so that the next sync tells the other devices. */
async function uploadPhoto(run: SyncRun, { id, photo_local_path }: Equipment): Promise<boolean> {
  try {
    const result = await imageService.retryUploadEquipmentPhoto(id, photo_local_path!);
    if (!run.isSignedIn()) return false;
    if (result.success && result.photo_url) {
      const patch = { photo_url: result.photo_url, photo_pending_upload: false };
      await storage.updateEquipment(id, patch);
      logger.info('[SyncService] Uploaded pending equipment photo:', id);
      return true;
    }
    logger.warn('[SyncService] Failed to upload equipment photo:', id);
  } catch (error) {
    logger.error('[SyncService] Error uploading equipment photo:', id, error);
  }
  return false;
}

/** Results come in the order of the items, whichever ends first. */
export async function runWithConcurrency<Item, Result>(
  items: readonly Item[],
  work: (item: Item) => Promise<Result>,
  limit: number,
): Promise<Result[]> {
  const results: Result[] = new Array(items.length);
  let next = 0;
  const takeTurns = async () => {
    while (next < items.length) {
      const index = next++;
      results[index] = await work(items[index]!);
    }
  };
  await Promise.all(Array.from({ length: Math.min(limit, items.length) }, takeTurns));
  return results;
}
