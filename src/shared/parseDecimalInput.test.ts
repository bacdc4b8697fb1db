import { parseDecimalInput, parseMeasurement } from './parseDecimalInput';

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

test.each([
  { typed: ' 61,5 kg', read: 61.5 },
  { typed: '61.', read: 61 },
  { typed: ',5', read: 0.5 },
  { typed: '-3', read: -3 },
  { typed: '61 5', read: null },
  { typed: '61.5.2', read: null },
  { typed: '1e2', read: null },
  { typed: 'kg', read: null },
])('"$typed" as a measurement is $read', ({ typed, read }) => {
  expect(parseMeasurement(typed)).toBe(read);
});
