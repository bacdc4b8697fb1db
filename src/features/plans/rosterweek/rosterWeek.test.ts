import { getDaysOfWeek } from '@/shared/weeks';
import {
  makeAthlete,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { hasWithheldPlans, rosterWeek } from './rosterWeek';

const planFor = (athlete_id: string, start_date: string, status: 'active' | 'paused' = 'active') =>
  makeTrainingPlan({
    id: `of ${athlete_id}`,
    athlete_id,
    status,
    start_date,
    end_date: null,
    weeks: [
      makeTrainingWeek({
        week_number: 1,
        plannedSessions: [1, 1, 2, 4, 5].map((day_of_week, index) =>
          makePlannedSession({
            id: `${athlete_id} ${index}`,
            day_of_week,
            session_type: day_of_week === 5 ? 'recovery_rest' : 'endurance_lsd',
          }),
        ),
      }),
    ],
  });

test('the worst session of a day shows, of everybody who follows a plan', () => {
  const athletes = ['Ida', 'Next week', 'Paused', 'Guest', 'Withheld'].map((id) =>
    makeAthlete({ id, is_guest: id === 'Guest', is_withheld: id === 'Withheld' }),
  );
  const trainingPlans = [
    planFor('Ida', '2026-03-23'),
    planFor('Next week', '2026-03-30'),
    planFor('Paused', '2026-03-23', 'paused'),
    planFor('Guest', '2026-03-23'),
    planFor('Withheld', '2026-03-23'),
  ];
  const done = { status: 'completed', actual_duration_minutes: 90 } as const;
  const planCompletions = [
    makePlanCompletion({ id: 'a', planned_session_id: 'Ida 0', ...done }),
    makePlanCompletion({ id: 'b', planned_session_id: 'Ida 2', ...done }),
  ];
  // The clocks go forward on its last day.
  const days = getDaysOfWeek('2026-03-29', 'monday');
  expect([days[0], days[6]]).toEqual(['2026-03-23', '2026-03-29']);
  const rows = rosterWeek(
    { athletes, trainingPlans, planCompletions, athleteAvailabilities: [] },
    days,
    '2026-03-26',
  );
  expect(rows.map(({ athlete, days: statuses }) => [athlete.id, ...statuses])).toEqual([
    ['Ida', 'missed', 'completed', null, 'pending', null, null, null],
    ['Next week', null, null, null, null, null, null, null],
  ]);
  const isTold = (shown: typeof athletes) =>
    hasWithheldPlans({ athletes: shown, trainingPlans }, '2026-03-26');
  expect([isTold(athletes), isTold(athletes.slice(0, -1))]).toEqual([true, false]);
});
