import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { syncManager } from './syncManager';

const connection = jest.spyOn(navigator, 'onLine', 'get');
const hidden = jest.spyOn(document, 'hidden', 'get');
const pass = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);

storage.listeners.changeQueued = () => void syncManager.notifyMutation();

async function connect(isConnected: boolean) {
  connection.mockReturnValue(isConnected);
  window.dispatchEvent(new Event(isConnected ? 'online' : 'offline'));
  await pass(0);
}

async function show(isShown: boolean) {
  hidden.mockReturnValue(!isShown);
  document.dispatchEvent(new Event('visibilitychange'));
  await pass(0);
}

const change = (id: string) => storage.addAthlete(makeAthlete({ id }));
const syncs = () => server.heard('/sync').length;

beforeEach(async () => {
  jest.useFakeTimers();
  connection.mockReturnValue(true);
  hidden.mockReturnValue(false);
  await startAnew();
  useStore.getState().setUser(makeUser());
  await syncManager.initialize();
});

afterEach(() => syncManager.destroy());

test('a burst of changes goes up in one sync, two seconds after the last', async () => {
  for (const id of ['a', 'b', 'c']) {
    await change(id);
    await pass(1.5);
  }
  expect([syncs(), useStore.getState().pendingChangesCount]).toEqual([0, 3]);
  await pass(0.5);
  expect([syncs(), useStore.getState().pendingChangesCount]).toEqual([1, 0]);
});

test('a change within ten seconds of a sync waits for the next tick', async () => {
  await change('a');
  await pass(2);
  await change('b');
  await pass(30);
  expect(syncs()).toBe(1);
  await pass(13);
  expect(syncs()).toBe(2);
});

test.each([
  { before: 'a sync' },
  { before: 'too much for the server', answer: () => new Refusal(429) },
])('set back by an hour after $before, a phone still sends its changes', async (given) => {
  if (given.answer) server.answers['POST /sync'] = given.answer;
  await change('a');
  await pass(20);
  jest.setSystemTime(Date.now() - 3600 * 1000);
  await change('b');
  await pass(2);
  expect(syncs()).toBe(2);
});

test('after too much the queue waits as long as the server says, unless the user asks', async () => {
  server.answers['POST /sync'] = () => new Refusal(429);
  await change('a');
  await pass(50);
  expect([syncs(), useStore.getState().pendingChangesCount]).toEqual([1, 1]);
  await syncManager.forceSync();
  expect(syncs()).toBe(2);
  await pass(90);
  expect(syncs()).toBe(3);
});

test('a forced sync runs at once and holds no other back', async () => {
  await change('a');
  await pass(2);
  expect(await syncManager.forceSync()).toEqual({ success: true, conflicts: [] });
  await change('b');
  await pass(2);
  expect(syncs()).toBe(3);
});

test('what waits goes up when the app leaves the screen, and nothing while it is away', async () => {
  await show(false);
  await pass(100);
  expect(syncs()).toBe(0);
  await show(true);
  await change('a');
  await show(false);
  expect(syncs()).toBe(2);
  await pass(100);
  expect(syncs()).toBe(2);
});

test('offline-only mode leaves the forced sync alone', async () => {
  useStore.getState().setOfflineOnlyMode(true);
  await change('a');
  await pass(50);
  await connect(false);
  await connect(true);
  await show(false);
  await show(true);
  expect(syncs()).toBe(0);
  await syncManager.forceSync();
  expect(syncs()).toBe(1);
});

test('back online, the connections go before the sync', async () => {
  await connect(false);
  expect(useStore.getState().isOnline).toBe(false);
  await change('a');
  await storage.queueConnectionAction({ type: 'accept', connectionId: 'c1' });
  await pass(50);
  expect(server.heard()).toEqual([]);
  await connect(true);
  expect(server.heard()).toEqual([
    'POST /my-connections/c1/accept',
    'GET /my-connections',
    'GET /my-connections/discover',
    'POST /sync',
  ]);
});

test('whoever only reads sees the news after hours away, and goes on seeing them', async () => {
  await show(false);
  await pass(8 * 3600);
  expect(syncs()).toBe(0);
  await show(true);
  expect(syncs()).toBe(1);
  await pass(46);
  expect(syncs()).toBe(2);
});

const conflict = { type: 'athlete', id: 'a', reason: 'modified' };
const answerWithConflict = () => ({
  synced_at: '2026-01-10T10:00:00Z',
  conflicts: [conflict],
  server_changes: { athletes: [], shooting_sessions: [] },
});

test('the store shows how the last sync ended', async () => {
  const shown = () => {
    const { syncConflicts, hasSyncError, lastSyncErrorMessage } = useStore.getState();
    return [syncConflicts.length, hasSyncError, lastSyncErrorMessage];
  };
  await change('a');
  server.answers['POST /sync'] = answerWithConflict;
  await syncManager.forceSync();
  expect(shown()).toEqual([1, false, null]);
  server.answers['POST /sync'] = () => new Refusal(403, { message: 'Not allowed' });
  await syncManager.forceSync();
  expect(shown()).toEqual([1, true, 'Not allowed (HTTP 403)']);
  server.answers['POST /sync'] = answerWithConflict;
  await syncManager.forceSync();
  expect(shown()).toEqual([1, false, null]);
});

test('the next user sees nothing of a sync that was under way', async () => {
  await change('a');
  server.answers['POST /sync'] = () => {
    useStore.getState().setUser(makeUser({ id: 'petr' }));
    return answerWithConflict();
  };
  await syncManager.forceSync();
  expect(useStore.getState().syncConflicts).toEqual([]);
});

test('a stopped manager leaves nothing running, and can start again', async () => {
  await change('a');
  syncManager.destroy();
  await change('b');
  expect(jest.getTimerCount()).toBe(0);
  await show(false);
  await show(true);
  expect(syncs()).toBe(0);

  syncManager.isHeldBack = true;
  await syncManager.initialize();
  expect(jest.getTimerCount()).toBe(0);
  syncManager.isHeldBack = false;
  await Promise.all([syncManager.initialize(), syncManager.initialize()]);
  await pass(45);
  expect(syncs()).toBe(1);
});
