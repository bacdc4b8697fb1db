import { getActivityTypeForSession } from './activityTypeForSession';
import { ALL_SESSION_TYPES, type PlannedSessionType } from './plannedSessionType';
import { getSessionCategoryColor } from './sessionTypes';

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

test('shooting on skis is technique', () => {
  expect(getSessionCategoryColor('integrated_ski_shoot')).toBe(
    getSessionCategoryColor('technical_ski'),
  );
});
