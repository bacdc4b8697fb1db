import type { SyncConflict, SyncReason } from '@/shared/syncConflict';
import {
  makeDailySleep,
  makeDiaryEntry,
  makeEquipment,
  makeEventAthlete,
  makePlanCompletion,
  makePlannedSession,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { canAutoResolve, categorizeConflicts } from './conflictRules';

/** The server's version is a day older. */
function conflict(type: string, local: object, server: object): SyncConflict {
  const theirs = { ...server, updated_at: '2026-01-09T15:30:00.000Z' };
  return { type, id: 'x', reason: 'modified_on_server', local: { ...local }, server: theirs };
}

function outcomeOf(open: SyncConflict): string {
  const result = canAutoResolve(open);
  return result.canResolve ? `${result.strategy}, ${result.reason}` : 'ask';
}

test.each<[SyncReason, copies: object, outcome: string]>([
  ['event_readonly', {}, 'keep_server, unauthorized'],
  ['unauthorized_athlete', { local: {}, server: {} }, 'keep_server, unauthorized'],
  ['zeroing_group_not_found', {}, 'keep_server, parent_deleted'],
  // Whoever wrote it decides whether it goes on in a new record.
  ['deleted', { local: {} }, 'ask'],
  ['team_not_found', {}, 'ask'],
  ['team_not_found', { local: {} }, 'keep_local, server_missing'],
  ['modified', { server: {} }, 'keep_server, local_missing'],
])('the reason %s with %j: %s', (reason, copies, outcome) => {
  expect(outcomeOf({ type: 'team', id: 'x', reason, ...copies })).toBe(outcome);
});

const planWith = (title: string, stamps: object = {}) =>
  makeTrainingPlan({
    weeks: [
      makeTrainingWeek({
        ...stamps,
        plannedSessions: [makePlannedSession({ ...stamps, title })],
      }),
    ],
  });

test.each<[difference: string, type: string, local: object, server: object]>([
  ['letter case and blanks', 'team', makeTeam({ name: 'juniors ' }), makeTeam()],
  ['null and an empty text', 'team', makeTeam({ description: '' }), makeTeam()],
  [
    'a day and an instant on it',
    'diary_entry',
    makeDiaryEntry(),
    makeDiaryEntry({ entry_date: '2026-01-10T00:00:00Z' }),
  ],
  [
    'an event that both mean',
    'diary_entry',
    makeDiaryEntry({ event_ids: ['a', 'b'], event_id: 'b' }),
    makeDiaryEntry({ event_ids: ['b'], event_id: 'b' }),
  ],
  [
    'the form of a time and a number',
    'event_athlete',
    { ...makeEventAthlete({ start_time: ' 9:05' }), rank: '5.0' },
    makeEventAthlete({ start_time: '09:05:00', rank: 5 }),
  ],
  ['who saved it', 'daily_sleep', makeDailySleep({ user_id: 'me' }), makeDailySleep()],
  ['stamps of its parts', 'training_plan', planWith('Run', { synced_at: null }), planWith('Run')],
])('versions that differ in %s are the same', (_, type, local, server) => {
  expect(outcomeOf(conflict(type, local, server))).toBe('keep_server, data_identical');
});

test.each<[difference: string, type: string, local: object, server: object]>([
  ['a name', 'team', makeTeam({ name: 'U20' }), makeTeam()],
  ['a deletion', 'event_athlete', { id: 'x', deleted: true }, { id: 'x', bib_number: null }],
  [
    'notes after the same date',
    'diary_entry',
    makeDiaryEntry({ content: '2026-01-10 tired' }),
    makeDiaryEntry({ content: '2026-01-10 fresh' }),
  ],
  [
    'a field of their own',
    'equipment',
    makeEquipment({ custom_fields: { flex: 'hard' } }),
    makeEquipment({ custom_fields: { flex: 'soft' } }),
  ],
  ['hours of sleep', 'daily_sleep', makeDailySleep({ sleep_hours: 7 }), makeDailySleep()],
  ['a planned session', 'training_plan', planWith('Long run'), planWith('Intervals')],
])('the user is asked about versions that differ in %s', (_, type, local, server) => {
  expect(outcomeOf(conflict(type, local, server))).toBe('ask');
});

test.each([
  [{ diary_entry_id: 'entry' }, 'keep_local, local_authoritative'],
  [
    { diary_entry_id: 'entry', actual_duration_minutes: 40, rpe: 6 },
    'keep_local, local_authoritative',
  ],
  [{ actual_duration_minutes: 40 }, 'ask'],
  [{ diary_entry_id: 'entry', notes: 'Icy' }, 'ask'],
])('of two logs of a planned session, one with %j: %s', (fields, outcome) => {
  const open = conflict('plan_completion', makePlanCompletion(fields), makePlanCompletion());
  expect(outcomeOf(open)).toBe(outcome);
});

const [first, second] = [makeShot({ id: 'a' }), makeShot({ id: 'b', shot_number: 2 })];

test.each([
  { name: 'in another order', local: [first, second], server: [second, first], isSame: true },
  { name: 'missing on one side', local: [first, second], server: undefined, isSame: true },
  { name: 'added here', local: [first, second], server: [first], isSame: false },
  {
    name: 'removed here',
    local: [first, { ...second, deleted: true }],
    server: [first, second],
    isSame: false,
  },
  { name: 'moved', local: [{ ...first, position_x: 51 }], server: [first], isSame: false },
])('sessions whose shots are $name are the same: $isSame', ({ local, server, isSame }) => {
  const [mine, theirs] = [local, server].map((shots) => ({ ...makeShootingSession(), shots }));
  const copies = { local: mine, server: theirs };
  // Even of one moment: shots can't be entered a second time.
  const open = { type: 'shooting_session', id: 'x', reason: 'modified' as const, ...copies };
  expect(outcomeOf(open)).toBe(isSame ? 'keep_server, data_identical' : 'ask');
});

test('what two people write in the same moment is asked about', () => {
  const [local, server] = [makeTeam({ name: 'U20' }), makeTeam()];
  const copies = { local: { ...local }, server: { ...server } };
  const open = { type: 'team', id: 'x', reason: 'modified_on_server' as const, ...copies };
  expect(outcomeOf(open)).toBe('ask');
});

test('conflicts are told apart in their order', () => {
  const team = conflict('team', makeTeam({ name: 'U20' }), makeTeam());
  const same = conflict('team', makeTeam(), makeTeam());
  const sleep = conflict('daily_sleep', makeDailySleep({ sleep_hours: 7 }), makeDailySleep());
  const readonly = { type: 'event', id: 'x', reason: 'event_readonly' as const };
  expect(categorizeConflicts([team, same, sleep, readonly])).toEqual({
    autoResolvable: [
      { conflict: same, strategy: 'keep_server', reason: 'data_identical' },
      { conflict: readonly, strategy: 'keep_server', reason: 'unauthorized' },
    ],
    manual: [team, sleep],
  });
});
