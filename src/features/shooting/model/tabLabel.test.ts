import { tabLabel } from './tabLabel';

test.each([
  { firstname: 'ANNA', lastname: 'berg', bib: '7', label: '7 An Be' },
  { firstname: 'Guest 02', lastname: '', bib: null, label: 'Gu 02' },
  { firstname: 'Guest 12', lastname: '', bib: '40', label: '40 Gu 12' },
])('$firstname $lastname is "$label"', ({ bib, label, ...athlete }) => {
  expect(tabLabel(athlete, bib)).toBe(label);
});
