import { files } from '@/platform/files';
import { generateId } from '@/shared/ids';

const FOLDER = 'videoAnalyzer/clips';
/** As with a picked file, who gives back access loses it: here the clip is deleted. */
const PREFIX = 'content://kestrova/';

/** Clips in the app's own folder, of which there is no other copy. */
export const keptVideos = {
  newId: (extension = '') => PREFIX + generateId() + extension,
  /** Null for a clip that lies elsewhere. */
  pathOf: (videoId: string) =>
    videoId.startsWith(PREFIX) ? `${FOLDER}/${videoId.slice(PREFIX.length)}` : null,
  list: async () => (await files.list(FOLDER)).map((name) => PREFIX + name),
};
