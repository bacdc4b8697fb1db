import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { copyEntryData, getLastSameDayEntry, getYesterdayEntry } from './earlierEntries';

const { athlete_id } = makeDiaryEntry();

test('a check-in is never offered as the entry of its day', () => {
  const entries = [
    makeDiaryEntry({ id: 'check-in', entry_date: '2026-03-29', entry_type: 'daily_check_in' }),
    makeDiaryEntry({ id: 'other', entry_date: '2026-03-29', athlete_id: 'other' }),
    makeDiaryEntry({ id: 'training', entry_date: '2026-03-29' }),
  ];
  // The night before was an hour short.
  const early = new Date(2026, 2, 30, 0, 30);
  expect(getYesterdayEntry(athlete_id, entries, early)?.id).toBe('training');
  expect(getLastSameDayEntry(athlete_id, entries, '2026-04-05')?.id).toBe('training');
  expect(getLastSameDayEntry(athlete_id, entries, '2026-04-06')).toBeNull();
});

test('a copy takes over what was done, and nothing that belongs to the day itself', () => {
  const activities = ['run', 'shoot'].map((id) =>
    makeDiaryActivity({
      id,
      revision: 7,
      sort_order: 5,
      shooting_session_ids: ['session'],
      health_source_id: 'workout',
    }),
  );
  const source = makeDiaryEntry({
    activities,
    mood: 4,
    went_well: 'Prone',
    shooting_session_ids: ['session'],
    event_ids: ['event'],
  });
  const copy = copyEntryData(source, '2026-03-30');
  expect(copy).toMatchObject({
    entry_date: '2026-03-30',
    title: source.title,
    mood: 4,
    went_well: null,
    shooting_session_ids: [],
  });
  expect(copy).not.toHaveProperty('id');
  expect(copy).not.toHaveProperty('event_ids');
  expect(copy.activities).toMatchObject(
    [0, 1].map((sort_order) => ({
      sort_order,
      distance_km: 18.4,
      diary_entry_id: '',
      shooting_session_ids: null,
      health_source_id: null,
    })),
  );
  expect(copy.activities[0]).not.toHaveProperty('revision');
  expect(new Set([...copy.activities, ...activities].map(({ id }) => id)).size).toBe(4);
  const checkIn = makeDiaryEntry({ entry_type: 'daily_check_in' });
  expect(copyEntryData(checkIn, '2026-03-30').entry_type).toBe('training');
});
