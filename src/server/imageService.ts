/*
 * Gets a photo from the camera or the library, shrinks it, and takes equipment photos to the
 * server. A new equipment photo is first saved on the device and then uploaded; if that can't be
 * done now, the result says that it is still waiting. A later retry starts from the saved file.
 * Failures come back as null or as a result with `success: false`, so callers need to look at the
 * value rather than catch.
 */
import {
  getPhotoUri,
  localPhotoExists,
  saveEquipmentPhotoLocally,
} from '@/data/photos/photoStorage';
import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';
import { playHaptic } from '@/platform/haptics';
import type { FileReference } from '@/platform/http.types';
import { pickPhoto, shrinkPhoto } from '@/platform/imagePicker';
import { network } from '@/platform/network';
import { showDialog, tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { apiClient } from './apiClient';
import { deviceMessageOf } from './apiError';

/**
 * The two flags are independent. A new photo kept while offline has both true; one that could not
 * be saved has both false; a failed retry is no success but still pending.
 */
export interface PhotoUploadResult {
  success: boolean;
  photo_url?: string;
  photo_local_path?: string;
  /** The photo still waits for the server. */
  pending_upload: boolean;
  /** For the log, not for the user. */
  error?: string;
}

const size = { maxSide: 800, quality: 0.8 };

/**
 * `as const` keeps each `failed` a literal, so that it is accepted as a `TextKey`.
 */
const sources = {
  camera: { name: 'Camera', failed: 'photos.takeFailed' },
  library: { name: 'Library', failed: 'photos.pickFailed' },
} as const;

/** Gets photos from the user, and the equipment's to the server. */
export class ImageService {
  /**
   * Asks for one method of the client, so a test can pass an object with just that.
   */
  constructor(private readonly api: Pick<typeof apiClient, 'uploadEquipmentPhoto'>) {}

  /** Lets the user choose where the photo comes from. */
  pickImage(): Promise<FileReference | null> {
    return new Promise((resolve) => {
      const answer = (text: TextKey, pick: () => Promise<FileReference | null>) => ({
        text: i18n.t(text),
        // Resolving with a promise makes `pickImage` wait for it: its caller gets the finished
        // photo, or null, not the bare choice.
        onPress: () => resolve(pick()),
      });
      showDialog({
        title: i18n.t('athletes.changePhoto'),
        buttons: [
          { text: i18n.t('common.cancel'), style: 'cancel', onPress: () => resolve(null) },
          answer('athletes.takePhoto', () => this.takePhoto()),
          answer('athletes.chooseFromLibrary', () => this.pickFromLibrary()),
        ],
      });
    });
  }

  takePhoto(): Promise<FileReference | null> {
    return pick('camera');
  }

  pickFromLibrary(): Promise<FileReference | null> {
    return pick('library');
  }

  /**
   * A check that fails counts as offline, so a photo is left waiting instead of the error reaching
   * the caller.
   */
  async isOnline(): Promise<boolean> {
    try {
      return await network.isConnected();
    } catch {
      return false;
    }
  }

  /** Succeeds as soon as the photo is kept on this device; the sync sends it later if need be. */
  async uploadEquipmentPhoto(
    equipmentId: string,
    imageUri: string,
    fileName = 'photo.jpg',
    type = 'image/jpeg',
  ): Promise<PhotoUploadResult> {
    let photo_local_path: string;
    try {
      // Must come before the connection check and the upload: whatever fails after this, the photo
      // is kept and can be sent later.
      photo_local_path = await saveEquipmentPhotoLocally(equipmentId, imageUri);
    } catch (error) {
      logger.error('[ImageService] Failed to process equipment photo:', error);
      const message = deviceMessageOf(error, 'Failed to save photo');
      // Not pending, since no file was kept that a later attempt could send.
      return { success: false, pending_upload: false, error: message };
    }
    const waiting = { success: true, photo_local_path, pending_upload: true };
    if (!(await this.isOnline())) {
      logger.info('[ImageService] Offline - equipment photo saved locally, pending upload');
      return waiting;
    }
    try {
      const photo_url = await this.upload(equipmentId, { uri: imageUri, name: fileName, type });
      // An answer without an address leaves the photo pending, as a failed upload does.
      return photo_url ? { ...waiting, photo_url, pending_upload: false } : waiting;
    } catch (error) {
      logger.warn('[ImageService] Equipment upload failed, photo saved locally:', error);
      return waiting;
    }
  }

  async retryUploadEquipmentPhoto(
    equipmentId: string,
    localUri: string,
  ): Promise<PhotoUploadResult> {
    // Whatever the reason, a failed retry leaves the photo pending, so it can be tried again.
    const failed = (error: string) => ({ success: false, pending_upload: true, error });
    if (!(await this.isOnline())) return failed('No internet connection');
    // The item may be shared: then the photo can lie on another device.
    if (!(await localPhotoExists(localUri))) return failed('Upload failed');
    try {
      // Just the file's address is known here, so name and type are the same as the defaults for a
      // new photo.
      const photo = { uri: localUri, name: 'photo.jpg', type: 'image/jpeg' };
      const photo_url = await this.upload(equipmentId, photo);
      if (!photo_url) return failed('Upload failed');
      logger.info('[ImageService] Equipment retry upload successful:', photo_url);
      return { success: true, photo_url, photo_local_path: localUri, pending_upload: false };
    } catch (error) {
      logger.error('[ImageService] Equipment retry upload failed:', error);
      return failed(deviceMessageOf(error, 'Upload failed'));
    }
  }

  getDisplayUri(localUri?: string | null, remoteUrl?: string | null): string | null {
    return getPhotoUri(localUri, remoteUrl);
  }

  /** Gives the photo's new address, if the server names one. */
  private async upload(equipmentId: string, photo: FileReference) {
    // `data` may be null, which gives undefined here; both callers take that as not uploaded.
    return (await this.api.uploadEquipmentPhoto(equipmentId, photo)).data?.photo_url;
  }
}

/**
 * Tells three answers of `pickPhoto` apart: null when the user cancelled, which stays silent, a
 * string naming a problem, and a file to shrink.
 */
async function pick(source: 'camera' | 'library'): Promise<FileReference | null> {
  const { name, failed } = sources[source];
  try {
    const photo = await pickPhoto(source);
    if (!photo) return null;
    if (typeof photo === 'string') {
      logger.error(`[ImageService] ${name} error:`, photo);
      // The string completes a text key: `cameraPermissionRequired` becomes
      // `photos.cameraPermissionRequired`.
      showError(`photos.${photo}`);
      return null;
    }
    const small = await shrinkPhoto(photo, size);
    playHaptic('soft');
    return small;
  } catch (error) {
    // Reached when picking or shrinking throws; the user gets the general text for this source,
    // the log the error itself.
    logger.error(`[ImageService] ${name} exception:`, error);
    showError(failed);
    return null;
  }
}

function showError(text: TextKey): void {
  tellFailure(i18n.t(text));
}

export const imageService = new ImageService(apiClient);
