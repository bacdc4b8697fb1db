import { watchPosition } from '@/platform/positionWatch';
import type { GpsFix } from '@/platform/positionWatch.types';

const allowed = (accuracy: 'fine' | 'coarse' | 'none', canAskAgain = true) => ({
  canAskAgain,
  android: { accuracy },
});
const mockPhone = { present: allowed('fine'), answer: allowed('fine'), asked: 0, isWatched: false };

jest.mock('expo-location', () => ({
  Accuracy: { BestForNavigation: 6 },
  getForegroundPermissionsAsync: async () => mockPhone.present,
  requestForegroundPermissionsAsync: async () => {
    mockPhone.asked += 1;
    return mockPhone.answer;
  },
  watchPositionAsync: async (_: unknown, report: (location: object) => void) => {
    mockPhone.isWatched = true;
    const coords = { latitude: 50.7, longitude: 10.7, accuracy: 4, speed: 5, heading: 90 };
    report({ coords, timestamp: 1000 });
    return { remove: () => (mockPhone.isWatched = false) };
  },
}));

const fixes: GpsFix[] = [];
const watch = () => watchPosition({ onFix: (fix) => fixes.push(fix), onFailure: () => {} });

test.each([
  { present: allowed('fine'), answer: allowed('none'), asked: 0, isAllowed: true },
  { present: allowed('coarse'), answer: allowed('fine'), asked: 1, isAllowed: true },
  { present: allowed('none'), answer: allowed('coarse'), asked: 1, isAllowed: false },
  { present: allowed('none', false), answer: allowed('fine'), asked: 0, isAllowed: false },
])('only the exact position counts: $present.android, then $answer.android', async (given) => {
  Object.assign(mockPhone, given, { asked: 0 });
  const stop = await watch();
  expect(mockPhone.asked).toBe(given.asked);
  expect(mockPhone.isWatched).toBe(given.isAllowed);
  if (typeof stop === 'function') stop();
  else expect(stop).toBe('refused');
  expect(mockPhone.isWatched).toBe(false);
});

test('a fix comes as the app knows it', () => {
  expect(fixes[0]).toEqual({
    latitude: 50.7,
    longitude: 10.7,
    accuracy: 4,
    speed: 5,
    timestamp: 1000,
  });
});
