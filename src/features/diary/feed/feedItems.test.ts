import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import {
  entriesOfType,
  type FeedMonth,
  feedItems,
  isMonth,
  monthSums,
  newestFirst,
} from './feedItems';

const entry = (id: string, entry_date: string, fields = {}) =>
  makeDiaryEntry({ id, entry_date, ...fields });
const activity = (diary_entry_id: string, distance_km: unknown, duration_minutes: unknown) =>
  makeDiaryActivity({
    id: `${diary_entry_id}${distance_km}`,
    diary_entry_id,
    distance_km: distance_km as number,
    duration_minutes: duration_minutes as number,
  });

const diary = [
  entry('note', '2026-01-31', { entry_type: 'note', distance_km: 99 }),
  entry('run', '2026-02-01'),
  entry('race', '2026-02-14', { entry_type: 'race' }),
  entry('evening', '2026-02-01', { entry_type: 'rest_day', entry_time: '19:30:00' }),
];
const activities = [
  activity('run', '12.5', 60),
  activity('run', null, 15),
  activity('race', 10, 'soon'),
  activity('elsewhere', 50, 500),
];
const february = { month: '2026-02', totalKm: 22.5, totalMinutes: 75, sessionCount: 2 };
const january = { month: '2026-01', totalKm: 0, totalMinutes: 0, sessionCount: 0 };

const sumsOf = ({ month, entries }: FeedMonth) => ({ month, ...monthSums(entries, activities) });

test.each([
  { type: null, items: [february, 'race', 'evening', 'run', january, 'note'] },
  {
    type: 'race' as const,
    items: [{ ...february, totalKm: 10, totalMinutes: 0, sessionCount: 1 }, 'race'],
  },
  { type: 'post_competition' as const, items: [] },
])('the feed of the type $type, with the sums of its months', ({ type, items }) => {
  const shown = feedItems(entriesOfType(newestFirst(diary), type));
  expect(shown.map((item) => (isMonth(item) ? sumsOf(item) : item.id))).toEqual(items);
});
