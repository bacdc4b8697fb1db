/*
 * Runs the equipment search over one small set of records and compares the names it returns, in
 * their order, with a string. Two athletes and a guest share three of the four items, which leaves
 * one item that nobody has. The last test asks who is offered as a carrier.
 */
import { makeAthlete, makeAthleteEquipment, makeEquipment } from '@/testing/factories';
import { allCarriers, type EquipmentFilters, findEquipment, noFilters } from './findEquipment';

const athletes = ['Ida', 'Jan', 'Guest'].map((firstname) =>
  makeAthlete({ id: firstname, firstname, lastname: '', is_guest: firstname === 'Guest' }),
);
/**
 * The typed '72,5' lies within 60 to 75, so Cold is found; Warm has no range and drops out.
 */
const range = { weight_min_kg: '60', weight_max_kg: '75' };
const equipment = [
  makeEquipment({ id: 'rifle', name: 'Rifle', serial_number: '284417' }),
  makeEquipment({ id: 'cold', name: 'Cold', type: 'skis', custom_fields: range }),
  makeEquipment({ id: 'warm', name: 'Warm', type: 'skis', custom_fields: { colour: 'Žlutá' } }),
  makeEquipment({ id: 'box', name: 'Box', type: 'other' }),
];
/**
 * Jan has two items and Cold has two carriers, so a carrier listed twice would show in the last
 * test.
 */
const athleteEquipment = [
  ['rifle', 'Jan'],
  ['cold', 'Jan'],
  ['cold', 'Ida'],
  ['box', 'Guest'],
].map(([equipment_id, athlete_id], index) =>
  makeAthleteEquipment({ id: `${index}`, equipment_id, athlete_id }),
);
const records = { athletes, equipment, athleteEquipment };

test.each<[Partial<EquipmentFilters>, string]>([
  [{}, 'Box Cold Rifle Warm'],
  [{ athleteId: 'Jan' }, 'Cold Rifle'],
  // The guest has the box, though no row says so.
  [{ athleteId: 'none' }, 'Warm'],
  [{ type: 'skis', sort: 'name' }, 'Cold Warm'],
  [{ search: 'rifle ' }, 'Rifle'],
  [{ search: '2844' }, 'Rifle'],
  [{ search: 'zluta' }, 'Warm'],
  [{ type: 'skis', weight: '72,5' }, 'Cold'],
  [{ type: 'skis', weight: '-72' }, 'Cold Warm'],
  // No other type has a range.
  [{ weight: '72' }, 'Box Cold Rifle Warm'],
])('%j finds %s', (filters, names) => {
  // A row names only the filters it changes; without a `sort` of its own it also tests the default
  // order.
  const { items } = findEquipment(records, { ...noFilters, ...filters });
  expect(items.map(({ name }) => name).join(' ')).toBe(names);
});

test('those who carry something are offered by name', () => {
  expect(allCarriers(records).map(({ id }) => id)).toEqual(['Ida', 'Jan']);
});
