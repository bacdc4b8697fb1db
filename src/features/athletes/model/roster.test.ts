import { makeAthlete } from '@/testing/factories';
import { searchRoster, sortedRoster } from './roster';

const athletes = [
  makeAthlete({ id: '1', firstname: 'Joanne', lastname: 'Ma' }),
  makeAthlete({ id: '2', firstname: 'Anna', lastname: 'Berg' }),
  makeAthlete({ id: '3', firstname: 'Guest', lastname: '', is_guest: true }),
  makeAthlete({ id: '4', firstname: 'Änne', lastname: 'Old', archived_at: '2026-01-01' }),
  makeAthlete({ id: '5', firstname: 'Zoe', lastname: 'New', archived_at: '' }),
];

test.each([
  { search: '', active: ['Anna', 'Joanne', 'Zoe'], archived: ['Änne'] },
  { search: '  ', active: ['Anna', 'Joanne', 'Zoe'], archived: ['Änne'] },
  { search: 'ANN', active: ['Anna', 'Joanne'], archived: ['Änne'] },
  { search: 'na b', active: ['Anna'], archived: [] },
  { search: 'berg an', active: ['Anna'], archived: [] },
  { search: 'berg ', active: ['Anna'], archived: [] },
])('a search for "$search" finds $active', ({ search, active, archived }) => {
  const found = searchRoster(sortedRoster(athletes), search);
  expect(found.active.map(({ firstname }) => firstname)).toEqual(active);
  expect(found.archived.map(({ firstname }) => firstname)).toEqual(archived);
});
