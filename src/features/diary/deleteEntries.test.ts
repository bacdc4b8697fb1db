import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { makeDiaryEntry, makePlanCompletion } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { queuedIn } from '@/testing/openTestStorage';
import { deleteEntries, deleteEntry } from './deleteEntries';

test.each([
  { how: 'alone', run: () => deleteEntry('run'), queued: ['update plan_completion log'] },
  {
    how: 'offline',
    run: () => deleteEntry('run'),
    isOnline: false,
    queued: ['delete diary_entry run', 'update plan_completion log'],
  },
  { how: 'with others', run: () => deleteEntries(['run', 'unknown']), queued: [] },
])('deleted $how, an entry leaves its planned session to the next one', async (row) => {
  const { run, isOnline = true, queued } = row;
  await startAnew();
  useStore.getState().setIsOnline(isOnline);
  server.answers['DELETE /diary-entries/bulk'] = () => ({ data: { deleted_ids: ['run'] } });
  const synced = { revision: 1, is_dirty: false };
  await storage.setDiaryEntries([makeDiaryEntry({ id: 'run', ...synced })]);
  await storage.setPlanCompletions([
    makePlanCompletion({ id: 'log', diary_entry_id: 'run', status: 'completed', ...synced }),
    makePlanCompletion({ id: 'other', diary_entry_id: 'ski', ...synced }),
  ]);
  await run();
  expect(await storage.getDiaryEntries()).toEqual([]);
  expect(await storage.getPlanCompletions()).toMatchObject([
    { diary_entry_id: null, status: 'completed' },
    { diary_entry_id: 'ski' },
  ]);
  expect((await queuedIn(storage)).sort()).toEqual(queued);
});
