import { applyEdits, diffLists } from './listEdits';

const rows = Array.from({ length: 10 }, (_, id) => ({ id }));
const [a, b, c, d] = [{ id: 'a' }, { id: 'b' }, { id: 'c' }, { id: 'd' }];

test.each([
  { name: 'nothing', after: rows, edits: 0 },
  { name: 'an appended row', after: [...rows, a], edits: 1 },
  { name: 'a replaced row', after: rows.with(4, a as never), edits: 1 },
  {
    name: 'replaced rows far apart',
    after: rows.with(0, a as never).with(9, b as never),
    edits: 2,
  },
  { name: 'a run of removed rows', after: rows.toSpliced(2, 5), edits: 1 },
  {
    name: 'removed, inserted and appended',
    after: [a, ...rows.toSpliced(3, 2), b, c, d],
    edits: 3,
  },
  { name: 'rows moved to the end', after: [...rows.slice(3), ...rows.slice(0, 3)], edits: 2 },
  { name: 'all rows gone', after: [], edits: 1 },
])('$name: the edits turn the old list into the new one', ({ after, edits }) => {
  const found = diffLists(rows, after)!;
  expect(found).toHaveLength(edits);
  expect(applyEdits(rows, [found])).toEqual(after);
});

test('any two short lists: replaying the edits gives the new list', () => {
  const pool = Array.from({ length: 6 }, (_, id) => ({ id }));
  let seed = 7;
  const random = (limit: number) => {
    seed = (seed * 16807) % 2147483647;
    return seed % limit;
  };
  const list = () => Array.from({ length: random(9) }, () => pool[random(6)]!);
  for (let round = 0; round < 2000; round += 1) {
    const [before, after] = [list(), list()];
    expect(applyEdits(before, [diffLists(before, after)!])).toEqual(after);
  }
});

test('long lists without common rows are strangers', () => {
  const fresh = () => Array.from({ length: 3000 }, (_, id) => ({ id }));
  expect(diffLists(fresh(), fresh())).toBeNull();
});
