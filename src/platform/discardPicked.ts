import { File, Paths } from 'expo-file-system';

/** Deletes the copy that a picker made; the user's own file, which some hand over, stays. */
export function discardPicked(uri: string): void {
  if (!uri.startsWith(Paths.cache.uri)) return;
  try {
    new File(uri).delete();
  } catch {
    // The system may have emptied the cache before.
  }
}
