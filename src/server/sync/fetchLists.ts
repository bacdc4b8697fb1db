import type { CollectionRow } from '@/data/storage/collections';
import type { Draft } from '@/data/storage/draft';
import { storage } from '@/data/storage/storage';
import { putRows } from '@/data/storage/storageCore';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { logger } from '@/shared/logger';
import { recordKinds } from '@/shared/recordKinds';
import { apiClient } from '../apiClient';
import { MergeGuard } from './merge/mergeGuard';
import { isSameRow } from './merge/mergeRows';
import { SyncRun } from './syncRun';

type FetchedName = 'athletes' | 'shootingSessions' | 'equipment';

/** The server's list in place of the stored one, but for records with edits that it does not know. */
export async function fetchAthletes({ reportFailure = false } = {}): Promise<Athlete[]> {
  logger.info('[SyncService] Fetching athletes from server');
  try {
    await replaceList('athletes', async () => (await apiClient.getAthletes()).data);
  } catch (error) {
    logger.error('[SyncService] Fetch athletes error:', error);
    if (reportFailure) throw error;
  }
  return storage.getAthletes();
}

export async function fetchShootingSessions(): Promise<ShootingSession[]> {
  logger.info('[SyncService] Fetching shooting sessions from server');
  try {
    await replaceList('shootingSessions', async () => (await apiClient.getShootingSessions()).data);
  } catch (error) {
    logger.error('[SyncService] Fetch sessions error:', error);
  }
  return storage.getShootingSessions();
}

export async function fetchEquipment(): Promise<Equipment[]> {
  logger.info('[SyncService] Fetching equipment from server');
  try {
    await replaceList('equipment', async () => (await apiClient.getEquipment()).data);
  } catch (error) {
    logger.error('[SyncService] Fetch equipment error:', error);
  }
  return storage.getEquipment();
}

async function replaceList<Name extends FetchedName>(
  name: Name,
  fetchRows: () => Promise<readonly (CollectionRow<Name> & { shots?: readonly Shot[] })[]>,
): Promise<void> {
  const run = new SyncRun();
  const received = await fetchRows();
  await storage.change(async (draft) => {
    if (!run.isSignedIn()) return;
    const queue = await storage.getPendingChanges();
    const guard = new MergeGuard(queue, { syncStart: '', acknowledged: [] });
    const before = await draft.rows(name);
    const isEdited = (row: CollectionRow<Name>) =>
      Boolean(row.is_dirty) || guard.isKept(recordKinds[name].type, row.id);
    const edited = new Map(before.filter(isEdited).map((row) => [row.id, row]));
    const fresh = received.filter(
      ({ id }) => !edited.has(id) && !guard.isKept(recordKinds[name].type, id),
    );
    const known = new Map(before.map((row) => [row.id, row]));
    const rows = fresh.map(({ shots, ...received }) => {
      const old = known.get(received.id);
      const row = { ...old, ...received, is_dirty: false };
      return old && isSameRow(old, row) ? old : row;
    });
    putRows(draft, name, [...edited.values(), ...rows] as never);
    if (name !== 'shootingSessions') return;
    const shots = fresh.flatMap((session) => session.shots ?? []);
    await replaceShots(draft, shots, edited);
  });
}

async function replaceShots(
  draft: Draft,
  received: readonly Shot[],
  editedSessions: ReadonlyMap<string, unknown>,
): Promise<void> {
  const stored = await draft.rows('shots');
  const own = stored.filter((shot) => editedSessions.has(shot.shooting_session_id));
  draft.setRows('shots', [...own, ...received.map((shot) => ({ ...shot, is_dirty: false }))]);
}
