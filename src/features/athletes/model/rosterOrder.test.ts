import { compareNaturally, compareRosterEntries, type RosterEntry } from './rosterOrder';

test.each([
  ['2', '10'],
  ['b10', 'C2'],
  ['10', '10b'],
  ['1b', 'b1'],
  ['-5', '5'],
  ['99999999999999999998', '99999999999999999999'],
])('%s comes before %s', (first, second) => {
  expect(compareNaturally(first, second)).toBeLessThan(0);
  expect(compareNaturally(second, first)).toBeGreaterThan(0);
});

test('zeros and letter case make no difference', () => {
  expect(compareNaturally('007', '7')).toBe(0);
  expect(compareNaturally('c2', 'C2')).toBe(0);
});

test('a roster by bib ends with those who have none, by last name', () => {
  const entries: RosterEntry[] = [
    { firstname: 'Eva', lastname: 'Malá' },
    { bib: '10', firstname: 'Jan' },
    { firstname: ' anna', lastname: 'berg ' },
    { bib: '2', firstname: 'Petr' },
    { firstname: 'Iva', lastname: 'Berg', bib: '' },
  ];
  const order = entries
    .sort((one, other) => compareRosterEntries(one, other, 'bib'))
    .map(({ firstname }) => firstname!.trim());
  expect(order).toEqual(['Petr', 'Jan', 'anna', 'Iva', 'Eva']);
});
