import { act, renderHook } from '@testing-library/react';
import { useSmartComputation } from './useSmartComputation';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

const renderSquad = (squad: string, size: number) => {
  const started: string[] = [];
  const hook = renderHook(
    (props) =>
      useSmartComputation(
        () => `${props.squad} at once`,
        async () => {
          started.push(props.squad);
          await new Promise((resolve) => setTimeout(resolve, 1000));
          if (props.squad === 'broken') throw new Error('no targets');
          return `${props.squad} later`;
        },
        [props.squad],
        props.size,
      ),
    { initialProps: { squad, size } },
  );
  return { ...hook, started };
};

test('little data is there at once, and stays while much data is computed', async () => {
  const { result, rerender } = renderSquad('A', 499);
  expect(result.current).toEqual({ result: 'A at once', isLoading: false });

  rerender({ squad: 'B', size: 500 });
  expect(result.current).toEqual({ result: 'A at once', isLoading: true });
  await wait(1100);
  expect(result.current).toEqual({ result: 'B later', isLoading: false });

  rerender({ squad: 'broken', size: 500 });
  await wait(1100);
  expect(result.current).toEqual({ result: 'B later', isLoading: false });
});

test('a run that was overtaken is not heard, or never starts', async () => {
  const { result, rerender, started } = renderSquad('A', 500);
  rerender({ squad: 'B', size: 500 });
  await wait(500);
  expect(started).toEqual(['B']);

  rerender({ squad: 'C', size: 5 });
  expect(result.current).toEqual({ result: 'C at once', isLoading: false });
  await wait(1000);
  expect(result.current).toEqual({ result: 'C at once', isLoading: false });
});
