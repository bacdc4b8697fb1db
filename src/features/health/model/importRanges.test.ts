import { toDateString } from '@/shared/days';
import { startOfRange } from './importRanges';

beforeAll(() => jest.useFakeTimers({ now: new Date('2026-03-30T12:00:00') }));
afterAll(() => jest.useRealTimers());

test.each([
  ['last30Days', null, '2026-02-28'],
  ['allTime', null, '2024-03-30'],
  ['allTime', '2026-03-01T00:00:00Z', '2024-03-30'],
  ['allTime', '2023-05-01T12:00:00Z', '2023-05-01'],
] as const)('%s with an account made on %s begins on %s', (range, accountCreatedAt, day) => {
  expect(toDateString(startOfRange(range, accountCreatedAt))).toBe(day);
});
