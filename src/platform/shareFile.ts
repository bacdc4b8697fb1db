import { Directory, File, Paths } from 'expo-file-system';
import { shareAsync } from 'expo-sharing';
import { AppState } from 'react-native';
import { onForegroundChange } from './appForeground';
import type { ShareFile } from './shareFile.types';

/** After the share sheet has closed, the chosen app still reads the file. */
const KEPT_MS = 10 * 60 * 1000;

/** From the background the system opens no sheet, and the module would refuse every later one. */
async function openSheet(uri: string, mimeType: string): Promise<void> {
  if (AppState.currentState === 'background') {
    await new Promise<void>((resolve) => {
      const stop = onForegroundChange((isInForeground) => {
        if (!isInForeground) return;
        stop();
        resolve();
      });
    });
  }
  await shareAsync(uri, { mimeType });
}

/** Opens the share sheet. */
export const shareFile: ShareFile = async ({ name, type, content }) => {
  if (typeof content === 'object' && 'uri' in content) {
    return openSheet(content.uri, type);
  }
  // A folder for each, because files of the same name can be on their way at once.
  const folder = new Directory(Paths.cache, `shared-${Date.now()}`);
  folder.create();
  try {
    const file = new File(folder, name);
    await file.write(content);
    await openSheet(file.uri, type);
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
