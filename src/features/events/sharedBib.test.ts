import { makeAthlete, makeEventAthlete } from '@/testing/factories';
import { othersWithBib, sharedBibs } from './sharedBib';

const athletes = ['Eva', 'Ida', 'Jan', 'Petr'].map((firstname) =>
  makeAthlete({ id: firstname, firstname, lastname: '' }),
);
const bibs = new Map([
  ['Eva', '12'],
  ['Ida', ' 12 '],
  ['Jan', '1'],
  ['gone', '1'],
  ['Petr', 3 as unknown as string],
]);

test.each([
  { athlete: 'Jan', bib: '12', others: 'Eva, Ida' },
  { athlete: 'Eva', bib: '12 ', others: 'Ida' },
  { athlete: 'Jan', bib: '1', others: '' },
  { athlete: 'Jan', bib: '3', others: 'Petr' },
  { athlete: 'Jan', bib: ' ', others: '' },
  { athlete: 'Jan', bib: null, others: '' },
])('$athlete shares the bib "$bib" with "$others"', ({ athlete, bib, others }) => {
  expect(othersWithBib(bibs, athletes, athlete, bib)).toBe(others);
});

test('a start list says at both athletes that they have one bib', () => {
  const entries = ['Eva', 'Ida', 'Jan'].map((athlete_id) =>
    makeEventAthlete({ id: athlete_id, athlete_id, bib_number: athlete_id === 'Jan' ? '1' : '12' }),
  );
  const names = (some: typeof entries) => Object.fromEntries(sharedBibs(some, athletes));
  expect(names(entries)).toEqual({ Eva: 'Ida', Ida: 'Eva', Jan: '' });
  expect(names(entries.slice(1))).toEqual({});
});
