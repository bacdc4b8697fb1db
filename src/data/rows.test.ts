import { appendRows, dropRow, dropRows, patchRow, patchRows, rowsBy } from './rows';

interface Shot {
  id: string;
  session: string;
  hit?: boolean;
}

const shots: Shot[] = Array.from({ length: 12 }, (_, index) => ({
  id: String(index),
  session: 'abc'[index % 3]!,
}));

const changes: Record<string, (rows: Shot[]) => Shot[]> = {
  append: (rows) => appendRows(rows, [{ id: 'new', session: 'b' }]),
  patch: (rows) => patchRow(rows, '4', { hit: true }),
  'patch many': (rows) => patchRows(rows, (row) => row.session === 'b', { hit: false }),
  'move to another session': (rows) => patchRow(rows, '4', { session: 'a' }),
  drop: (rows) => dropRow(rows, '4'),
  'drop a session': (rows) => dropRows(rows, (row) => row.session === 'b'),
  'nothing to do': (rows) => {
    const same = patchRow(appendRows(rows, []), '4', { session: 'b' });
    return dropRow(patchRow(same, 'x', { hit: true }), 'x');
  },
};

test.each(Object.keys(changes))('after "%s" groups hold what a fresh look finds', (name) => {
  const before = [...shots];
  const untouched = rowsBy(before, 'session', 'c');
  const after = changes[name]!(before);
  for (const session of 'abc') {
    expect(rowsBy(after, 'session', session)).toEqual(
      after.filter((row) => row.session === session),
    );
  }
  if (name !== 'move to another session') expect(rowsBy(after, 'session', 'c')).toBe(untouched);
  expect(before).toEqual(shots);
});

test('a change without effect gives the same list', () => {
  expect(changes['nothing to do']!(shots)).toBe(shots);
});
