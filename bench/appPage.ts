/*
 * Drives the app's login, storage, store and sync without any screen, for a bench that calls these
 * functions by name from outside the page. fill() signs in and syncs once, and the other functions
 * build on the data this leaves in storage. Afterwards open() reads one athlete into the store,
 * edit() changes records locally and send() syncs those changes.
 */
import '@/shared/zodSettings';
import { hurryAthlete, loadLongLists, loadShortLists } from '@/data/loadStoredData';
import { rowsBy } from '@/data/rows';
import { patchRecord } from '@/data/storage/recordChanges';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { authService } from '@/server/auth/authService';
import { syncService } from '@/server/sync/syncService';
import { isEdited } from './squad';

/** The app without its screens, in a browser whose page the backend serves. */

export async function fill(email: string, password: string): Promise<void> {
  await authService.login(email, password);
  await send();
}

/** As after a start: until this athlete can be shown, while all others are still being read. */
export async function open(athleteId: string): Promise<number> {
  // A leftover true would end the wait below at the first change of the store, before the athlete
  // is there.
  useStore.getState().setRecordsLoaded(false);
  await authService.initialize();
  await loadShortLists();
  hurryAthlete(athleteId);
  void loadLongLists();
  const isThere = () => useStore.getState().loadedAthletes.has(athleteId);
  await new Promise<void>((resolve) => {
    const stop = useStore.subscribe(() => {
      if (!isThere() && !useStore.getState().areRecordsLoaded) return;
      stop();
      resolve();
    });
  });
  const { shootingSessions, diaryEntries } = useStore.getState();
  const lists = [shootingSessions, diaryEntries] as { id: string; athlete_id: string }[][];
  // Sessions and diary entries together, so the caller can check that the athlete was loaded
  // completely.
  return lists.reduce((sum, rows) => sum + rowsBy(rows, 'athlete_id', athleteId).length, 0);
}

export async function edit(round: number): Promise<void> {
  const sessions = (await storage.getShootingSessions()).filter(isEdited.session);
  // Alternates, so that consecutive rounds write different types: round 1 writes race, round 2
  // zeroing.
  const type = round % 2 === 0 ? 'zeroing' : 'race';
  await storage.updateShootingSessionsType(
    sessions.map(({ id }) => id),
    type,
  );
  await storage.change(async (draft) => {
    const content = `Edited offline in round ${round}.`;
    for (const { id } of (await draft.rows('diaryEntries')).filter(isEdited.entry)) {
      await patchRecord(draft, 'diaryEntries', id, { content });
    }
  });
}

export async function send(): Promise<void> {
  // Conflicts count as failure too.
  const { success, conflicts } = await syncService.sync();
  if (!success || conflicts.length > 0) throw new Error('The sync failed');
}
