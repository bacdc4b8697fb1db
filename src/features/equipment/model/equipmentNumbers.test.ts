import { parseCustomNumber } from './equipmentFilters';
import {
  parseCorrectionClickInput,
  parseCostInput,
  parseServiceIntervalInput,
} from './equipmentNumbers';

const NONE = null;

test.each([
  // Typed, then a click value, a service interval and a skier's weight.
  ['', NONE, NONE, null],
  ['0', NONE, NONE, 0],
  ['4,5', 4.5, 'not_a_number', 4.5],
  ['4.567', 4.57, 'not_a_number', 4.567],
  ['.5', 0.5, 'not_a_number', null],
  ['5.', 5, 'not_a_number', null],
  ['+5', 5, 'not_a_number', null],
  ['-5', 'out_of_range', 'not_a_number', null],
  ['0.05', 'out_of_range', 'not_a_number', 0.05],
  ['99.994', 'out_of_range', 'not_a_number', 99.994],
  ['1\u00a0000', 'out_of_range', 1000, 1000],
  ['0500', 'out_of_range', 500, 500],
  ['1000001', 'out_of_range', 'out_of_range', 1_000_001],
  ['1,2,3', 'not_a_number', 'not_a_number', null],
  ['1e1', 'not_a_number', 'not_a_number', null],
  ['abc', 'not_a_number', 'not_a_number', null],
])('"%s" is read as %s mm, %s rounds, %s kg', (typed, click, rounds, weight) => {
  const read = (result: ReturnType<typeof parseCorrectionClickInput>) =>
    result.ok ? result.value : result.reason;
  expect([
    read(parseCorrectionClickInput(typed)),
    read(parseServiceIntervalInput(typed)),
    parseCustomNumber(typed),
  ]).toEqual([click, rounds, weight]);
});

test.each([
  ['12,50', 12.5],
  ['12.5 €', 12.5],
  ['€ 1 250', 1250],
  ['Fr. 50', 50],
  ['.5', 0.5],
  ['1.250,00', 1250],
  ['1.250 €', 1250],
  ['1,250', 1250],
  ['1.250.000', 1_250_000],
  ['1,250,000.50', 1_250_000.5],
  ['free', null],
])('a cost of "%s" is %s', (typed, cost) => {
  expect(parseCostInput(typed)).toBe(cost);
});
