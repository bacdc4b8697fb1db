import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { getMatchedField, searchDiaryEntriesLocally } from './searchEntries';

const run = makeDiaryActivity({ notes: 'Easy', custom_activity_name: 'Hill run' });
const entry = makeDiaryEntry({ title: 'Čas doma', content: 'Tired legs', activities: [run] });

test.each([
  { text: 'TIRED', field: 'Tired legs' },
  { text: 'hill r', field: 'Hill run' },
  { text: 'čas', field: 'Čas doma' },
  { text: 'cas ', field: 'Čas doma' },
  { text: 'bike', field: null },
])('"$text" finds the entry by $field', ({ text, field }) => {
  expect(getMatchedField(entry, text)).toBe(field);
  expect(searchDiaryEntriesLocally([entry], text)).toHaveLength(field ? 1 : 0);
});

test('of many matches the 50 latest stay, those of one day in their order', () => {
  const entries = Array.from({ length: 60 }, (_, index) =>
    makeDiaryEntry({ id: `${index}`, entry_date: `2026-01-${10 + Math.floor(index / 2)}` }),
  );
  const found = searchDiaryEntriesLocally(entries, 'roller');
  expect(found.slice(0, 3).map(({ id }) => id)).toEqual(['58', '59', '56']);
  expect(found).toHaveLength(50);
});
