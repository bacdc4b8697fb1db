import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import type { DiaryActivity } from './diaryActivity';
import type { DiaryEntry, EntryType } from './diaryEntry';
import { copyEntryData } from './earlierEntries';
import {
  entryFieldsOf,
  entryValuesOf,
  linkedSessionIds,
  missingInEntry,
  newActivity,
  unlinkSession,
  withCopy,
} from './entryFields';

const defaults = { entry_date: '2026-01-05', visibility: 'team' } as const;
const open = (entry?: Partial<DiaryEntry>, activities: DiaryActivity[] = []) =>
  entryFieldsOf(entry && makeDiaryEntry(entry), activities, defaults);
const shooting = (shooting_session_ids: string[], is_dry_firing = false) =>
  makeDiaryActivity({ activity_type: 'shooting', is_dry_firing, shooting_session_ids });

test("the server's seconds are no edit, and empty texts are none", () => {
  const fields = open({ entry_time: '07:30:00', title: null, event_id: 'race', goals: '' });
  expect(fields).toMatchObject({ entry_time: '07:30', title: '', event_ids: ['race'] });
  expect(entryValuesOf(fields, 'ida')).toMatchObject({
    athlete_id: 'ida',
    entry_time: '07:30',
    title: null,
    goals: null,
    event_ids: ['race'],
    event_id: 'race',
  });
});

test('a session leaves the entry with the activity that it hangs on, or by itself', () => {
  const fields = open({ shooting_session_ids: ['own', 'shot'] }, [
    shooting(['shot']),
    shooting(['dry'], true),
  ]);
  expect(linkedSessionIds(fields)).toEqual(['own', 'shot']);
  expect(linkedSessionIds({ ...fields, activities: [] })).toEqual(['own']);
  expect(linkedSessionIds(unlinkSession(fields, 'shot'))).toEqual(['own']);
  expect(linkedSessionIds(unlinkSession(fields, 'own'))).toEqual(['shot']);
});

const content = 'diary.validation.requireTitleOrContent';
const activity = 'diary.validation.requireTitleOrActivity';
test.each<{ type: EntryType; title?: string; text?: string; count?: number; missing: unknown }>([
  { type: 'training', title: '  ', text: 'easy', missing: activity },
  { type: 'training', title: '  ', count: 1, missing: null },
  { type: 'race', title: 'Sprint', missing: null },
  { type: 'rest_day', count: 1, missing: content },
  { type: 'note', text: 'ill', missing: null },
  { type: 'daily_check_in', missing: null },
])('$type "$title" "$text" with $count activities lacks $missing', (given) => {
  const { type: entry_type, title = '', text = '', count = 0, missing } = given;
  const activities = Array.from({ length: count }, (_, place) => newActivity(place));
  expect(missingInEntry({ ...open(), entry_type, title, content: text, activities })).toBe(missing);
});

test('a copy keeps what it lacks, but for the feelings', () => {
  const fields = { ...open(), title: 'Mine', content: 'Mine', mood: 5, temperature: -3 };
  const source = makeDiaryEntry({ title: 'Theirs', content: null, temperature: 0, weather: 'fog' });
  const copied = withCopy(fields, copyEntryData(source, fields.entry_date), true);
  expect(copied).toMatchObject({ title: 'Theirs', content: 'Mine', mood: null, weather: 'fog' });
  expect(copied.temperature).toBe(-3);
  expect(copied).not.toHaveProperty('activities');
});

test.each([
  { own: 'private', source: 'coach', isBegun: true, read: 'private' },
  { own: 'coach', source: 'private', isBegun: true, read: 'private' },
  { own: 'private', source: 'team', isBegun: false, read: 'team' },
] as const)('a copy shows nobody else what is written: $own, $source', (each) => {
  const copy = copyEntryData(makeDiaryEntry({ visibility: each.source }), '2026-01-05');
  const copied = withCopy({ ...open(), visibility: each.own }, copy, each.isBegun);
  expect(copied.visibility).toBe(each.read);
});
