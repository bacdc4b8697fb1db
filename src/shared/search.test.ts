import { searchFor } from './search';

test.each([
  { typed: 'novak', found: true },
  { typed: ' Nováková ', found: true },
  { typed: 'LUKASZ', found: true },
  { typed: 'gross', found: true },
  { typed: '  ', found: true },
  { typed: 'nowak', found: false },
])('"$typed" finds the squad: $found', ({ typed, found }) => {
  expect(searchFor(typed)(null, 'Klára Nováková', 'Łukasz Groß')).toBe(found);
});
