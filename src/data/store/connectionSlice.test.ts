import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import { makeUser } from '@/testing/factories';
import { appStore } from './appStore';

beforeEach(() => appStore.setState(appStore.getInitialState(), true));

const connection = (id: string, change: Partial<AthleteConnection> = {}): AthleteConnection => ({
  id,
  athlete_id: id,
  status: 'accepted',
  initiated_by: 'coach',
  ...change,
});
const ids = (connections: AthleteConnection[]) => connections.map(({ id }) => id);

test('missing rows are left out, and a connection that comes again moves to the end', () => {
  const store = appStore.getState();
  store.setAthleteConnections([null, connection('a'), undefined, connection('b')]);
  store.addAthleteConnection(connection('a', { status: 'pending' }));
  expect(ids(appStore.getState().athleteConnections)).toEqual(['b', 'a']);
  expect(ids(store.getPendingConnections())).toEqual(['a']);
});

test("only accepted ones of the user's very id are the user's", () => {
  const store = appStore.getState();
  store.setAthleteConnections([
    connection('mine', { user_id: '7' }),
    connection('asked', { user_id: '7', status: 'pending' }),
    connection('number', { user_id: 7 as never }),
    connection('nobody'),
  ]);
  expect(store.getMyConnections()).toEqual([]);
  store.setUser(makeUser({ id: '7' }));
  expect(ids(store.getMyConnections())).toEqual(['mine']);
});
