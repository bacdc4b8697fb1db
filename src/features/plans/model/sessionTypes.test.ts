import { getActivityTypeForSession } from './activityTypeForSession';
import { rpeToIntensityLevel } from './intensityLevel';
import { ALL_SESSION_TYPES, type PlannedSessionType } from './plannedSessionType';
import { getSessionCategory, SESSION_TYPE_CATEGORIES } from './sessionTypes';

test('every planned session is an activity in the diary', () => {
  const types = Object.groupBy(ALL_SESSION_TYPES, getActivityTypeForSession);
  expect(types).toEqual({
    running: ['endurance_lsd', 'endurance_tempo', 'endurance_interval', 'endurance_hill'],
    shooting: [
      ...ALL_SESSION_TYPES.filter((type) => type.startsWith('shooting_')),
      'technical_shooting',
    ],
    strength: ALL_SESSION_TYPES.filter((type) => type.startsWith('strength_')),
    skiing: ['technical_ski', 'integrated_ski_shoot'],
    rest: ['recovery_rest'],
    other: [
      'technical_transition',
      'recovery_active',
      'recovery_mobility',
      'race',
      'test',
      'other',
    ],
  });
});

test.each([
  ['roller_ski_easy', 'roller_skiing'],
  ['ski_shoot_combo', 'skiing'],
  ['Bike_ride', 'cycling'],
  ['yoga', 'other'],
])('of a newer server, %s is %s', (type, activityType) => {
  expect(getActivityTypeForSession(type as PlannedSessionType)).toBe(activityType);
});

test('each type has its category, also one of a newer server', () => {
  const offered = SESSION_TYPE_CATEGORIES.flatMap(({ types }) => types);
  expect([...offered].sort()).toEqual([...ALL_SESSION_TYPES].sort());
  const technical = SESSION_TYPE_CATEGORIES.find(({ key }) => key === 'technical');
  expect(technical!.types).toContain('integrated_ski_shoot');
  expect(getSessionCategory('nordic_walk' as PlannedSessionType)).toBe('special');
});

test.each([
  [null, null],
  [0, 'easy'],
  [2, 'easy'],
  [2.5, 'moderate'],
  [6, 'hard'],
  [8, 'veryHard'],
  [10, 'max'],
])('an effort of %s is %s', (rpe, level) => {
  expect(rpeToIntensityLevel(rpe)).toBe(level);
});
