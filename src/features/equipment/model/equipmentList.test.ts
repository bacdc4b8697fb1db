import { makeAthleteEquipment, makeEquipment } from '@/testing/factories';
import type { Equipment } from './equipment';
import {
  activeFilterCount,
  applyCustomFieldFilters,
  applyWeightFilter,
  customFieldFacets,
  toggleCustomFieldFilter,
} from './equipmentFilters';
import { type EquipmentSort, sortEquipment } from './equipmentOrder';
import { carrierLabel, equipmentTally } from './equipmentTally';

const item = (name: string, rest: Partial<Equipment> = {}) =>
  makeEquipment({ id: name, name, created_at: undefined, ...rest });
const namesOf = (items: readonly Equipment[]) => items.map(({ name }) => name).join(' ');

test.each<[EquipmentSort, string]>([
  ['name', 'a b C d'],
  ['type', 'b d a C'],
  ['brand', 'd b a C'],
  ['purchase_date', 'C a b d'],
  ['newest', 'a b C d'],
])('sorted by %s', (sort, expected) => {
  const items = [
    item('d', { type: 'poles', brand: 'Alpha' }),
    item('C', { type: 'skis', brand: '', purchase_date: '2024-01-01' }),
    item('b', { type: 'boots', brand: 'Beta', created_at: '2025-01-01T00:00:00Z' }),
    item('a', {
      type: 'rifle',
      brand: null,
      purchase_date: '2025-01-01',
      created_at: '2026-01-01',
    }),
  ];
  expect(namesOf(sortEquipment(items, sort))).toBe(expected);
  expect(namesOf(items)).toBe('d C b a');
});

test('the tally counts own items alone, and a retired one as nothing else', () => {
  const retired_at = '2026-01-01T00:00:00Z';
  const items = [
    item('out'),
    item('in'),
    item('old', { retired_at }),
    item('other', { is_shared: true }),
  ];
  const links = ['out', 'old', 'other'].map((equipment_id) =>
    makeAthleteEquipment({ equipment_id }),
  );
  expect(equipmentTally(items, links)).toEqual({ total: 3, out: 1, cabinet: 1, retired: 1 });
});

test.each([
  [[], null],
  [['Ida'], { names: ['Ida'], overflow: 0 }],
  [['Petr', 'Ida', 'Jan'], { names: ['Ida', 'Jan'], overflow: 1 }],
])('who carries an item: %j', (names, label) => {
  expect(carrierLabel(names.map((firstname) => ({ firstname, lastname: '' })))).toEqual(label);
});

const skis = (name: string, custom_fields: Equipment['custom_fields']) =>
  item(name, { type: 'skis', custom_fields });

test('texts that tell items apart can be chosen; a choice always can', () => {
  const items = [
    skis('a', { length_cm: 100, flex: 'soft' }),
    skis('b', { length_cm: ' 95 ', flex: 'soft', weight_min_kg: '60' }),
    skis('c', { length_cm: '', weight_min_kg: '70' }),
  ];
  const facets = customFieldFacets('skis', items);
  expect(facets.map(({ field, options }) => [field.key, options])).toEqual([
    ['technique', ['classic', 'skate']],
    ['length_cm', ['100', '95']],
  ]);
  expect(customFieldFacets(null, items)).toEqual([]);
});

test('any value of a field, and all fields together', () => {
  const items = [
    skis('a', { technique: 'skate', flex: 'soft' }),
    skis('b', { technique: 'classic', flex: 'soft' }),
    skis('c', { technique: 'skate', flex: 'hard' }),
  ];
  let filters = toggleCustomFieldFilter({}, 'technique', 'skate');
  filters = toggleCustomFieldFilter(filters, 'flex', 'soft');
  expect(namesOf(applyCustomFieldFilters(items, filters))).toBe('a');
  filters = toggleCustomFieldFilter(filters, 'technique', 'classic');
  expect(namesOf(applyCustomFieldFilters(items, filters))).toBe('a b');
  expect(activeFilterCount({ athleteId: 'none', customFilters: filters, weight: 0 })).toBe(4);
  filters = toggleCustomFieldFilter(filters, 'flex', 'soft');
  expect(toggleCustomFieldFilter(filters, 'technique', null)).toEqual({});
});

test('a skier gets the skis for the weight; how many say nothing of it is told', () => {
  const range = (weight_min_kg: unknown, weight_max_kg: unknown) => ({
    weight_min_kg,
    weight_max_kg,
  });
  const items = [
    skis('at the bound', range('60', 72.5)),
    skis('too soft', range('50', '60')),
    skis('reversed', range('80', '60')),
    skis('unknown', null),
  ];
  const { items: fitting, hiddenWithoutRange } = applyWeightFilter(items, 72.5);
  expect([namesOf(fitting), hiddenWithoutRange]).toEqual(['at the bound', 2]);
});
