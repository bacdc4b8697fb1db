import { storage } from '@/data/storage/storage';
import { makeEventAthlete } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { applyStartListImport } from './applyStartListImport';

beforeEach(startAnew);

const entry = makeEventAthlete({
  id: 'one',
  event_id: 'race',
  athlete_id: 'ida',
  bib_number: '12',
  start_time: '09:05:00',
  notes: 'sore knee',
});

const applyToIda = (bib: string | null, startTime: string | null) =>
  applyStartListImport('race', [{ athleteId: 'ida', bib, startTime }]);

test.each([
  { bib: ' 12 ', startTime: '9:05', outcome: 'unchanged', after: {} },
  { bib: ' ', startTime: null, outcome: 'unchanged', after: {} },
  { bib: '13', startTime: '9:05', outcome: 'updated', after: { bib_number: '13' } },
  { bib: null, startTime: '9:05:10', outcome: 'updated', after: { start_time: '9:05:10' } },
])('bib "$bib" and start "$startTime": $outcome', async ({ bib, startTime, outcome, after }) => {
  await storage.setEventAthletes([entry]);
  expect(await applyToIda(bib, startTime)).toMatchObject({ added: 0, updated: 0, [outcome]: 1 });
  const { bib_number, start_time, notes } = { ...entry, ...after };
  expect(await storage.getEventAthletes()).toMatchObject([
    { id: 'one', bib_number, start_time, notes },
  ]);
});

test('who is missing is added, with the first of two rows; a failure leaves the others alone', async () => {
  const change = jest.spyOn(storage, 'change').mockRejectedValueOnce(new Error('full'));
  const result = await applyStartListImport('race', [
    { athleteId: 'jan', bib: '1', startTime: null },
    { athleteId: 'ida', bib: ' 2 ', startTime: ' ' },
    { athleteId: 'ida', bib: '3', startTime: '10:00' },
  ]);
  change.mockRestore();
  expect(result).toEqual({ added: 1, updated: 0, unchanged: 0, failed: 1 });
  const entries = await storage.getEventAthletes();
  expect(entries).toMatchObject([{ event_id: 'race', athlete_id: 'ida', bib_number: '2' }]);
  expect(entries[0]?.start_time ?? null).toBeNull();
});
