import { makeEvent } from '@/testing/factories';
import { groupEventsForCalendar } from './groupEventsForCalendar';

test('what is to come stands above what is over, each month by month', () => {
  const day = (id: string, event_date: string, end_date: string | null = null) =>
    makeEvent({ id, event_date, end_date });
  const events = [
    day('over in March', '2026-03-02'),
    day('last year', '2025-12-01'),
    day('May', '2026-05-01'),
    day('camp until today', '2026-03-08', '2026-03-10'),
    day('also over in March', '2026-03-02'),
    day('camp into April', '2026-03-30', '2026-04-02'),
    day('over yesterday', '2026-03-07', '2026-03-09'),
  ];
  const groups = groupEventsForCalendar(events, '2026-03-10').map(
    ({ month, isPast, isFirstPast, data }) =>
      `${month}${isPast ? ' past' : ''}${isFirstPast ? '!' : ''}: ${data.map(({ id }) => id).join(', ')}`,
  );
  expect(groups).toEqual([
    '2026-03: camp until today, camp into April',
    '2026-05: May',
    '2026-03 past!: over yesterday, over in March, also over in March',
    '2025-12 past: last year',
  ]);
});
