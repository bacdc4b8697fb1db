import { makeEquipment } from '@/testing/factories';
import { normalizeEquipmentClickValues } from './clickValue';

test.each([
  ['4.5', 4.5],
  [' 3.5 ', 3.5],
  ['4,5', null],
  ['', null],
  ['0', null],
  ['-1', null],
  ['wide', null],
  [Number.NaN, null],
  [true, null],
])('a click value stored as %j becomes %j', (stored, value) => {
  const rifle = makeEquipment({ correction_click_mm: stored as number });
  expect(normalizeEquipmentClickValues([rifle])).toEqual([
    { ...rifle, correction_click_mm: value },
  ]);
});

test.each([4, 0, -2, null, undefined])('an item with %j stays the same record', (value) => {
  const rifle = makeEquipment({ correction_click_mm: value });
  expect(normalizeEquipmentClickValues([rifle])[0]).toBe(rifle);
});
