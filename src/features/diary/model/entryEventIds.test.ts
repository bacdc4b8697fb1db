import { entryEventIds } from './entryEventIds';

test.each([
  { entry: { event_id: 'a' }, ids: ['a'] },
  { entry: { event_id: null }, ids: [] },
  { entry: { event_ids: ['a', 'b'] }, ids: ['a', 'b'] },
  { entry: { event_ids: ['a', 'b'], event_id: 'a' }, ids: ['a', 'b'] },
  { entry: { event_ids: ['a', 'b'], event_id: 'b' }, ids: ['b'] },
  { entry: { event_ids: ['a', 'b'], event_id: 'c' }, ids: ['c', 'b'] },
  { entry: { event_ids: ['a', 'b'], event_id: null }, ids: ['b'] },
  { entry: { event_ids: ['', 'b', 'b'], event_id: 'b' }, ids: ['', 'b', 'b'] },
  { entry: { event_ids: [], event_id: null }, ids: [] },
])('the events of $entry are $ids', ({ entry, ids }) => {
  expect(entryEventIds(entry)).toEqual(ids);
});
