import { makeBbtReading, makeDailySleep, makeFitnessMetric } from '@/testing/factories';
import { emptyQueue, openTestStorage, queuedIn } from '@/testing/openTestStorage';
import type { ImportedRows, ImportOptions } from './healthImports';

const imported = { athlete_id: 'ida', source: 'health_connect' as const };

const night = (id: string, date: string, source = 'watch') =>
  makeDailySleep({ ...imported, id, date, health_source_id: `${source}::${date}` });
const steps = (id: string, day: string, value: number) =>
  makeFitnessMetric({
    ...imported,
    id,
    value,
    metric_type: 'steps',
    measured_at: `${day}T11:00:00.000Z`,
    health_source_id: `steps_${day}`,
  });
const weighing = (id: string, time: string, recordId: string) =>
  makeFitnessMetric({
    ...imported,
    id,
    metric_type: 'weight',
    measured_at: time,
    health_source_id: recordId,
  });

const wanted: ImportOptions = { isWanted: () => true };
let storage = openTestStorage();
beforeEach(() => {
  storage = openTestStorage();
});
const load = (rows: ImportedRows, options = wanted) => storage.importHealthRecords(rows, options);

test('the same value comes once, whichever phone brings it', async () => {
  const time = '2026-01-05T06:00:00.000Z';
  await load({
    dailySleeps: [night('n1', '2026-01-05')],
    fitnessMetrics: [steps('s1', '2026-01-05', 9000), weighing('w1', time, 'a')],
    femaleCycleBbt: [makeBbtReading({ ...imported, id: 'b1', date: '2026-01-05' })],
  });
  const again = await load({
    dailySleeps: [night('n2', '2026-01-05', 'other'), night('n3', '2026-01-06', '2026-01-05')],
    fitnessMetrics: [
      steps('s2', '2026-01-05', 9500),
      weighing('w2', time, 'b'),
      weighing('w3', '2026-01-05T18:00:00.000Z', 'c'),
    ],
    femaleCycleBbt: [makeBbtReading({ ...imported, id: 'b2', date: '2026-01-05' })],
  });
  expect(again).toEqual({ created: ['n3', 'w3'], updated: 0 });
});

test('a VO2max comes once, also where its time is of another day', async () => {
  const vo2max = (id: string, day: string) =>
    makeFitnessMetric({
      ...{ ...imported, id, metric_type: 'vo2max', health_source_id: `vo2max_${day}` },
      measured_at: '2026-01-05T22:30:00.000Z',
    });
  await load({ fitnessMetrics: [vo2max('v1', '2026-01-05')] });
  expect(await load({ fitnessMetrics: [vo2max('v2', '2026-01-06')] })).toEqual({
    created: [],
    updated: 0,
  });
});

test('a newer reading renews what was imported, and leaves alone what was corrected', async () => {
  await load({ fitnessMetrics: [steps('a', '2026-01-05', 9000), steps('b', '2026-01-06', 100)] });
  await storage.updateFitnessMetric('b', { value: 150, source: 'manual' });
  await emptyQueue(storage);
  const renew: ImportOptions['renew'] = { fitnessMetrics: (_, { value }) => ({ value }) };
  const newer = [steps('c', '2026-01-05', 9500), steps('d', '2026-01-06', 120)];
  expect(await load({ fitnessMetrics: newer }, { ...wanted, renew })).toEqual({
    created: [],
    updated: 1,
  });
  expect((await storage.getFitnessMetrics()).map(({ value }) => value)).toEqual([9500, 150]);
  expect(await queuedIn(storage)).toEqual(['update fitness_metric a']);
});

test('what was deleted, or moved to another day, does not come back', async () => {
  await load({ dailySleeps: [night('n5', '2026-01-05'), night('n6', '2026-01-06')] });
  await storage.deleteDailySleep('n5');
  await storage.updateDailySleep('n6', { date: '2026-01-07', source: 'manual' });
  const again = ['2026-01-05', '2026-01-06', '2026-01-07', '2026-01-08'].map((day) =>
    night(day, day),
  );
  expect(await load({ dailySleeps: again })).toEqual({ created: ['2026-01-08'], updated: 0 });
  await storage.deleteDailySleep('n6');
  expect(await load({ dailySleeps: again })).toEqual({ created: [], updated: 0 });
});

test('years of records take no edit of the user’s out of the queue, and all of them are sent', async () => {
  await storage.addFitnessMetric(makeFitnessMetric({ id: 'typed', source: 'manual' }));
  const days = Array.from({ length: 1200 }, (_, day) =>
    new Date(Date.UTC(2023, 0, 1 + day)).toISOString().slice(0, 10),
  );
  await load({ fitnessMetrics: days.map((day) => steps(day, day, 1)) });
  await storage.updateFitnessMetric('typed', { value: 71 });
  const sent: string[] = [];
  for (let round = 0; round < 4; round++) {
    await storage.reconcilePendingChanges();
    const queue = await storage.getPendingChanges();
    expect(queue.length).toBeLessThanOrEqual(501);
    sent.push(...queue.map(({ id }) => id));
    for (const { id } of queue) {
      await storage.updateFitnessMetric(id, { is_dirty: false, synced_at: '2026-01-10T00:00:00Z' });
    }
    await emptyQueue(storage);
  }
  expect(sent.sort()).toEqual([...days, 'typed'].sort());
});

test('nothing is written once the import is not wanted any more', async () => {
  const rows = { dailySleeps: [night('n', '2026-01-05')] };
  const isWanted = ({ health_enabled }: { health_enabled?: boolean }) => health_enabled === true;
  expect(await load(rows, { isWanted })).toBeNull();
  expect(await storage.getDailySleeps()).toEqual([]);
});
