import { makeAthleteEquipment, makeEquipment } from '@/testing/factories';
import { readClickValueMm, resolveClickValueForSession, resolveSessionEquipmentId } from './rifles';

const athleteId = 'klara';
const rifle = (id: string, correction_click_mm: unknown, retired_at: string | null = null) =>
  makeEquipment({ id, name: id, correction_click_mm: correction_click_mm as number, retired_at });
const link = (equipment_id: string, assigned_date?: string | null) =>
  makeAthleteEquipment({ id: equipment_id, athlete_id: athleteId, equipment_id, assigned_date });

const equipment = [
  rifle('new', 5),
  rifle('old', 4),
  rifle('undated', '3.5'),
  rifle('plain', null),
  rifle('retired', 6, '2025-01-01'),
  makeEquipment({ id: 'skis', type: 'skis', correction_click_mm: 9 }),
];

test.each([
  { own: 'retired', links: [link('new')], value: 6, source: 'rifle' },
  { own: 'plain', links: [link('new')], value: 5, source: 'rifle' },
  { own: null, links: [link('new', '2025-10-01'), link('old', '2024-10-01')], value: 4 },
  { own: null, links: [link('old', '2024-10-01'), link('undated', null)], value: 3.5 },
  { own: null, links: [link('retired'), link('skis'), link('plain')], value: 7 },
  { own: 'skis', links: [{ ...link('new'), athlete_id: 'petr' }], value: 7, source: 'default' },
])('the click value with rifle $own is $value', ({ own, links, value, source }) => {
  const resolved = resolveClickValueForSession(own, athleteId, equipment, links, 7);
  expect(resolved.clickValueMm).toBe(value);
  if (source) expect(resolved.source).toBe(source);
});

test('a default that is no click value gives way to 4.5 mm', () => {
  expect(resolveClickValueForSession(null, null, [], [], 0)).toEqual({
    clickValueMm: 4.5,
    source: 'default',
  });
});

test.each([
  { existing: null, links: [link('new')], id: null },
  { existing: 'gone', links: [link('new')], id: 'gone' },
  { existing: undefined, links: [link('plain', null), link('new', '2025-10-01')], id: 'new' },
  { existing: undefined, links: [link('plain'), link('retired')], id: 'plain' },
  { existing: undefined, links: [], id: null },
])('a session with rifle $existing is saved with $id', ({ existing, links, id }) => {
  expect(resolveSessionEquipmentId(existing, athleteId, equipment, links)).toBe(id);
});

test.each([
  ['2,5', 2.5],
  [' 1.25 mm', 1.25],
  ['100', 25],
  ['0.05', 0.1],
  ['-3', 4.5],
  ['', 4.5],
])('the written click value "%s" is %s mm', (text, value) => {
  expect(readClickValueMm(text)).toBe(value);
});
