import { periodChange } from './periodChange';

test.each([
  [0, 0, null],
  [5, 0, null],
  [0, 5, { isPositive: false, text: null }],
  [254, 10, { isPositive: true, text: '×25' }],
  [99.9, 10, { isPositive: true, text: '+899%' }],
  [10, 10, { isPositive: true, text: '+0%' }],
  [99.6, 100, { isPositive: false, text: '-0%' }],
])('%s after %s', (current, previous, change) => {
  expect(periodChange(current, previous)).toEqual(change);
});
