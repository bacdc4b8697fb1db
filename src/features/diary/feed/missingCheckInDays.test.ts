import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { missingCheckInDays } from './missingCheckInDays';

const today = new Date('2026-01-10T20:00:00');
const unrated = { mood: null, energy_level: null, sleep_quality: null, muscle_soreness: null };
const entry = (fields: Parameters<typeof makeDiaryEntry>[0]) =>
  makeDiaryEntry({ ...unrated, stress_level: null, sleep_hours: null, activities: [], ...fields });

test.each([
  { what: 'nothing', isMissing: true },
  { what: 'a training with a mood', fields: { entry_type: 'training', mood: 4 }, isMissing: true },
  { what: 'an empty check-in', fields: { entry_type: 'daily_check_in' }, isMissing: false },
  {
    what: 'a rated day of rest',
    fields: { entry_type: 'rest_day', sleep_hours: 0 },
    isMissing: false,
  },
  { what: 'a day of rest that says nothing', fields: { entry_type: 'rest_day' }, isMissing: true },
  {
    what: 'a day of rest with an activity',
    fields: { entry_type: 'rest_day', mood: 4, activities: [makeDiaryActivity()] },
    isMissing: true,
  },
] as const)('a day with $what lacks a check-in: $isMissing', ({ fields, isMissing }) => {
  const ofDay = fields
    ? [entry({ ...fields, activities: [...(fields.activities ?? [])], entry_date: '2026-01-09' })]
    : [];
  const others = [entry({ id: 'old', entry_type: 'daily_check_in', entry_date: '2026-01-07' })];
  const missing = missingCheckInDays([...others, ...ofDay], 3, today);
  expect(missing).toEqual(['2026-01-08', ...(isMissing ? ['2026-01-09'] : []), '2026-01-10']);
});
