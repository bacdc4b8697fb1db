import { getDocumentAsync } from 'expo-document-picker';
import { askToKeepStorage } from '@/platform/askToKeepStorage';
import { discardPicked } from '@/platform/discardPicked.web';
import { files } from '@/platform/files';
import { writeFile } from '@/platform/files.web';
import { keptVideos } from './keptVideos';
import type { VideoLibrary } from './videoLibrary.types';

/** Browsers let no page look into the device's films: what it keeps are copies. */
export async function keepVideo(write: (path: string) => Promise<void>): Promise<string> {
  void askToKeepStorage();
  const videoId = keptVideos.newId();
  await write(keptVideos.pathOf(videoId)!);
  return videoId;
}

const infoOf = async (videoId: string) => {
  const path = keptVideos.pathOf(videoId);
  return path ? files.info(path) : null;
};

/** Pixels of the longer edge; a row shows it at a third of that. */
const PICTURE_EDGE = 320;
const pictures = new Map<string, Promise<string>>();
/** One after the other: each needs a decoder, and there are few. */
let lastPicture: Promise<unknown> = Promise.resolve();

async function makePicture(videoId: string): Promise<string> {
  const { readFirstPicture } = await import('./frameReader.web');
  const path = keptVideos.pathOf(videoId) ?? videoId;
  return URL.createObjectURL(await readFirstPicture(path, PICTURE_EDGE));
}

export const videoLibrary: VideoLibrary = {
  getCameraRoll: () => 'missing',
  ensureAccess: async () => 'unavailable',
  openSettings: async () => {},
  canPickFiles: () => true,
  pickFile: async () => {
    const { assets } = await getDocumentAsync({ type: 'video/*', base64: false });
    const [picked] = assets ?? [];
    const file = picked?.file;
    if (!file) return null;
    discardPicked(picked.uri);
    return { uri: await keepVideo((path) => writeFile(path, file)), sizeBytes: file.size };
  },
  releaseFile: async (videoId) => {
    const path = keptVideos.pathOf(videoId);
    if (path) await files.delete(path);
  },
  resolveLocalVideoPath: async (videoId) =>
    (await infoOf(videoId)) ? files.documentsUri + keptVideos.pathOf(videoId) : null,
  sizeOf: async (videoId) => (await infoOf(videoId))?.size ?? 0,
  pictureOf: (videoId) => {
    let picture = pictures.get(videoId);
    if (!picture) {
      picture = lastPicture.then(() => makePicture(videoId));
      lastPicture = picture.catch(() => pictures.delete(videoId));
      pictures.set(videoId, picture);
    }
    return picture;
  },
};
