import { makeTrainingPlan } from '@/testing/factories';
import {
  entered,
  forAnotherAthlete,
  type QuickCardEntry,
  resultOfCard,
  startCardEntry,
  togglePlanned,
  withType,
} from './quickCardEntry';

const planned = makeTrainingPlan().weeks![0]!.plannedSessions![0]!;
const shooting = entered(withType(startCardEntry(), 'shooting'), {
  durationMinutes: 30,
  shotsCount: 20,
  shootingSessionIds: ['session'],
});

test('a planned session fills in what it tells, and is completed by the entry', () => {
  const session = { ...planned, session_type: 'endurance_lsd', duration_minutes: 75 } as const;
  const entry = togglePlanned(startCardEntry(), { ...session, intensity: 3 });
  expect(resultOfCard(entry)).toMatchObject({
    activities: [{ activityType: 'running', durationMinutes: 75, intensity: 3 }],
    planCheckIns: [{ plannedSessionId: planned.id, status: 'completed', rpe: 3 }],
  });
  const unlinked = resultOfCard(togglePlanned(entry, session));
  expect(unlinked).toMatchObject({ activities: [{ durationMinutes: 75 }], planCheckIns: [] });
});

test("another athlete completes nobody else's plan, and carries none of their shootings", () => {
  const linked = { ...shooting, planned };
  expect(resultOfCard(forAnotherAthlete(linked))).toMatchObject({
    activities: [{ shotsCount: 20, shootingSessionIds: null }],
    planCheckIns: [],
  });
});

test.each<[string, QuickCardEntry, object | null]>([
  ['no type', entered(startCardEntry(), { durationMinutes: 30 }), null],
  ['no amount', withType(startCardEntry(), 'running'), null],
  ['a distance', entered(withType(startCardEntry(), 'running'), { distanceKm: 5.5 }), {}],
  [
    'a distance of strength',
    entered(withType(startCardEntry(), 'strength'), { distanceKm: 5 }),
    null,
  ],
  ['shooting', shooting, { isDryFiring: false, shotsCount: 20, shootingSessionIds: ['session'] }],
  [
    'a change from shooting',
    withType(shooting, 'running'),
    { isDryFiring: null, shotsCount: null },
  ],
])('%s', (_, entry, activity) => {
  const result = resultOfCard(entry);
  if (activity) expect(result!.activities).toMatchObject([activity]);
  else expect(result).toBeNull();
});
