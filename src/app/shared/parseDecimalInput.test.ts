import { parseDecimalInput } from './parseDecimalInput';

test.each([
  ['12,5', 12.5],
  ['12.5', 12.5],
  ['7 km', 7],
  ['-3', -3],
  ['1,234.5', 1.234],
  [' ', null],
  ['km', null],
  ['Infinity', null],
  [null, null],
])('%p is read as %p', (text, number) => {
  expect(parseDecimalInput(text)).toBe(number);
});
