import { act, renderHook, waitFor } from '@testing-library/react';
import { InScreen } from '@/testing/InScreen';
import { useStopwatch } from './useStopwatch';

test('the display stays on while times are taken', async () => {
  const release = jest.fn();
  const request = jest.fn(async () => ({ release }));
  Object.assign(navigator, { wakeLock: { request } });
  const { result } = renderHook(useStopwatch, { wrapper: InScreen });
  const { stopwatch } = result.current;
  await act(stopwatch.loadState);
  expect(request).not.toHaveBeenCalled();
  act(() => stopwatch.start(Date.now()));
  await waitFor(() => expect(request).toHaveBeenCalled());
  act(() => stopwatch.pause(Date.now()));
  await waitFor(() => expect(release).toHaveBeenCalled());
});
