import type { ActivityType } from '@/features/diary/model/diaryActivity';
import type { EntryType } from '@/features/diary/model/diaryEntry';
import { makeDiaryActivity, makeDiaryEntry, makePlannedSession } from '@/testing/factories';
import { pickNearestDiaryEntryId } from './nearestDiaryEntry';
import type { PlannedSessionType } from './plannedSessionType';

const entry = (id: string, entry_time: string | null, entry_type: EntryType = 'training') =>
  makeDiaryEntry({ id, entry_time, entry_type, activity_type: 'running' });
const plannedAt = (planned_time: string) => makePlannedSession({ planned_time });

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
  expect(pickNearestDiaryEntryId(entries, plannedAt(planned))).toBe(`${nearest}`);
});

test('what tells of no training is never picked', () => {
  const others = (['rest_day', 'daily_check_in', 'note', 'pre_competition'] as const).map((type) =>
    entry(type, '07:00', type),
  );
  expect(pickNearestDiaryEntryId(others, plannedAt('07:00'))).toBeNull();
  expect(
    pickNearestDiaryEntryId([...others, entry('race', '20:00', 'race')], plannedAt('07:00')),
  ).toBe('race');
});

test.each<[title: string | null, planned: PlannedSessionType, done: ActivityType, fits: boolean]>([
  [null, 'endurance_lsd', 'skiing', true],
  [null, 'endurance_lsd', 'strength', false],
  ['Easy ski', 'endurance_lsd', 'running', false],
  ['Easy ski', 'endurance_lsd', 'roller_skiing', true],
  ['Langlauf, 3 Runden', 'endurance_tempo', 'skiing', true],
  ['Bieg górski', 'endurance_hill', 'running', true],
  ['Dlouhý běh', 'endurance_lsd', 'cycling', false],
  ['Running skills', 'test', 'running', true],
  [null, 'shooting_dry', 'running', false],
  [null, 'strength_core', 'strength', true],
])('a session "%s" of type %s and an entry of %s: %s', (title, session_type, done, fits) => {
  const session = makePlannedSession({ title, session_type });
  const activities = [makeDiaryActivity({ activity_type: done })];
  const id = pickNearestDiaryEntryId([makeDiaryEntry({ id: 'done', activities })], session);
  expect(id).toBe(fits ? 'done' : null);
});
