import { storage } from '@/data/storage/storage';
import { makeDailySleep, makeFitnessMetric } from '@/testing/factories';
import { emptyQueue, queuedIn } from '@/testing/openTestStorage';
import type { DailySleep } from '../model/dailySleep';
import { type NightValues, saveMetric, saveNight } from './commands';

const measured = (day: number, id = `n${day}`) =>
  makeDailySleep({
    id,
    athlete_id: 'ida',
    date: `2026-01-0${day}`,
    sleep_hours: day,
    deep_sleep_minutes: 80,
    health_source_id: `watch::2026-01-0${day}`,
  });

/** What the watch has measured, from the 5th to the 8th; each time under new ids. */
let imports = 0;
async function importAll(): Promise<void> {
  imports += 1;
  const dailySleeps = [5, 6, 7, 8].map((day) => measured(day, `n${day} again ${imports}`));
  await storage.importHealthRecords({ dailySleeps }, { isWanted: () => true });
}

const nights = async () =>
  (await storage.getDailySleeps())
    .map(({ date, sleep_hours }) => `${date.slice(-1)}: ${sleep_hours} h`)
    .sort();

const edit = async (id: string, changes: Partial<NightValues>) => {
  const shown = (await storage.getDailySleeps()).find((night) => night.id === id)!;
  await saveNight('ida', { id, userId: 'u', shown, changes });
};

const typed: NightValues = {
  date: '2026-01-05',
  sleep_hours: 7.5,
  sleep_quality: null,
  bedtime: null,
  wake_time: null,
  notes: 'Short of breath',
};

beforeEach(async () => {
  await storage.clearAll({ includeDeviceLocal: true });
  await storage.importHealthRecords(
    { dailySleeps: [measured(5), measured(6), measured(7)] },
    { isWanted: () => true },
  );
  await emptyQueue(storage);
});

test('a corrected night keeps what was measured, and its correction at the next import', async () => {
  await edit('n5', { sleep_hours: 9 });
  await importAll();
  const [night] = await storage.getDailySleeps();
  expect(night).toMatchObject({
    id: 'n5',
    sleep_hours: 9,
    source: 'manual',
    deep_sleep_minutes: 80,
  });
  expect(await nights()).toEqual(['5: 9 h', '6: 6 h', '7: 7 h', '8: 8 h']);
});

test('a moved night is one night, and leaves a day that stays empty', async () => {
  await edit('n5', { date: '2026-01-06' });
  expect(await queuedIn(storage)).toEqual(['delete daily_sleep n6', 'update daily_sleep n5']);
  await importAll();
  expect(await nights()).toEqual(['6: 5 h', '7: 7 h', '8: 8 h']);
  // Also once another one has taken its place.
  await edit('n7', { date: '2026-01-06' });
  await importAll();
  expect(await nights()).toEqual(['6: 7 h', '8: 8 h']);
});

test('after a slip in the date both nights are there again', async () => {
  await edit('n5', { date: '2026-01-06' });
  await edit('n5', { date: '2026-01-05' });
  await importAll();
  expect(await nights()).toEqual(['5: 5 h', '6: 6 h', '7: 7 h', '8: 8 h']);
  await edit('n7', { date: '2026-01-05' });
  await edit('n7', { date: '2026-01-07' });
  await importAll();
  expect(await nights()).toEqual(['5: 5 h', '6: 6 h', '7: 7 h', '8: 8 h']);
});

test('a new night for a day that has one changes what was filled in', async () => {
  await saveNight('ida', { id: 'new', userId: 'u', changes: typed });
  const [night, ...others] = await storage.getDailySleeps();
  expect(others).toHaveLength(2);
  expect(night).toMatchObject<Partial<DailySleep>>({
    id: 'n5',
    sleep_hours: 7.5,
    sleep_quality: 4,
    bedtime: '22:10',
    notes: 'Short of breath',
    deep_sleep_minutes: 80,
    source: 'manual',
  });
  await saveNight('ida', { id: 'new', userId: 'u', changes: { ...typed, date: '2026-01-09' } });
  expect(await nights()).toEqual(['5: 7.5 h', '6: 6 h', '7: 7 h', '9: 7.5 h']);
});

test('a corrected value stays as it is, also as one of another type', async () => {
  const read = (id: string) => {
    const hrv = makeFitnessMetric({ id, athlete_id: 'ida', metric_type: 'hrv', value: 60 });
    return storage.importHealthRecords({ fitnessMetrics: [hrv] }, { isWanted: () => true });
  };
  const change = async (changes: object) => {
    const [shown] = await storage.getFitnessMetrics();
    await saveMetric('ida', { id: 'a', userId: 'u', shown: shown!, changes });
  };
  await read('a');
  await change({ value: 55 });
  await read('b');
  await change({ metric_type: 'resting_hr', unit: 'bpm' });
  await read('c');
  expect(await storage.getFitnessMetrics()).toMatchObject([
    { metric_type: 'resting_hr', value: 55, source: 'manual' },
  ]);
});
