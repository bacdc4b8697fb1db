import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import { buildAthleteMonthSummary } from './monthSummary';

const entry = (id: string, entry_date: string) => makeDiaryEntry({ id, entry_date });
const athlete = makeDiaryEntry().athlete_id;

inTimeZones(() => {
  test('the month begins with its first day', () => {
    const entries = [
      entry('before', '2026-01-31'),
      entry('first', '2026-02-01'),
      entry('last', '2026-02-28'),
      makeDiaryEntry({ id: 'other', entry_date: '2026-02-10', athlete_id: 'other' }),
    ];
    const activities = entries.map(({ id }, index) =>
      makeDiaryActivity({
        id: `${index}`,
        diary_entry_id: id,
        distance_km: '7.26' as unknown as number,
        duration_minutes: 60,
      }),
    );
    const now = new Date(2026, 1, 1);
    expect(buildAthleteMonthSummary(athlete, entries, activities, now)).toEqual({
      totalKm: 14.5,
      totalTime: '2h',
      entriesCount: 2,
    });
    expect(buildAthleteMonthSummary(athlete, entries.slice(0, 1), [], now)).toBeNull();
  });
});
