import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import {
  makeAthlete,
  makeEventAthlete,
  makeZeroingCell,
  makeZeroingGroup,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { assignAthletes, type BoardDetails, saveBoard } from './boardCommands';

const board = makeZeroingGroup({ id: 'board', event_id: 'race', rows: 2, columns: 5 });
const cell = (id: string, row: number, column: number, ...athlete_ids: string[]) =>
  makeZeroingCell({ id, zeroing_group_id: 'board', row, column, athlete_ids });
const assignments = async () =>
  Object.fromEntries((await storage.getZeroingCells()).map((each) => [each.id, each.athlete_ids]));

beforeEach(async () => {
  await startAnew();
  await storage.setZeroingGroups([board]);
});

test.each<[BoardDetails, string[]]>([
  [{ name: 'Renamed', rows: 2, columns: 5 }, ['0:2', '0:3', '1:0', '4:4']],
  [{ name: 'Longer', rows: 3, columns: 8 }, ['0:2', '0:3', '1:0']],
  [{ name: 'Smaller', rows: 1, columns: 3 }, ['0:2']],
])('a board that becomes %j keeps the cells at %j', async (details, kept) => {
  // The last one came from a device on which the board was larger.
  await storage.setZeroingCells([
    cell('0:2', 0, 2),
    cell('0:3', 0, 3),
    cell('1:0', 1, 0),
    cell('4:4', 4, 4),
  ]);
  const changes = Object.fromEntries(
    Object.entries(details).filter(([field, value]) => Reflect.get(board, field) !== value),
  );
  await saveBoard('race', { id: 'board', userId: 'coach', shown: board, changes });
  expect((await storage.getZeroingGroups())[0]).toMatchObject(details);
  expect((await storage.getZeroingCells()).map(({ id }) => id)).toEqual(kept);
});

test('a save takes out whom the coach unticked, and nobody else', async () => {
  await storage.setAthletes(['ida', 'jan', 'eva', 'left'].map((id) => makeAthlete({ id })));
  await storage.setEventAthletes(
    ['ida', 'jan', 'eva'].map((athlete_id) =>
      makeEventAthlete({ id: athlete_id, event_id: 'race', athlete_id }),
    ),
  );
  // Made on two devices; of the stranger this one knows nothing.
  await storage.setZeroingCells([
    cell('b', 0, 0, 'jan', 'left'),
    cell('a', 0, 0, 'ida', 'stranger'),
    cell('c', 1, 0, 'jan'),
  ]);
  const place = { row: 0, column: 0 };
  const assignment = { eventId: 'race', boardId: 'board', place };
  await assignAthletes({ ...assignment, before: ['ida', 'jan'], ids: ['ida', 'eva'] });
  expect(await assignments()).toEqual({ a: ['ida', 'stranger', 'eva'], b: [], c: ['jan'] });

  // Another device has taken Ida out since the picker was opened.
  await storage.updateZeroingCell('a', { athlete_ids: ['stranger'] });
  await assignAthletes({ ...assignment, before: ['ida'], ids: ['ida', 'jan'] });
  expect(await assignments()).toEqual({ a: ['stranger', 'jan'], b: [], c: ['jan'] });

  await storage.deleteZeroingGroup('board');
  await expect(assignAthletes({ ...assignment, before: [], ids: ['eva'] })).rejects.toThrow(
    RecordGone,
  );
});
