/*
 * Tests handing items out and taking them back through the real storage calls, then how carriers
 * are listed and put into words. The storage tests count links exactly, so they depend on
 * `startAnew` running before each of them.
 */
import { storage } from '@/data/storage/storage';
import { makeAthlete, makeAthleteEquipment } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { carriersOf, carrierText } from './carriers';
import { attachEquipmentToAthlete, takeEquipmentBack } from './handOver';

beforeEach(startAnew);

test('two quick taps hand an item out once', async () => {
  // Both calls start before either has ended. The first makes the link, and the second must
  // already find it.
  const made = await Promise.all([
    attachEquipmentToAthlete('rifle', 'ida'),
    attachEquipmentToAthlete('rifle', 'ida'),
  ]);
  expect(made).toEqual([true, false]);
  // For arrays `toMatchObject` compares the length too, so a second link would fail here.
  expect(await storage.getAthleteEquipment()).toMatchObject([
    { equipment_id: 'rifle', athlete_id: 'ida', notes: null, is_dirty: true },
  ]);
});

test('taking an item back ends every link of the two, and no other', async () => {
  // Two links join the same pair and both must go; the third has the same item but another
  // athlete.
  const links = [
    { id: 'one', equipment_id: 'rifle', athlete_id: 'ida' },
    { id: 'two', equipment_id: 'rifle', athlete_id: 'ida' },
    { id: 'three', equipment_id: 'rifle', athlete_id: 'jan' },
  ];
  await storage.setAthleteEquipment(links.map((link) => makeAthleteEquipment(link)));
  expect(await takeEquipmentBack('rifle', 'ida')).toBe(true);
  expect(await takeEquipmentBack('rifle', 'ida')).toBe(false);
  expect((await storage.getAthleteEquipment()).map(({ id }) => id)).toEqual(['three']);
});

test('who has an item is told by name, without guests and strangers', () => {
  const athletes = ['Petr', 'Ida', 'Jan', 'Eva'].map((firstname) =>
    makeAthlete({ id: firstname, firstname, lastname: '', is_guest: firstname === 'Eva' }),
  );
  // Ida is linked twice and must be listed once; 'unknown' belongs to no athlete.
  const athleteEquipment = ['Petr', 'Ida', 'Ida', 'Eva', 'unknown', 'Jan'].map(
    (athlete_id, index) =>
      makeAthleteEquipment({ id: `${index}`, athlete_id, equipment_id: 'rifle' }),
  );
  const carriers = carriersOf({ athletes, athleteEquipment }, 'rifle');
  expect(carriers.map(({ id }) => id)).toEqual(['Petr', 'Ida', 'Jan']);
  // Of three carriers the first two by name are written out, and Petr becomes the +1.
  expect(carrierText(carriers)).toBe('Ida, Jan +1');
  expect(carrierText([])).toBeNull();
});
