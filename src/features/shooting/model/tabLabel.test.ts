import { tabLabel } from './tabLabel';

test.each([
  { firstname: 'ANNA', lastname: 'berg', bib: '7', label: '7 An Be' },
  { firstname: 'Guest 02', lastname: '', bib: null, label: 'Gu 02' },
  { firstname: 'Guest 12', lastname: '', bib: '40', label: '40 Gu 12' },
])('$firstname $lastname is "$label"', ({ bib, label, ...athlete }) => {
  expect(tabLabel(athlete, bib)).toBe(label);
});

test.each([
  { names: ['Anna Nová', 'Anna Novotná'], labels: ['An Nová', 'An Novo'] },
  {
    names: ['Eva Malá', 'Evelína Malá', 'Eva Malíková'],
    labels: ['Eva Malá', 'Eve Ma', 'Ev Malí'],
  },
  { names: ['Jan Malý', 'Jan Malý'], labels: ['Ja Ma', 'Ja Ma'] },
])('$names are told apart as $labels', ({ names, labels }) => {
  const athletes = names.map((name) => {
    const [firstname, lastname] = name.split(' ') as [string, string];
    return { firstname, lastname };
  });
  expect(athletes.map((athlete) => tabLabel(athlete, null, athletes))).toEqual(labels);
});
