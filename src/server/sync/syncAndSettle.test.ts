import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { SyncConflict } from '@/shared/syncConflict';
import { makeAthlete, makeUser } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { syncAndSettle } from './syncAndSettle';

function conflict(changes: object): SyncConflict {
  const [local, server] = [{ ...makeAthlete() }, { ...makeAthlete(), ...changes }];
  return { type: 'athlete', id: local.id, reason: 'modified_on_server', local, server };
}
const settlesItself = conflict({});
const needsTheUser = conflict({ notes: 'Skis 190 cm', updated_at: '2020-01-01T00:00:00.000Z' });

test.each([
  { name: 'nothing', answers: [[]], left: [] },
  { name: 'what settles itself', answers: [[settlesItself], []], left: [] },
  {
    name: 'what settles itself and never ends',
    answers: [[settlesItself], [settlesItself], [settlesItself]],
    left: [],
  },
  { name: 'what the user decides', answers: [[needsTheUser]], left: [needsTheUser] },
])('conflicts after a sync: $name', async ({ answers, left }) => {
  await startAnew();
  useStore.getState().setUser(makeUser());
  const upcoming = [...answers];
  server.answers['POST /sync'] = () => ({
    synced_at: new Date().toISOString(),
    conflicts: upcoming.shift(),
    server_changes: { athletes: [], shooting_sessions: [] },
  });
  expect(await syncAndSettle()).toEqual({ success: true, conflicts: left });
  expect(server.heard('POST /sync/resolve')).toHaveLength(answers.flat().length - left.length);
  expect(upcoming).toEqual([]);
});

test('what is written while the same values are compared goes out with the next round', async () => {
  await startAnew();
  useStore.getState().setUser(makeUser());
  const { id } = settlesItself;
  await storage.setAthletes([makeAthlete()]);
  const sent: unknown[] = [];
  server.answers['POST /sync'] = async ({ body }) => {
    sent.push(...(body as { changes: { athletes: object[] } }).changes.athletes);
    if (sent.length === 1) await storage.updateAthlete(id, { notes: 'Left knee' });
    return {
      synced_at: new Date().toISOString(),
      conflicts: sent.length === 1 ? [settlesItself] : [],
      server_changes: { athletes: [], shooting_sessions: [] },
    };
  };
  await storage.updateAthlete(id, { phone: '5' });
  expect(await syncAndSettle()).toEqual({ success: true, conflicts: [] });
  expect(sent).toMatchObject([{ phone: '5' }, { phone: '5', notes: 'Left knee' }]);
});
