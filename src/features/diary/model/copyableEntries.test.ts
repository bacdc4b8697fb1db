import { makeDiaryEntry } from '@/testing/factories';
import { copyableEntries } from './copyableEntries';

test('an entry can be copied from the last 60 days and from days to come, not from its own', () => {
  const days = ['2025-11-10', '2025-11-11', '2026-01-10', '2026-01-09', '2026-01-17'];
  const entries = days.map((entry_date) => makeDiaryEntry({ id: entry_date, entry_date }));
  const copyable = copyableEntries(entries, '2026-01-10', new Date('2026-01-10T08:00:00'));
  expect(copyable.map(({ id }) => id)).toEqual(['2026-01-17', '2026-01-09', '2025-11-11']);
});
