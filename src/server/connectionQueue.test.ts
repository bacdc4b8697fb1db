import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { useStore } from '@/data/store/useStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { processConnectionQueue, syncConnections } from './connectionQueue';

beforeEach(async () => {
  await startAnew();
  useStore.getState().setUser(makeUser());
  await storage.queueConnectionAction({ type: 'accept', connectionId: 'c1' });
  await storage.queueConnectionAction({ type: 'revoke', connectionId: 'c2' });
  await storage.queueConnectionAction({ type: 'request', athleteId: 'a1' });
});

const queued = async () => (await storage.getConnectionActions()).map(({ type }) => type);

test.each([
  { status: 429, left: ['revoke'] },
  { status: 404, left: [] },
])('the queue goes in order, once; after $status stays $left', async ({ status, left }) => {
  server.answers['DELETE /my-connections/c2'] = () => new Refusal(status);
  expect(await Promise.all([processConnectionQueue(), processConnectionQueue()])).toEqual([2, 2]);
  expect(server.heard()).toEqual([
    'POST /my-connections/c1/accept',
    'DELETE /my-connections/c2',
    'POST /my-connections/request',
  ]);
  expect(server.requests.at(-1)?.body).toEqual({ athlete_id: 'a1' });
  expect(await queued()).toEqual(left);
});

test('what names nobody is not sent', async () => {
  await storage.clearAll();
  useStore.getState().setUser(makeUser());
  await storage.queueConnectionAction({ type: 'request', athleteId: '' });
  await processConnectionQueue();
  expect([server.heard(), await queued()]).toEqual([[], []]);
});

test('who the user is waits until the server has the athlete', async () => {
  await storage.clearAll();
  useStore.getState().setUser(makeUser());
  await storage.queueConnectionAction({ type: 'mark_as_me', athleteId: 'me' });
  appStore.getState().setAthletes([makeAthlete({ id: 'me' })]);
  await processConnectionQueue();
  expect([server.heard('set-my-athlete'), await queued()]).toEqual([[], ['mark_as_me']]);
  appStore.getState().setAthletes([makeAthlete({ id: 'me', revision: 3 })]);
  await processConnectionQueue();
  expect(server.heard('set-my-athlete')).toEqual(['PUT /athletes/me/set-my-athlete']);
  expect(await queued()).toEqual([]);
});

test('nothing more is sent, and nothing shown, once another user has signed in', async () => {
  const signInAnother = () => useStore.getState().setUser(makeUser({ id: 'petr' }));
  server.answers['POST /my-connections/c1/accept'] = signInAnother;
  await processConnectionQueue();
  expect(server.heard()).toHaveLength(1);
  expect(await queued()).toEqual(['revoke', 'request']);
});

test.each([
  { discover: () => ({ data: [{ id: 'a2' }] }), shown: [['c3'], ['a2']] },
  { discover: () => new Refusal(403), shown: [[], []] },
  { discover: () => useStore.getState().setUser(null), shown: [[], []] },
])('the reload brings both lists or none: $shown', async ({ discover, shown }) => {
  server.answers['GET /my-connections'] = () => ({ data: [{ id: 'c3' }] });
  server.answers['GET /my-connections/discover'] = discover;
  await syncConnections();
  const { athleteConnections, discoveredAthletes } = useStore.getState();
  const ids = (rows: { id: string }[]) => rows.map(({ id }) => id);
  expect([ids(athleteConnections), ids(discoveredAthletes)]).toEqual(shown);
});

test('nothing is asked offline', async () => {
  useStore.getState().setIsOnline(false);
  await syncConnections();
  expect(server.heard()).toEqual([]);
});
