import { makePlannedSession } from '@/testing/factories';
import { inOrderOfDays } from './inOrderOfDays';

test.each([
  { start: null, order: ['monday', 'monday evening', 'saturday', 'sunday'] },
  { start: '2026-12-21', order: ['monday', 'monday evening', 'saturday', 'sunday'] },
  { start: '2026-12-20', order: ['sunday', 'monday', 'monday evening', 'saturday'] },
  { start: '2026-12-19', order: ['saturday', 'sunday', 'monday', 'monday evening'] },
])('a week of a plan that starts on $start has its days in the order $order', (week) => {
  const sessions = [
    makePlannedSession({ id: 'sunday', day_of_week: 7, sort_order: 0 }),
    makePlannedSession({ id: 'monday evening', day_of_week: 1, sort_order: 3 }),
    makePlannedSession({ id: 'monday', day_of_week: 1, sort_order: 2 }),
    makePlannedSession({ id: 'saturday', day_of_week: 6, sort_order: 1 }),
  ];
  expect(inOrderOfDays(sessions, week.start).map(({ id }) => id)).toEqual(week.order);
});
