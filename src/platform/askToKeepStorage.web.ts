import { keyValueStore } from '@/platform/keyValueStore';

/** Set once the browser has asked its user. */
const USER_ASKED = '@kestrova:asked_to_keep_storage';

/** Browsers that decide by themselves answer sooner. */
const BY_ITSELF_MS = 1000;

/**
 * A browser whose disk is full deletes all that a page has not asked for: records that weren't sent yet, and films, of
 * which there is no other copy. Some ask the user, who is left in peace from then on.
 */
export async function askToKeepStorage(): Promise<void> {
  const noteAsked = () => void keyValueStore.setItem(USER_ASKED, 'true').catch(() => {});
  try {
    if (!navigator.storage?.persist || (await keyValueStore.getItem(USER_ASKED))) return;
    const waiting = setTimeout(noteAsked, BY_ITSELF_MS);
    await navigator.storage.persist().finally(() => clearTimeout(waiting));
  } catch {
    // It may delete them, as before.
  }
}
