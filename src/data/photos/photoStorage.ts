import { files } from '@/platform/files';
import type { FileInfo } from '@/platform/files.types';
import { logger } from '@/shared/logger';

const folders = { athlete: 'photos/athletes', equipment: 'photos/equipment' } as const;

/** Letters, digits and hyphens: a shared record's id must not lead out of its folder. */
const idInFileName = (id: string) => id.replace(/[^A-Za-z0-9-]/g, '');

/**
 * The photo's path in the documents folder. Its address travels with shared records and may name
 * any file of this device, so everything outside the photo folders is refused.
 */
function photoPath(localUri: string): string {
  const { documentsUri } = files;
  const path = localUri.startsWith(documentsUri) ? localUri.slice(documentsUri.length) : '';
  if (!/^photos\/(athletes|equipment)\/[\w-]+\.\w+$/.test(path)) {
    throw new Error('This is no address of a stored photo');
  }
  return path;
}

function getFileExtension(uri: string): string {
  return uri.match(/\.([a-z0-9]+)(?=\?|$)/i)?.[1]?.toLowerCase() ?? 'jpg';
}

async function savePhoto(
  owner: keyof typeof folders,
  id: string,
  sourceUri: string,
): Promise<string> {
  const fileName = `${idInFileName(id)}_${Date.now()}.${getFileExtension(sourceUri)}`;
  const path = `${folders[owner]}/${fileName}`;
  try {
    await files.copyFrom(sourceUri, path);
  } catch (error) {
    logger.error(`[PhotoStorage] Failed to save ${owner} photo:`, error);
    throw error;
  }
  logger.info(`[PhotoStorage] Saved ${owner} photo locally:`, path);
  return files.documentsUri + path;
}

/** Copies a picked photo and gives the copy's address. */
export function saveAthletePhotoLocally(athleteId: string, sourceUri: string): Promise<string> {
  return savePhoto('athlete', athleteId, sourceUri);
}

/** Copies a picked photo and gives the copy's address. */
export function saveEquipmentPhotoLocally(equipmentId: string, sourceUri: string): Promise<string> {
  return savePhoto('equipment', equipmentId, sourceUri);
}

export async function deleteLocalPhoto(localUri: string): Promise<void> {
  try {
    await files.delete(photoPath(localUri));
  } catch (error) {
    logger.error('[PhotoStorage] Failed to delete local photo:', error);
  }
}

export async function localPhotoExists(localUri: string): Promise<boolean> {
  try {
    return (await files.info(photoPath(localUri))) !== null;
  } catch (error) {
    logger.error('[PhotoStorage] Failed to check if photo exists:', error);
    return false;
  }
}

/** What to show: the photo on this device, else the server's. */
export function getPhotoUri(localUri?: string | null, remoteUrl?: string | null): string | null {
  return localUri || remoteUrl || null;
}

export async function readPhotoAsBase64(localUri: string): Promise<string> {
  try {
    return await files.readBase64(photoPath(localUri));
  } catch (error) {
    logger.error('[PhotoStorage] Failed to read photo as base64:', error);
    throw error;
  }
}

export async function getPhotoInfo(localUri: string): Promise<FileInfo | null> {
  try {
    return await files.info(photoPath(localUri));
  } catch (error) {
    logger.error('[PhotoStorage] Failed to get photo info:', error);
    return null;
  }
}

/** Deletes the photos of all records but these. The first failure ends it. */
export async function cleanupOrphanedPhotos(
  athleteIds: string[],
  equipmentIds: string[],
): Promise<void> {
  try {
    await deletePhotosExcept(folders.athlete, athleteIds);
    await deletePhotosExcept(folders.equipment, equipmentIds);
  } catch (error) {
    logger.error('[PhotoStorage] Failed to cleanup orphaned photos:', error);
  }
}

async function deletePhotosExcept(folder: string, ids: string[]): Promise<void> {
  const kept = new Set(ids.map(idInFileName));
  for (const name of await files.list(folder)) {
    if (!kept.has(name.split('_')[0]!)) await files.delete(`${folder}/${name}`);
  }
}
