import { File } from 'expo-file-system';
import { Linking, Platform } from 'react-native';
import { files } from '@/platform/files';
import { isNativeModuleAvailable } from '@/platform/nativeModules';
import { logger } from '@/shared/logger';
import { keptVideos } from './keptVideos';
import type { CameraRoll, LibraryVideo, VideoLibrary } from './videoLibrary.types';

type Media = typeof import('expo-media-library');
type Picker = typeof import('@react-native-documents/picker');

// Both fail in a build without their native modules.
const media = (): Media | null =>
  isNativeModuleAvailable('ExpoMediaLibraryNext') ? require('expo-media-library') : null;
const picker = (): Picker | null =>
  isNativeModuleAvailable('RNDocumentPicker') ? require('@react-native-documents/picker') : null;

/** The engine reads what the system hands out. */
const pathOf = (videoId: string) => {
  const kept = keptVideos.pathOf(videoId);
  return kept ? files.documentsUri + kept : videoId;
};
const sizeOf = (videoId: string) => new File(pathOf(videoId)).size ?? 0;

/** From Android 11 on an app may add to the gallery without asking. */
const mayAddUnasked = Number(Platform.Version) >= 30;

const cameraRoll = (library: Media): CameraRoll => ({
  getPhotos: async ({ first, after = '0' }) => {
    const { AssetField, MediaType, Query } = library;
    const offset = Number(after);
    const found = await new Query()
      .eq(AssetField.MEDIA_TYPE, MediaType.VIDEO)
      .orderBy({ key: AssetField.CREATION_TIME, ascending: false })
      .offset(offset)
      .limit(first + 1)
      .exeForMetadata();
    const videos = found.slice(0, first).map(
      ({ id, width, height, duration }): LibraryVideo => ({
        uri: id,
        width: width ?? 0,
        height: height ?? 0,
        fileSize: sizeOf(id),
        playableDuration: (duration ?? 0) / 1000,
      }),
    );
    return { videos, hasNextPage: found.length > first, endCursor: String(offset + first) };
  },
  saveAsset: async (path) => {
    // Refused, the next line fails.
    if (!mayAddUnasked) await library.requestPermissionsAsync(true, ['video']);
    const asset = await library.Asset.create(path);
    const { id, duration } = await asset.getInfo();
    return { uri: id, playableDuration: (duration ?? 0) / 1000, fileSize: sizeOf(id) };
  },
});

export const videoLibrary: VideoLibrary = {
  getCameraRoll: () => {
    const library = media();
    return library ? cameraRoll(library) : 'missing';
  },
  ensureAccess: async () => {
    const library = media();
    if (!library) return 'unavailable';
    let answer = await library.getPermissionsAsync(false, ['video']);
    if (!answer.granted && answer.canAskAgain) {
      answer = await library.requestPermissionsAsync(false, ['video']);
    }
    if (answer.accessPrivileges === 'limited') return 'limited';
    if (answer.granted) return 'granted';
    return answer.canAskAgain ? 'denied' : 'blocked';
  },
  openSettings: () => Linking.openSettings(),
  canPickFiles: () => picker() !== null,
  pickFile: async () => {
    const documents = picker();
    if (!documents) return null;
    try {
      const [file] = await documents.pick({
        mode: 'open',
        requestLongTermAccess: true,
        type: 'video/*',
      });
      if (file.bookmarkStatus === 'error') {
        logger.warn('[VideoAnalyzer] SAF long-term access was not granted for this file');
      }
      return { uri: file.uri, sizeBytes: file.size ?? 0 };
    } catch (error) {
      const { errorCodes, isErrorWithCode } = documents;
      if (isErrorWithCode(error) && error.code === errorCodes.OPERATION_CANCELED) return null;
      throw error;
    }
  },
  releaseFile: async (videoId) => {
    const path = keptVideos.pathOf(videoId);
    if (path) await files.delete(path);
    else await picker()?.releaseLongTermAccess([videoId]);
  },
  resolveLocalVideoPath: async (videoId) => {
    const path = pathOf(videoId);
    return new File(path).exists ? path : null;
  },
  sizeOf: async (videoId) => sizeOf(videoId),
  // Android's image views read films as well.
  pictureOf: async (videoId) => pathOf(videoId),
};
