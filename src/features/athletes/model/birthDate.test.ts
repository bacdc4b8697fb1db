import { applyWheelChange, birthYearOptions, clampToBounds, defaultBirthDate } from './birthDate';

test.each([
  { from: [2023, 1, 31], change: { month: 2 }, day: 28 },
  { from: [2024, 1, 31], change: { month: 2 }, day: 29 },
  { from: [2024, 2, 29], change: { year: 2023 }, day: 28 },
  { from: [2024, 4, 30], change: { month: 5 }, day: 30 },
] as const)('from $from the wheels turned to $change show day $day', ({ from, change, day }) => {
  const [year, month, start] = from;
  expect(applyWheelChange({ year, month, day: start }, change).day).toBe(day);
});

test('the years and the start follow the bounds', () => {
  const today = new Date(2026, 5, 10);
  expect(birthYearOptions(undefined, undefined, today)).toHaveLength(121);
  expect(birthYearOptions(new Date(1920, 0, 1), today).at(-1)).toBe(1920);
  expect(birthYearOptions(new Date(2030, 0, 1), today)).toEqual([2026]);
  expect(defaultBirthDate(undefined, undefined, today)).toEqual(new Date(2011, 0, 1));
  const earliest = new Date(2015, 0, 1);
  expect(defaultBirthDate(earliest, undefined, today)).toEqual(earliest);
  expect(clampToBounds(new Date(2026, 11, 1), earliest, today)).toEqual(today);
});
