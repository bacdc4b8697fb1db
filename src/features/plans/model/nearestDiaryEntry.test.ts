import type { EntryType } from '@/features/diary/model/diaryEntry';
import { makeDiaryEntry } from '@/testing/factories';
import { pickNearestDiaryEntryId } from './nearestDiaryEntry';

const entry = (id: string, entry_time: string | null, entry_type: EntryType = 'training') =>
  makeDiaryEntry({ id, entry_time, entry_type });

test.each([
  { why: 'equally near, the earlier', planned: '07:00', times: ['07:30', '06:30'], nearest: 1 },
  { why: 'the nearer', planned: '07:00:00', times: ['06:00', '07:10:00'], nearest: 1 },
  {
    why: 'without a plan, the earliest',
    planned: '24:00',
    times: [null, '09:00', '8:00'],
    nearest: 2,
  },
  {
    why: 'of two without a time, the first by id',
    planned: '07:00',
    times: [null, null],
    nearest: 0,
  },
])('$why is picked', ({ planned, times, nearest }) => {
  const entries = times.map((time, index) => entry(`${index}`, time));
  expect(pickNearestDiaryEntryId(entries, planned)).toBe(`${nearest}`);
});

test('what tells of no training is never picked', () => {
  const others = (['rest_day', 'daily_check_in', 'note', 'pre_competition'] as const).map((type) =>
    entry(type, '07:00', type),
  );
  expect(pickNearestDiaryEntryId(others, '07:00')).toBeNull();
  expect(pickNearestDiaryEntryId([...others, entry('race', '20:00', 'race')], '07:00')).toBe(
    'race',
  );
});
