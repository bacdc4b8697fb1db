import { mergeIntoQueue, type PendingChange, splitAtCap } from './pendingChange';

const change = (fields: Partial<PendingChange>): PendingChange => ({
  type: 'athlete',
  action: 'update',
  id: 'a',
  data: { id: 'a' },
  timestamp: '2026-01-01T00:00:00.000Z',
  ...fields,
});

test.each([
  ['create', 'create', 'create'],
  ['create', 'update', 'create'],
  ['create', 'delete', 'delete'],
  ['update', 'create', 'create'],
  ['update', 'update', 'update'],
  ['update', 'delete', 'delete'],
  ['delete', 'create', 'create'],
  ['delete', 'update', 'update'],
  ['delete', 'delete', 'delete'],
] as const)('a queued %s and a new %s make one %s', (queued, next, merged) => {
  const queue = mergeIntoQueue(
    [change({ action: queued, applyFailedCount: 2 }), change({ id: 'b' })],
    [change({ action: next, data: { id: 'a', name: 'new' } })],
  );
  expect(queue).toEqual([
    change({ action: merged, data: { id: 'a', name: 'new' }, applyFailedCount: 2 }),
    change({ id: 'b' }),
  ]);
});

test('over the cap the oldest changes give way, equally old ones in their order', () => {
  const queue = Array.from({ length: 1002 }, (_, index) =>
    change({ id: String(index), timestamp: `2026-01-0${index < 1000 ? 2 : 1}` }),
  );
  const { kept, surplus } = splitAtCap(queue);
  expect(surplus.map((each) => each.id)).toEqual(['1000', '1001']);
  expect(kept).toHaveLength(1000);
  expect(kept[0]!.id).toBe('0');
});
