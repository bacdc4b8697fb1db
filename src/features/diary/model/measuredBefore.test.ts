import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { measuredBefore } from './measuredBefore';

test.each([
  { newer: 29, seen: true },
  { newer: 30, seen: false },
])('a heart rate below $newer newer entries is seen: $seen', ({ newer, seen }) => {
  const measured = makeDiaryEntry({ id: 'measured', entry_date: '2025-01-01' });
  const others = Array.from({ length: newer }, (_, id) => makeDiaryEntry({ id: `${id}` }));
  const activitiesOf = (id: string) =>
    id === measured.id ? [makeDiaryActivity({ heart_rate_max: 181 })] : [];
  expect(measuredBefore([measured, ...others], activitiesOf)).toEqual({
    heartRate: seen,
    calories: false,
  });
});
