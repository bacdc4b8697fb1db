import { isUnreadableDate, normaliseDateInput } from './typedDate';

test.each([
  ['2026-8-4', '2026-08-04'],
  ['24.8.2026', '2026-08-24'],
  [' 24 . 8 - 2026 ', '2026-08-24'],
  ['29.2.2024', '2024-02-29'],
  ['29.2.2025', null],
  ['31.4.2026', null],
  ['2026-13-01', null],
  ['24.8.26', null],
  ['soon', null],
])('"%s" is the day %s', (typed, day) => {
  expect(normaliseDateInput(typed)).toBe(day);
  expect(isUnreadableDate(typed)).toBe(day === null);
});

test('nothing typed is no mistake', () => {
  expect([normaliseDateInput(' '), isUnreadableDate(' '), isUnreadableDate(null)]).toEqual([
    null,
    false,
    false,
  ]);
});
