import { files } from '@/platform/files';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';

const FOLDER = 'videoAnalyzer/films';
/** An app that got a film goes on reading it after the share sheet has closed. */
const KEPT_MS = 10 * 60 * 1000;

/** What the engine has written, for as long as somebody can share it. Each goes by its address. */
export const films = {
  newPath: (ending: 'mp4' | 'jpg') => `${FOLDER}/${generateId()}.${ending}`,
  /** For a film that no screen offers any more. */
  discard: (uri: string) => {
    setTimeout(() => {
      files
        .delete(uri.replace(files.documentsUri, ''))
        .catch((error) => logger.warn('[VideoAnalyzer] A film stays:', error));
    }, KEPT_MS);
  },
  /** After a start no screen offers any. */
  discardOld: async () => {
    for (const name of await files.list(FOLDER)) await files.delete(`${FOLDER}/${name}`);
  },
};
