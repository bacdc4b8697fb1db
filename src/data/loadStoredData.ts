import { collectionKeys, collectionNames, isLongCollection } from '@/data/storage/collections';
import { addDays } from '@/shared/days';
import { logger } from '@/shared/logger';
import { storage } from './storage/storage';
import { appStore } from './store/appStore';
import { shownValueKeys, showWritten } from './store/showWritten';
import { emptyLists } from './store/storedLists';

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
  const [cursor, { lastSuccessfulSync }, consentSettings] = await Promise.all([
    storage.getLastSync(),
    storage.getSyncMetrics(),
    storage.getConsentSettings(),
    load([...keysOf(false), ...shownValueKeys]),
  ]);
  const lastSyncAt = cursor && (lastSuccessfulSync ?? cursor);
  appStore.setState({ lastSyncAt, ...(consentSettings && { consentSettings }) });
}

/** All that is known of an athlete, or what the home tab tells: the last months. */
export type RecordsPart = 'all' | 'recent';
const RECENT_DAYS = 150;

/** What the screens wait for. */
const wanted = new Map<string, readonly [athleteId: string, part: RecordsPart]>();
let isReading = false;

/**
 * The lists that grow with the years. The app stands before they are read, and gets first the athletes
 * whom it shows.
 */
export async function loadLongLists(): Promise<void> {
  try {
    await load(keysOf(true), async () => {
      // A screen that opens in this moment has yet to name its athlete.
      await new Promise((resolve) => setTimeout(resolve));
      isReading = true;
      await Promise.all([...wanted.values()].map(showAthlete));
    });
  } finally {
    isReading = false;
    wanted.clear();
    appStore.getState().setRecordsLoaded(true);
  }
}

/** A screen shows this athlete: their records come before all others'. */
export function hurryAthlete(athleteId: string, part: RecordsPart = 'all'): void {
  const name = `${part} ${athleteId}`;
  if (wanted.has(name)) return;
  wanted.set(name, [athleteId, part]);
  if (isReading) void showAthlete([athleteId, part]);
}

async function showAthlete([athleteId, part]: readonly [string, RecordsPart]): Promise<void> {
  const field = part === 'all' ? 'loadedAthletes' : 'recentAthletes';
  const firstYear = part === 'all' ? 0 : addDays(new Date(), -RECENT_DAYS).getFullYear();
  try {
    const stored = await storage.readAthlete(athleteId, firstYear);
    // The whole lists may have come first, or the user may have gone.
    if (!stored || !isReading || !appStore.getState().user) return;
    appStore.setState((state) => ({
      ...showWritten(state, stored),
      [field]: new Set([...state[field], athleteId]),
    }));
  } catch (error) {
    logger.warn("[Store] This athlete's records come with all others':", athleteId, error);
  }
}

/** The choices made on this device that a sign-out keeps; the store forgets them. */
export async function loadDeviceSettings(): Promise<void> {
  const store = appStore.getState();
  store.setOfflineOnlyMode(await storage.getOfflineOnlyMode());
  store.setShowSquadAttention(await storage.getShowSquadAttention());
  store.setCollapsedSections(await storage.getCollapsedSections());
}

/** No record is written meanwhile: the store would show what was read before. */
function load(keys: readonly string[], before = async () => {}): Promise<void> {
  return storage.change(async () => {
    await before();
    const stored = await storage.readAll(keys);
    appStore.setState((state) => showWritten({ ...state, ...emptyLists }, stored));
  });
}
