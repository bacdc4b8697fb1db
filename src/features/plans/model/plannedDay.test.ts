import { makePlannedSession, makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { logDay } from './plannedDay';

// From a Wednesday on: the Monday of its first week comes five days later.
const plan = makeTrainingPlan({
  start_date: '2026-01-07',
  weeks: [makeTrainingWeek({ plannedSessions: [makePlannedSession({ id: 'a', day_of_week: 1 })] })],
});

test.each([
  { today: '2026-01-14', day: '2026-01-12' },
  { today: '2026-01-08', day: '2026-01-08' },
  { today: '2026-01-14', start_date: null, day: '2026-01-14' },
])('logged on $today, a session counts on $day', ({ today, day, start_date = plan.start_date }) => {
  expect(logDay({ ...plan, start_date }, 'a', today)).toBe(day);
});
