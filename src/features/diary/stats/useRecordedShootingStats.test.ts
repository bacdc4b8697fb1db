import { act, renderHook } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { useRecordedShootingStats } from './useRecordedShootingStats';

beforeEach(async () => {
  await startAnew();
  appStore.setState({ user: makeUser(), isAuthenticated: true });
});

const call = (athlete: string, start: string) =>
  `GET /diary-entries/shooting-stats?athlete_id=${athlete}&start_date=${start}&end_date=2026-12-31`;
const shots = (total_shots: unknown) => ({
  data: { total_sessions: 1, total_shots, hit_percentage: 80 },
});

/** Gives the figures once the server has answered, or refused. */
async function read(athlete: string, start: string, answer: unknown) {
  server.answers[call(athlete, start)] = () => answer;
  const hook = renderHook(() => useRecordedShootingStats(athlete, start, '2026-12-31'), {
    wrapper: InScreen,
  });
  const shownAtOnce = hook.result.current.stats?.total_shots;
  await act(async () => {});
  await act(async () => {});
  const { stats, stale, loading } = hook.result.current;
  hook.unmount();
  expect(loading).toBe(false);
  return { shownAtOnce, shots: stats?.total_shots, stale };
}

test('what was seen before shows at once, and stays when the server sends nothing of use', async () => {
  expect(await read('ida', '2026-01-01', shots(40))).toEqual({ shots: 40, stale: false });
  expect(await read('ida', '2026-01-01', shots('12'))).toEqual({
    shownAtOnce: 40,
    shots: 40,
    stale: true,
  });
  expect(await read('ida', '2026-01-01', shots(45))).toMatchObject({ shots: 45, stale: false });
  expect(await read('ida', '2026-02-01', {})).toEqual({ stale: false });
});

test('a refusal and a sign-out take away all that was seen', async () => {
  for (const start of ['2026-01-01', '2026-02-01']) await read('ida', start, shots(40));
  await read('eva', '2026-01-01', shots(20));
  expect(await read('ida', '2026-01-01', new Refusal(403))).toMatchObject({ stale: false });
  expect((await read('ida', '2026-02-01', {})).shots).toBeUndefined();
  expect((await read('eva', '2026-01-01', {})).shots).toBe(20);
  act(() => appStore.setState({ isAuthenticated: false }));
  act(() => appStore.setState({ isAuthenticated: true }));
  expect((await read('eva', '2026-01-01', {})).shots).toBeUndefined();
});

test('no more than 24 answers are held; the oldest goes first', async () => {
  const days = Array.from(
    { length: 25 },
    (_, day) => `2026-01-${String(day + 1).padStart(2, '0')}`,
  );
  for (const day of days) await read('ida', day, shots(10));
  expect((await read('ida', days[0]!, {})).shots).toBeUndefined();
  expect((await read('ida', days[1]!, {})).shots).toBe(10);
});

test('only the answer for the days that are shown is heard', async () => {
  let answerLate = (_: unknown) => {};
  server.answers[call('ida', '2026-01-01')] = () =>
    new Promise((resolve) => {
      answerLate = resolve;
    });
  server.answers[call('ida', '2026-02-01')] = () => shots(2);
  const { result, rerender } = renderHook(
    ({ start }) => useRecordedShootingStats('ida', start, '2026-12-31'),
    { initialProps: { start: '2026-01-01' }, wrapper: InScreen },
  );
  await act(async () => {});
  rerender({ start: '2026-02-01' });
  await act(async () => {});
  await act(async () => answerLate(shots(1)));
  expect(result.current.stats?.total_shots).toBe(2);
  rerender({ start: '2026-01-01' });
  expect(result.current.stats).toBeNull();
});
