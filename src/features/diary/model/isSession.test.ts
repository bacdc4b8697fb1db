import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { isSession } from './isSession';

const [made, later] = ['2026-01-10T08:00:00.000Z', '2026-01-10T18:00:00.000Z'];
const planned = { template_entry_id: 'day', created_at: made, updated_at: made };

test.each([
  { name: 'a training', fields: {}, expected: true },
  { name: 'a race', fields: { entry_type: 'race' as const }, expected: true },
  { name: 'a note', fields: { entry_type: 'note' as const }, expected: false },
  { name: 'a planned day', fields: planned, expected: false },
  { name: 'one written in', fields: { ...planned, updated_at: later }, expected: true },
  { name: 'one saved anew', fields: { ...planned, continues_id: 'gone' }, expected: true },
  {
    name: 'one trained',
    fields: { ...planned, activities: [makeDiaryActivity()] },
    expected: true,
  },
])('$name counts as a session: $expected', ({ fields, expected }) => {
  expect(isSession(makeDiaryEntry({ activities: [], ...fields }))).toBe(expected);
});
