import { getDocumentAsync } from 'expo-document-picker';
import { files, writeFile } from './files.web';
import type { VideoLibrary } from './videoLibrary.types';

const FOLDER = 'videoAnalyzer/clips';
/** As on Android, who gives back a picked file loses it: here its copy is deleted. */
const PREFIX = 'content://kestrova/';

const pathOf = (uri: string) => `${FOLDER}/${uri.slice(PREFIX.length)}`;

/** Browsers let no page look into the device's films: what it keeps are copies. */
export async function keepVideo(content: Blob): Promise<string> {
  // There is no other copy of a clip that was recorded here.
  await navigator.storage.persist?.();
  const uri = PREFIX + crypto.randomUUID();
  await writeFile(pathOf(uri), content);
  return uri;
}

export const videoLibrary: VideoLibrary = {
  getCameraRoll: () => 'missing',
  ensureAccess: async () => 'unavailable',
  openSettings: async () => {},
  pickFile: async () => {
    const { assets } = await getDocumentAsync({ type: 'video/*', base64: false });
    const file = assets?.[0]?.file;
    return file ? { uri: await keepVideo(file), sizeBytes: file.size } : null;
  },
  releaseFile: (uri) => files.delete(pathOf(uri)),
  resolveLocalVideoPath: async (videoId) => {
    if (!videoId.startsWith(PREFIX)) return null;
    const path = pathOf(videoId);
    return (await files.info(path)) ? files.documentsUri + path : null;
  },
};
