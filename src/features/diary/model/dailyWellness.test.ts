import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import {
  findDailyWellnessEntry,
  rankDailyWellnessCandidates,
  resolveDailyWellnessByDate,
  resolveDailyWellnessSource,
  resolveDailyWellnessValues,
  resolveDailyWellnessValuesByDate,
} from './dailyWellness';
import type { DiaryEntry } from './diaryEntry';

const entry = (id: string, rest: Partial<DiaryEntry>) =>
  makeDiaryEntry({ id, entry_time: null, ...rest });
const checkIn = { entry_type: 'daily_check_in' } as const;
const restDay = { entry_type: 'rest_day' } as const;

test.each<{ rule: string; first: Partial<DiaryEntry>; second: Partial<DiaryEntry> }>([
  { rule: 'a check-in', first: checkIn, second: { ...restDay, entry_time: '23:00' } },
  { rule: 'a day of rest without activities', first: restDay, second: { entry_time: '23:00' } },
  {
    rule: 'the later one, even without its seconds',
    first: { entry_time: '07:05:30', created_at: '2026-01-10T09:00:00.000Z' },
    second: { entry_time: '07:05', created_at: '2026-01-10T08:00:00.000Z' },
  },
  { rule: 'one with a time', first: { entry_time: '00:10' }, second: {} },
  {
    rule: 'the one made later',
    first: { created_at: '2026-01-10T09:00:00+01:00' },
    second: { created_at: '2026-01-10T07:59:00.000Z' },
  },
  { rule: 'the smaller id', first: {}, second: {} },
])('$rule counts first', ({ first, second }) => {
  const entries = [entry('b', { mood: 1, ...second }), entry('a', { mood: 5, ...first })];
  expect(rankDailyWellnessCandidates(entries).map(({ id }) => id)).toEqual(['a', 'b']);
});

test('each value comes from the first entry that has it', () => {
  const entries = [
    entry('training', { sleep_hours: 0, mood: 2 }),
    entry('check-in', { ...checkIn, mood: 4 }),
  ];
  expect(resolveDailyWellnessValues(entries)).toMatchObject({
    mood: 4,
    sleep_hours: 0,
    stress_level: null,
  });
  expect(resolveDailyWellnessSource(entries, 'sleep_hours')?.id).toBe('training');
});

test('a check-in is written into the one of the day, else into its older form', () => {
  const rested = entry('rest', { ...restDay, mood: 3 });
  const trained = entry('trained', { ...restDay, mood: 3, activities: [makeDiaryActivity()] });
  expect(findDailyWellnessEntry([rested, entry('empty', checkIn)])?.id).toBe('empty');
  expect(findDailyWellnessEntry([trained, entry('unrated', restDay), rested])?.id).toBe('rest');
  expect(findDailyWellnessEntry([trained])).toBeUndefined();
});

test('a day that tells nothing is left out', () => {
  const entries = [
    entry('a', { entry_date: '2026-01-10' }),
    entry('b', { entry_date: '2026-01-11', mood: 4 }),
  ];
  expect([...resolveDailyWellnessByDate(entries).keys()]).toEqual(['2026-01-11']);
  expect([...resolveDailyWellnessValuesByDate(entries).keys()]).toEqual(['2026-01-11']);
});
