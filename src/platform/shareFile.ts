import { Directory, File, Paths } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';
import type { ShareFile } from './shareFile.types';

/** After the share sheet has closed, the chosen app still reads the file. */
const KEPT_MS = 10 * 60 * 1000;

/** Opens the share sheet. */
export const shareFile: ShareFile = async ({ name, type, content }) => {
  if (typeof content === 'object' && 'uri' in content) {
    return shareAsync(content.uri, { mimeType: type });
  }
  // A folder for each, because files of the same name can be on their way at once.
  const folder = new Directory(Paths.cache, `shared-${Date.now()}`);
  folder.create();
  try {
    const file = new File(folder, name);
    await file.write(content);
    await shareAsync(file.uri, { mimeType: type });
  } finally {
    setTimeout(() => {
      try {
        folder.delete();
      } catch {
        // The system may have emptied the cache before.
      }
    }, KEPT_MS);
  }
};
