/** @jest-environment node */
import { todayOf } from './todayOf';

test.each([
  { told: '2026-03-01', today: '2026-03-01' },
  { told: '2026-02-27', today: '2026-02-27' },
  { told: '2026-03-02', today: '2026-02-28' },
  { told: '2025-02-28', today: '2026-02-28' },
  { told: 'now', today: '2026-02-28' },
  { told: undefined, today: '2026-02-28' },
])('a reader who says $told on 28 February reads until $today', ({ told, today }) => {
  const now = new Date('2026-02-28T23:30:00Z');
  expect(todayOf({ headers: { 'x-today': told } }, now)).toBe(today);
});
