import type { TFunction } from 'i18next';
import {
  makeAthlete,
  makeDailySleep,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeZeroingCell,
} from '@/testing/factories';
import { conflictRows } from './conflictRows';

const names = new Map([
  [makeAthlete().id, 'Klára'],
  ['b', 'Ida'],
]);

/** "label: local | server", with a star where the two are marked as different. */
function rowsOf(type: string, local: object, server: object) {
  const conflict = {
    type,
    id: 'x',
    reason: 'modified',
    local: { ...local },
    server: { ...server },
  };
  return conflictRows(conflict, names, ((key: string) => key) as TFunction).map(
    (row) => `${row.label}: ${row.local} | ${row.server}${row.isDifferent ? ' *' : ''}`,
  );
}

test('a missing value gives no row, and forms of a time are no difference, but those of a number are', () => {
  expect(
    rowsOf(
      'shooting_session',
      { session_date: '2026-01-10', session_time: '9:05', type: 'race', notes: 5 },
      { session_date: '2026-01-10', session_time: '09:05:00', type: 'race', notes: '5.0' },
    ),
  ).toEqual([
    'shooting.date: 2026-01-10 | 2026-01-10',
    'shooting.time: 9:05 | 09:05:00',
    'shooting.type: shooting.types.race | shooting.types.race',
    'shooting.notes: 5 | 5.0 *',
  ]);
  expect(rowsOf('team', { description: null }, { color: '' })).toEqual([]);
});

test('every other difference follows the main fields', () => {
  const [mine, theirs] = [makeAthlete({ phone: '123' }), makeAthlete()];
  expect(rowsOf('athlete', mine, theirs).slice(-2)).toEqual([
    'athletes.height: 170 | 170',
    'Phone: 123 | — *',
  ]);

  const night = makeDailySleep({ id: 'n' });
  expect(rowsOf('daily_sleep', { ...night, sleep_hours: 7, is_nap: true }, night)).toEqual([
    'common.athlete: Klára | Klára',
    'common.date: 2026-01-10 | 2026-01-10',
    'Sleep hours: 7 | 8.25 *',
    'Is nap: common.yes | — *',
    'common.id: n | n',
  ]);
});

test('records are called by their names, shots by their hits, and a deletion by itself', () => {
  const cell = makeZeroingCell({ athlete_ids: ['b', makeAthlete().id] });
  expect(rowsOf('zeroing_cell', cell, makeZeroingCell({ athlete_ids: [] }))[0]).toBe(
    'navigation.athletes: Ida, Klára | — *',
  );

  const session = makeShootingSession({ stance: 'standing' });
  const [hit, miss] = [makeShot({ id: 'a' }), makeShot({ id: 'b', position_x: 99 })];
  const mine = { ...session, shots: [hit, { ...miss, deleted: true }] };
  expect(rowsOf('shooting_session', mine, { ...session, shots: [hit, miss] }).at(-1)).toBe(
    'shooting.hits: 1/1 | 1/2 *',
  );

  expect(rowsOf('team', { id: 't', deleted: true }, makeTeam({ color: null }))).toEqual([
    'teams.name: — | Juniors *',
    'common.delete: common.yes | — *',
  ]);
});
