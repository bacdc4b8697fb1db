import { storage } from '@/data/storage/storage';
import { makeAthlete } from '@/testing/factories';
import type { AthleteAvailability } from '../model/availability';
import { endAbsence, storeAvailability } from './commands';

const { id: athlete_id } = makeAthlete();

test('an absence with an end is ended earlier alone, and open ones together', async () => {
  await storage.clearAll({ includeDeviceLocal: true });
  const from = { athlete_id, starts_on: '2026-01-01', note: null };
  await storeAvailability({ ...from, state: 'ill', ends_on: null });
  await storeAvailability({ ...from, state: 'injured', ends_on: null });
  await storeAvailability({ ...from, state: 'away', ends_on: '2026-01-20' });
  const blockOf = async (state: AthleteAvailability['state']) =>
    (await storage.getAthleteAvailabilities()).find((block) => block.state === state)!;
  const ends = async () =>
    Promise.all(
      (['ill', 'injured', 'away'] as const).map(async (each) => (await blockOf(each)).ends_on),
    );
  await endAbsence(await blockOf('away'), '2026-01-10');
  expect(await ends()).toEqual([null, null, '2026-01-10']);
  await endAbsence(await blockOf('ill'), '2026-01-11');
  expect(await ends()).toEqual(['2026-01-11', '2026-01-11', '2026-01-10']);
});
