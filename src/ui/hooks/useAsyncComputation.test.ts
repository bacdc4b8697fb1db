/*
 * Drives the hook with fake timers through fast, slow, overtaken and failing runs. A helper
 * renders it with a squad whose computation takes a given time, and notes `isLoading` at every
 * render. The tests then move the clock in small steps and look at the last state.
 */
import { act, renderHook } from '@testing-library/react';
import { useAsyncComputation } from './useAsyncComputation';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** In steps, so that the component renders in between as it does on a screen. */
const wait = async (milliseconds: number) => {
  // Goes one step beyond the time asked for: 400 gives nine steps, or 450 ms, and 0 still gives
  // one of 50 ms, enough for pending promises to settle.
  for (let step = 0; step <= milliseconds; step += 50) {
    await act(() => jest.advanceTimersByTimeAsync(50));
  }
};
const after = <Value>(milliseconds: number, value: Value) =>
  new Promise<Value>((resolve) => setTimeout(() => resolve(value), milliseconds));

/** A squad's statistics: `ms` is how long they take. */
interface Run {
  squad: string;
  size: number;
  ms: number;
}

async function renderRuns(first: Run) {
  // The final state can't tell whether loading was shown for a moment, so each render leaves its
  // value here.
  const loading: boolean[] = [];
  const hook = renderHook(
    ({ squad, size, ms }: Run) => {
      // Only a new squad or size starts another run; `ms` alone would not.
      const state = useAsyncComputation(() => after(ms, squad), [squad], size);
      loading.push(state.isLoading);
      return state;
    },
    { initialProps: first },
  );
  return { ...hook, hasShownLoading: () => loading.includes(true) };
}

// The hook's defaults are 500 rows and 100 ms. 499 rows never start the loading timer, 50 ms end
// before it fires, and 300 ms are still running when it does.
test.each([
  { size: 499, ms: 300, showsLoading: false },
  { size: 500, ms: 50, showsLoading: false },
  { size: 500, ms: 300, showsLoading: true },
])('$size rows that take $ms ms show loading: $showsLoading', async ({ showsLoading, ...run }) => {
  const { result, hasShownLoading } = await renderRuns({ squad: 'A', ...run });
  await wait(400);
  expect(result.current).toMatchObject({ result: 'A', isLoading: false, error: null });
  expect(hasShownLoading()).toBe(showsLoading);
});

test('a short run that overtakes a long one is the last word', async () => {
  const { result, rerender } = await renderRuns({ squad: 'A', size: 5000, ms: 1000 });
  await wait(500);
  expect(result.current.isLoading).toBe(true);
  // The new squad ends the first run's effect, which marks that run as outdated. Its value still
  // arrives during the long wait below, but is dropped.
  rerender({ squad: 'B', size: 5, ms: 10 });
  await wait(10);
  expect(result.current).toMatchObject({ result: 'B', isLoading: false });
  await wait(2000);
  expect(result.current).toMatchObject({ result: 'B', isLoading: false });
});

test('a failure becomes an error until the next try succeeds', async () => {
  let fails = true;
  const { result } = renderHook(() =>
    useAsyncComputation(
      () => {
        // Thrown at once and as a bare string: the hook must catch it without a promise and wrap
        // it in an `Error`.
        if (fails) throw 'no targets';
        return 7;
      },
      [],
      1,
    ),
  );
  await wait(0);
  expect(result.current.error).toEqual(new Error('no targets'));
  fails = false;
  // The dependencies are empty and the size stays 1, so only the counter that `recompute` raises
  // can start a new run.
  act(() => result.current.recompute());
  await wait(0);
  expect(result.current).toMatchObject({ result: 7, error: null });
});
