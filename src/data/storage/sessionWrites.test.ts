import { makeShootingSession, makeShot } from '@/testing/factories';
import { emptyQueue, openTestStorage, queuedIn } from '@/testing/openTestStorage';
import type { StorageService } from './storage';

const session = makeShootingSession({ id: 's' });
const shot = (id: string, fields = {}) => makeShot({ id, shooting_session_id: 's', ...fields });
const removed = (id: string) => shot(id, { deleted: true });

let storage: StorageService;

beforeEach(() => {
  storage = openTestStorage();
});

async function pushedShots(): Promise<string[]> {
  const changes = await storage.getPendingChanges();
  const shots = changes.flatMap(
    ({ data }) => (data.shots ?? []) as { id: string; deleted?: true }[],
  );
  return shots.map(({ id, deleted }) => (deleted ? `${id} removed` : id));
}

test('removed shots travel with every save until the server has accepted them', async () => {
  await storage.setShots([shot('x', { shooting_session_id: 'other' })]);
  await storage.addShootingSession(session, [shot('1'), shot('2'), shot('3')]);
  expect(await queuedIn(storage)).toEqual(['create shooting_session s']);

  await storage.addShootingSession(session, [removed('1'), shot('2'), removed('3')]);
  expect(await pushedShots()).toEqual(['2', '1 removed', '3 removed']);
  expect((await storage.getShots()).map(({ id }) => id)).toEqual(['x', '2']);

  // The user took the removal of the third shot back.
  await storage.addShootingSession(session, [shot('2'), shot('3'), shot('4')]);
  expect(await pushedShots()).toEqual(['2', '3', '4', '1 removed']);

  await emptyQueue(storage);
  await storage.clearDeletedShotsForSession('s');
  await storage.addShootingSession(session, [shot('2')]);
  expect(await queuedIn(storage)).toEqual(['update shooting_session s']);
  expect(await pushedShots()).toEqual(['2']);
});

test('a shot that is given twice stands once, as it was given last', async () => {
  const last = shot('1', { position_x: 9 });
  await storage.addShootingSession(session, [shot('1'), shot('2'), last]);
  expect(await storage.getShots()).toEqual([last, shot('2')]);
  expect(await pushedShots()).toEqual(['1', '2']);
});

test('a new type reaches the sessions that had another one, with all their shots', async () => {
  await storage.setShootingSessions([
    session,
    { ...session, id: 'race', type: 'race' },
    { ...session, id: 'gone', deleted_at: '2026-01-01T00:00:00.000Z' },
  ]);
  await storage.setShots([shot('1'), removed('old')]);
  await storage.recordDeletedShots([shot('2')]);
  const ids = ['race', 's', 'gone', 's', 'unknown'];
  expect(await storage.updateShootingSessionsType(ids, 'race')).toEqual(['s']);
  const [stored] = await storage.getShootingSessions();
  expect(stored).toMatchObject({ type: 'race', is_dirty: true, synced_at: null });
  expect(await queuedIn(storage)).toEqual(['update shooting_session s']);
  expect(await pushedShots()).toEqual(['1', '2 removed']);
  expect(await storage.updateShootingSessionsType(ids, 'race')).toEqual([]);
});

test("the server's copy replaces the shots and settles the removed ones", async () => {
  await storage.addShootingSession(session, [shot('1'), removed('2')]);
  await emptyQueue(storage);
  await storage.updateShootingSession('s', { is_dirty: false, notes: 'server' });
  const deleted = shot('5', { deleted_at: '2026-01-01T00:00:00.000Z' });
  const fromServer = makeShot({ id: '3', shooting_session_id: '', is_dirty: true });
  await storage.replaceShotsForSession('s', [fromServer, null, removed('4'), deleted]);
  expect(await storage.getShots()).toEqual([shot('3', { is_dirty: false })]);
  expect(await storage.getDeletedShots()).toEqual([]);
  expect(await queuedIn(storage)).toEqual([]);
  expect((await storage.getShootingSessions())[0]).toMatchObject({
    is_dirty: false,
    notes: 'server',
  });
});
