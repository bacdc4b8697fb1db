import { i18n } from '@/i18n';
import { makeEvent } from '@/testing/factories';
import { formatEventDateRange, formatEventDateRangeWithYear, isPastEvent } from './eventDates';

test.each([
  ['en', '2025-01-12', null, 'Jan 12', 'Jan 12, 2025'],
  ['en', '2025-01-12', '2025-01-11', 'Jan 12', 'Jan 12, 2025'],
  ['en', '2025-01-12', '2025-01-14', 'Jan 12–14', 'Jan 12, 2025 – Jan 14, 2025'],
  ['cs', '2025-01-12', '2025-01-14', '12.–14. 1.', '12. 1. 2025 – 14. 1. 2025'],
  ['en', '2024-12-30', '2025-01-02', 'Dec 30 – Jan 2', 'Dec 30, 2024 – Jan 2, 2025'],
])('in %s, %s until %s is %s', async (language, first, last, range, withYear) => {
  await i18n.changeLanguage(language);
  expect(formatEventDateRange(first, last)).toBe(range);
  expect(formatEventDateRangeWithYear(first, last)).toBe(withYear);
});

test.each([
  { today: '2026-03-02', past: false },
  { today: '2026-03-03', past: true },
])('a camp until 2 March is past on $today: $past', ({ today, past }) => {
  const camp = makeEvent({ event_date: '2026-03-01', end_date: '2026-03-02' });
  expect(isPastEvent(camp, today)).toBe(past);
});
