import { appStore } from '@/data/store/appStore';
import { buildAthleteMonthSummary } from '@/features/athletes/model/monthSummary';
import { saveEntry } from '@/features/diary/saveEntry';
import { makeDiaryActivity, makeDiaryEntry, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { weekSummary } from './weekSummary';

const week = { startDate: '2026-01-05', endDate: '2026-01-11' };
const run = makeDiaryActivity({ duration_minutes: 50, distance_km: 12.34 });
const strength = makeDiaryActivity({ duration_minutes: 45, distance_km: null });
const trained = makeDiaryEntry({ activities: [run, strength], duration_minutes: 999 });
const plain = makeDiaryEntry({ id: 'plain', duration_minutes: 30, distance_km: 5 });

test.each([
  {
    rule: "activities count, not the entry's own totals",
    stored: [trained],
    summary: { entryCount: 1, totalDuration: 95, totalDistance: 12.3 },
  },
  {
    rule: 'an entry without activities counts itself',
    stored: [trained, plain],
    summary: { entryCount: 2, totalDuration: 125, totalDistance: 17.3 },
  },
  {
    rule: 'both ends of the week belong to it',
    stored: ['2026-01-04', '2026-01-05', '2026-01-11', '2026-01-12'].map((entry_date) =>
      makeDiaryEntry({ entry_date }),
    ),
    summary: { entryCount: 2, totalDuration: 0, totalDistance: 0 },
  },
  {
    rule: 'check-ins, notes, rest and what a template plans are no training',
    stored: [
      ...(['daily_check_in', 'note', 'rest_day'] as const).map((entry_type) =>
        makeDiaryEntry({ entry_type }),
      ),
      makeDiaryEntry({ template_entry_id: 'day' }),
    ],
    summary: null,
  },
])('$rule', ({ stored, summary }) => {
  expect(weekSummary(stored, week)).toEqual(summary);
});

test('a saved entry counts at once, and its removed activities no more', async () => {
  await startAnew();
  appStore.setState({ user: makeUser(), isOnline: false });
  const { athlete_id, entry_date, entry_type, visibility, id } = makeDiaryEntry();
  const values = { athlete_id, entry_date, entry_type, visibility, distance_km: 12.34 };
  const seen = () => {
    const { diaryEntries, diaryActivities } = appStore.getState();
    const month = buildAthleteMonthSummary(
      athlete_id,
      diaryEntries,
      diaryActivities,
      new Date(2026, 0, 11),
    );
    return [weekSummary(diaryEntries, week)?.totalDistance, month?.totalKm];
  };
  await saveEntry({ id, userId: 'klara', changes: values, activities: [run] });
  expect(seen()).toEqual([12.3, 12.3]);
  const shown = appStore.getState().diaryEntries[0]!;
  const activitiesBefore = shown.activities;
  await saveEntry({ id, userId: 'klara', shown, changes: {}, activities: [], activitiesBefore });
  expect(seen()).toEqual([0, 0]);
});
