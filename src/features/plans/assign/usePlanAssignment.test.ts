import { act, renderHook } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeAthlete } from '@/testing/factories';
import { usePlanAssignment } from './usePlanAssignment';

afterEach(() => jest.useRealTimers());

test.each([
  { week_start_day: 'monday', first: '2026-01-12' },
  { week_start_day: 'sunday', first: '2026-01-11' },
])('on a Sunday, with weeks from $week_start_day on, a plan begins on $first', (given) => {
  jest.useFakeTimers({ now: new Date(2026, 0, 11, 18) });
  const user = { id: 'jana', week_start_day: given.week_start_day };
  const athletes = ['eva', 'ida', 'max'].map((id) => makeAthlete({ id, user_id: user.id }));
  appStore.setState({ user: user as never, athletes });
  const { result } = renderHook(() => usePlanAssignment('plan', 'eva', () => {}));
  act(() => result.current.toggle('ida'));
  // The day chosen last holds for those ticked from then on.
  act(() => result.current.setStartDate('ida', '2026-02-02'));
  act(() => result.current.toggle('max'));
  // Those ticked again keep their own.
  act(() => result.current.setStartDate('max', '2026-02-09'));
  act(() => result.current.toggle('ida'));
  act(() => result.current.toggle('ida'));
  const starts = Object.values(result.current.rows).map(({ startDate }) => startDate);
  expect(starts).toEqual([given.first, '2026-02-02', '2026-02-09']);
});
