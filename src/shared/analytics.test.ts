/*
 * Checks the usage events with a clock that stands still until a test moves `time`. Each test gets
 * a fresh service, not yet started, so that neither start time nor user carries over.
 */
import { AnalyticsService } from './analytics';

let time: number;
let analytics: AnalyticsService;

beforeEach(() => {
  time = 1000;
  analytics = new AnalyticsService(() => time);
});

test('the session lasts from the first start', () => {
  expect(analytics.getSessionDuration()).toBe(0);
  analytics.initialize();
  time = 4000;
  analytics.initialize();
  time = 5000;
  expect(analytics.getSessionDuration()).toBe(4000);
});

// The first call comes before `initialize`, the second while tracking is off. Both must give null.
test('there are no events before the start nor while tracking is off', () => {
  expect(analytics.trackLogin()).toBeNull();
  analytics.initialize();
  analytics.setEnabled(false);
  expect(analytics.trackLogin()).toBeNull();
  analytics.setEnabled(true);
  expect(analytics.trackLogin()).not.toBeNull();
});

test('an event carries time and user, whatever its own properties say', () => {
  analytics.initialize();
  analytics.setUser({ userId: 'anna' });
  analytics.setEnabled(false);
  analytics.setUser(null);
  analytics.setEnabled(true);
  time = 2000;
  // The extra properties replace 'Home' with 'Diary', but the stamp goes on last and wins for
  // `timestamp` and `userId`.
  const event = analytics.trackScreenView('Home', {
    screen_name: 'Diary',
    timestamp: 1,
    userId: 'johannes',
  });
  expect(event).toMatchObject({
    name: 'screen_view',
    category: 'navigation',
    properties: { screen_name: 'Diary', timestamp: 2000, userId: 'anna' },
  });
});
