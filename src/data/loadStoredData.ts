import { collectionKeys, collectionNames, isLongCollection } from '@/data/storage/collections';
import { storage } from './storage/storage';
import { shownValueKeys, showWritten } from './store/showWritten';
import { emptyLists } from './store/storedLists';
import { useStore } from './store/useStore';

const keysOf = (isLong: boolean) =>
  collectionNames
    .filter((name) => isLongCollection(name) === isLong)
    .map((name) => collectionKeys[name]);

/** Puts every stored collection into the store; nothing of a group when one can't be read. */
export async function loadStoredData(): Promise<void> {
  await loadShortLists();
  await loadLongLists();
}

/** What the first screens show. */
export async function loadShortLists(): Promise<void> {
  const [lastSyncAt, consentSettings] = await Promise.all([
    storage.getLastSync(),
    storage.getConsentSettings(),
    load([...keysOf(false), ...shownValueKeys]),
  ]);
  useStore.setState({ lastSyncAt, ...(consentSettings && { consentSettings }) });
}

/** The lists that grow with the years; the app stands before they are read. */
export async function loadLongLists(): Promise<void> {
  try {
    await load(keysOf(true));
  } finally {
    useStore.getState().setRecordsLoaded(true);
  }
}

/** The choices made on this device that a sign-out keeps; the store forgets them. */
export async function loadDeviceSettings(): Promise<void> {
  const store = useStore.getState();
  store.setOfflineOnlyMode(await storage.getOfflineOnlyMode());
  store.setShowSquadAttention(await storage.getShowSquadAttention());
  store.setCollapsedSections(await storage.getCollapsedSections());
}

/** No record is written meanwhile: the store would show what was read before. */
function load(keys: readonly string[]): Promise<void> {
  return storage.change(async () => {
    const stored = await storage.readAll(keys);
    useStore.setState((state) => showWritten({ ...state, ...emptyLists }, stored));
  });
}
