import { activeSessionTypes, DEFAULT_SESSION_TYPES, toggleSessionType } from './sessionTypes';

test('at least one type stays selected', () => {
  expect(toggleSessionType(DEFAULT_SESSION_TYPES, 'race')).toBe(DEFAULT_SESSION_TYPES);
  const two = toggleSessionType(DEFAULT_SESSION_TYPES, 'training');
  expect(activeSessionTypes(two)).toEqual(['race', 'training']);
  expect(activeSessionTypes(toggleSessionType(two, 'race'))).toEqual(['training']);
});
