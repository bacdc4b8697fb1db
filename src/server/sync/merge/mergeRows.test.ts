import { mergeRows } from './mergeRows';

test('a record that comes back to the device keeps the text that waits for a decision', () => {
  const edited = { id: 'a', notes: 'Mine', revision: 1, is_dirty: true, synced_at: null };
  const received = { id: 'a', notes: 'Theirs', title: 'Hills', revision: 2 };
  const { rows } = mergeRows([], [received], {
    isKept: () => false,
    keptFields: () => ['notes'],
    queuedRow: () => edited,
  });
  expect(rows).toEqual([{ ...edited, title: 'Hills' }]);
});
