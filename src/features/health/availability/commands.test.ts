import { storage } from '@/data/storage/storage';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeAthleteAvailability } from '@/testing/factories';
import {
  type AthleteAvailability,
  availabilityHistoryFor,
  shownAvailabilityIn,
} from '../model/availability';
import { askToDeleteAvailability, endAbsence, storeAvailability } from './commands';

const { id: athlete_id } = makeAthlete();

test('an absence with an end is ended earlier alone, and open ones together', async () => {
  await storage.clearAll({ includeDeviceLocal: true });
  const from = { athlete_id, starts_on: '2026-01-01', note: null };
  await storeAvailability({ ...from, state: 'ill', ends_on: null, note: 'Fever' });
  // Pressed once more.
  await storeAvailability({ ...from, state: 'ill', ends_on: null });
  await storeAvailability({ ...from, state: 'injured', ends_on: null });
  await storeAvailability({ ...from, state: 'away', ends_on: '2026-01-20' });
  expect(await storage.getAthleteAvailabilities()).toHaveLength(3);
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

test('what somebody else entered until 2199 can be ended under a newer one, and called off before it begins', async () => {
  await storage.clearAll({ includeDeviceLocal: true });
  const block = (id: string, starts_on: string, ends_on: string) =>
    makeAthleteAvailability({ id, athlete_id, starts_on, ends_on, created_by: 'petr' });
  const long = block('long', '2026-01-01', '2199-12-31');
  const ended = block('ended', '2026-01-05', '2026-01-10');
  expect(shownAvailabilityIn([long, ended], athlete_id, '2026-01-10')).toBe(long);

  const toCome = block('toCome', '2026-03-01', '2199-12-31');
  await storage.addAthleteAvailability(toCome);
  const asked = askToDeleteAvailability(toCome, false);
  const [dialog] = useDialogs.getState();
  answerDialog(dialog!, dialog!.buttons.find(({ style }) => style === 'destructive')!);
  await asked;
  const stored = await storage.getAthleteAvailabilities();
  expect(stored).toMatchObject([{ ends_on: '2026-02-28' }]);
  expect(availabilityHistoryFor(stored, athlete_id)).toEqual([]);
});
