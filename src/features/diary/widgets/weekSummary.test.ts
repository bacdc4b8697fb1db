import { makeDailySleep, makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { activityMix, weekOfDiary } from './weekSummary';

// A Wednesday.
const now = new Date(2026, 5, 3, 12);
const entryOn = (entry_date: string, fields = {}) =>
  makeDiaryEntry({ id: entry_date, entry_date, entry_type: 'training', ...fields });
const done = (diary_entry_id: string, fields: object) =>
  makeDiaryActivity({ id: `of ${diary_entry_id}`, diary_entry_id, intensity: null, ...fields });

test('a week adds up its activities, each once, and averages what was rated', () => {
  const run = done('2026-06-01', { duration_minutes: 60, distance_km: 10 });
  const ride = done('2026-06-07', {
    activity_type: 'cycling',
    // Older diaries hold some numbers as texts.
    duration_minutes: '30',
    distance_km: '30.0',
    intensity: 8,
  });
  const entries = [
    // The copy in the entry is out of date.
    entryOn('2026-06-01', { mood: 4, activities: [{ ...run, duration_minutes: 5 }] }),
    entryOn('2026-06-07', { mood: 3, sleep_hours: 0, activities: [ride] }),
    entryOn('2026-06-02', { mood: null, entry_type: 'race' }),
    entryOn('2026-05-31', { mood: 1 }),
  ];
  const nights = ['2026-05-31', '2026-06-02'].map((date) =>
    makeDailySleep({ date, sleep_hours: 8 }),
  );
  const records = { entries, activities: [run], nights };
  const { summary, weekNumber } = weekOfDiary(records, 0, undefined, now);
  expect(weekNumber).toBe(23);
  expect(summary).toMatchObject({
    totalDuration: 90,
    totalDistance: 40,
    sessionCount: 3,
    avgIntensity: 8,
    totalLoad: 60 * 5 + 30 * 8,
    avgMood: 3.5,
    avgSleep: 8,
    dailyDurations: [60, 0, 0, 0, 0, 0, 30],
  });
  const mix = activityMix(summary).map((each) => [each.type, each.distanceShare]);
  expect(mix).toEqual([
    ['skiing', 25],
    ['cycling', 75],
  ]);
});

test.each([
  { offset: 0, weekStart: 'saturday', startDate: '2026-05-30', isEmpty: false },
  { offset: -1, weekStart: 'monday', startDate: '2026-05-25', isEmpty: true },
])('week $offset from $weekStart on begins on $startDate', ({ isEmpty, startDate, ...week }) => {
  const found = weekOfDiary({ entries: [], activities: [] }, week.offset, week.weekStart, now);
  expect(found.startDate).toBe(startDate);
  expect(found.summary === null).toBe(isEmpty);
});
