import { appStore } from '@/data/store/appStore';
import { i18n } from '@/i18n';
import { recordKinds } from '@/shared/recordKinds';
import {
  makeAthlete,
  makeDiaryActivity,
  makeDiaryEntry,
  makeEquipment,
  makePlannedSession,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeTrainingPlan,
  makeTrainingWeek,
  makeZeroingCell,
} from '@/testing/factories';
import { kindName } from '../records/recordTexts';
import { conflictRows } from './conflictRows';

const athlete = makeAthlete();

/** "label: local | server" */
function rowsOf(type: string, local: object, server?: object) {
  appStore.setState({
    athletes: [athlete, makeAthlete({ id: 'b', firstname: 'Ida', lastname: '' })],
  });
  const conflict = {
    type,
    id: 'x',
    reason: 'modified' as const,
    local: { ...local },
    ...(server && { server: { ...server } }),
  };
  return conflictRows(conflict, { t: i18n.t, state: appStore.getState() }).map(
    (row) => `${row.label}: ${row.local} | ${row.server}`,
  );
}

test('every kind of record has a name of its own', () => {
  const names = Object.values(recordKinds).map(({ type }) => kindName(i18n.t, type));
  expect(new Set(names).size).toBe(names.length);
  expect([...names]).not.toContain('Item');
  expect(kindName(i18n.t, 'sauna_visit')).toBe('Item');
});

test('only what differs is shown, as the screens write it', () => {
  expect(
    rowsOf('athlete', { ...athlete, birth_date: '2004-05-06', gender: 'female' }, athlete),
  ).toEqual([`Date of birth: May 6, 2004 | Mar 18, 2004`]);

  const session = makeShootingSession({ session_time: '9:05', stance: 'standing' });
  const [hit, miss] = [makeShot({ id: 'a' }), makeShot({ id: 'b', position_x: 99 })];
  expect(
    rowsOf(
      'shooting_session',
      { ...session, type: 'race', shots: [hit, { ...miss, deleted: true }] },
      { ...session, session_time: '09:05:00', shots: [hit, miss] },
    ),
  ).toEqual(['Type: Race | Training', 'Shots and hits: 1/1 | 1/2']);

  const board = (...hits: boolean[]) => ({
    ...session,
    dry_fire_results: [{ target_number: 1, hits }],
  });
  expect(
    rowsOf(
      'shooting_session',
      board(false, true, true, true, true),
      board(true, true, true, true, false),
    ),
  ).toEqual([expect.stringContaining('○●●●● 4/5 | ●●●●○ 4/5')]);

  const zone = { zone: 5, duration_minutes: 20, distance_km: 4.2 };
  const run = makeDiaryActivity({ zone_splits: [zone] });
  const shorter = { ...run, zone_splits: [{ ...zone, distance_km: 3.6 }] };
  expect(rowsOf('diary_activity', run, shorter)).toEqual(['Zones: Z5 20m 4.2 km | Z5 20m 3.6 km']);

  const cell = makeZeroingCell({ athlete_ids: ['b', athlete.id] });
  expect(rowsOf('zeroing_cell', cell, makeZeroingCell({ athlete_ids: [] }))).toEqual([
    'Athletes: Ida, Klára Nováková | ',
  ]);
  const rifle = makeEquipment({ custom_fields: { sling_length: '60', rear_diopter: 'A' } });
  expect(
    rowsOf('equipment', rifle, {
      ...rifle,
      custom_fields: { sling_length: '62', rear_diopter: 'A' },
    }),
  ).toEqual(['Details: Sling length: 60 | Sling length: 62']);
});

test('of a plan only the weeks and sessions that differ are shown', () => {
  const easy = makePlannedSession({ id: 'easy', title: 'Easy run', day_of_week: 2 });
  const hard = makePlannedSession({ id: 'hard', title: 'Hills', day_of_week: 4 });
  const planOf = (...plannedSessions: (typeof easy)[]) =>
    makeTrainingPlan({ weeks: [makeTrainingWeek({ week_number: 3, plannedSessions })] });
  const [row] = rowsOf(
    'training_plan',
    planOf(easy, hard),
    planOf(easy, { ...hard, title: 'Test' }),
  );
  expect(row).toMatch(/^Weeks: Week 3 · Thu · .*Hills.* \| Week 3 · Thu · .*Test/);
});

test('a record that one side has deleted shows what the other has written', () => {
  expect(rowsOf('team', { name: 'Juniors', description: 'U20', color: null })).toEqual([
    'Team Name: Juniors | ',
    'Description: U20 | ',
  ]);
  const team = makeTeam({ name: 'Juniors', description: 'U20', color: null });
  expect(rowsOf('team', { id: 't', deleted: true }, team)).toEqual([
    'Team Name:  | Juniors',
    'Description:  | U20',
  ]);
  const rest = { activity_type: 'rest', sort_order: 1 };
  expect(rowsOf('diary_activity', { id: 'a', deleted: true }, rest)).toEqual([
    'Activity Type:  | Rest',
  ]);
});

test('what was deleted with a record shows, too', () => {
  const entry = makeDiaryEntry({ title: 'Hills', duration_minutes: 45 });
  const session = makeShootingSession();
  appStore.setState({
    diaryEntries: [entry],
    diaryActivities: [
      makeDiaryActivity({ id: 'a', diary_entry_id: entry.id, notes: '4 × 8' }),
      makeDiaryActivity({ id: 'b', diary_entry_id: entry.id, notes: 'Easy' }),
      makeDiaryActivity({ id: 'c', diary_entry_id: 'other', notes: 'Elsewhere' }),
    ],
  });
  const lost = (type: string, { id, ...local }: { id: string }) =>
    conflictRows(
      { type, id, reason: 'deleted', local: { id, ...local } },
      { t: i18n.t, state: appStore.getState() },
    );
  const rows = lost('diary_entry', entry);
  expect(rows.map(({ field }) => field)).not.toContain('duration_minutes');
  const activities = rows.find(({ field }) => field === 'diary_activity');
  expect(activities).toMatchObject({ label: 'Activity', server: '' });
  expect(activities!.local).toMatch(/Notes: 4 × 8[\s\S]*\n\n[\s\S]*Notes: Easy$/);
  const shots = [makeShot({ is_dirty: false })];
  expect(lost('shooting_session', { ...session, shots } as never)).toContainEqual(
    expect.objectContaining({ field: 'shots', local: '1/1' }),
  );
});

test('unknown fields, codes and values are shown as they are, and never as their storage form', () => {
  const entry = { mood: { much: true }, entry_type: 'sauna', entry_date: 'soon' };
  expect(
    rowsOf('diary_entry', entry, { ...entry, mood: 3, entry_type: 'race', entry_date: 5 }),
  ).toEqual(['Date: soon | 5', 'Entry Type: sauna | Race', 'Mood: Much: Yes | 3/5']);
  expect(rowsOf('sauna_visit', { degrees_celsius: [80, 90] }, {})).toEqual([
    'Degrees celsius: 80, 90 | ',
  ]);
});
