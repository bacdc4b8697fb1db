import { storage } from '@/data/storage/storage';
import { makeAthlete } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { loadEntries } from './loadEntries';

test('the diary of an athlete is asked for once the server knows her', async () => {
  await startAnew();
  const ida = makeAthlete();
  await storage.addAthlete(ida);
  await loadEntries(ida.id);
  expect(server.heard('/diary-entries')).toEqual([]);
  await storage.removePendingChanges([{ type: 'athlete', id: ida.id }]);
  await loadEntries(ida.id);
  expect(server.heard('/diary-entries')).toHaveLength(1);
});
