import { act, renderHook } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import '@/i18n';
import { InScreen } from '@/testing/InScreen';
import { useReport } from './useReport';

/** Answers only when it is told to. */
function createServer() {
  const requests: { answer: (text: string) => void; refuse: (error: unknown) => void }[] = [];
  const ask = () =>
    new Promise<string>((answer, refuse) => {
      requests.push({ answer, refuse });
    });
  return { requests, ask };
}

const open = (ask: () => Promise<string>, key = 'March') =>
  renderHook((props) => useReport({ ask, logText: 'Failed:', ...props }), {
    initialProps: { key },
    wrapper: InScreen,
  });

beforeEach(() => appStore.setState({ isOnline: true }));

test('of several loads only the latest counts', async () => {
  const { requests, ask } = createServer();
  const { result, rerender } = open(ask);
  rerender({ key: 'April' });
  await act(async () => requests[0]!.answer('of March'));
  expect(result.current).toMatchObject({ data: null, isLoading: true });
  await act(async () => requests[1]!.answer('of April'));
  expect(result.current).toMatchObject({ data: 'of April', isLoading: false, problem: null });

  act(() => result.current.onRefresh());
  expect(result.current).toMatchObject({ data: 'of April', refreshing: true });
  act(() => appStore.setState({ isOnline: false }));
  await act(async () => requests[2]!.answer('too late'));
  expect(result.current).toMatchObject({ data: 'of April', refreshing: false });
  expect(result.current.problem).toMatchObject({ isOffline: true });
  expect(requests).toHaveLength(3);
});

test('a synchronisation that changed something renews the report, which stays when that fails', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { requests, ask } = createServer();
  const { result, rerender } = open(ask);
  await act(async () => requests[0]!.answer('with her'));
  const synchronise = (at: string) => act(async () => appStore.getState().setChangedBySyncAt(at));
  await synchronise('10:00');
  await act(async () => requests[1]!.answer('without her'));
  expect(result.current.data).toBe('without her');
  await synchronise('10:01');
  await act(async () => requests[2]!.refuse({ message: 'Network request failed' }));
  expect(result.current).toMatchObject({ data: 'without her', problem: null });
  await synchronise('10:02');
  await act(async () => requests[3]!.refuse({ status: 403, message: 'Not yours any more' }));
  expect(result.current.problem).toMatchObject({ text: 'Not yours any more' });

  await act(async () => result.current.retry());
  await act(async () => requests[4]!.answer('of March'));
  // It takes the place of the load that the user waits for.
  rerender({ key: 'April' });
  await synchronise('10:03');
  await act(async () => requests[6]!.refuse({ message: 'Network request failed' }));
  expect(result.current.problem).not.toBeNull();
});

test('on a new day an open report is loaded anew', async () => {
  jest.useFakeTimers({ now: new Date('2026-03-01T23:59:30') });
  const { requests, ask } = createServer();
  open(ask);
  await act(async () => jest.advanceTimersByTime(60_000));
  expect(requests).toHaveLength(2);
  jest.useRealTimers();
});

test.each([
  { what: 'the server’s own words', error: { status: 403, message: 'Nein.' }, text: 'Nein.' },
  {
    what: 'those of the app',
    error: { status: 429, message: 'Too many requests.', retryAfter: 9 },
    text: 'Too many requests. Please wait 9 seconds before trying again.',
  },
  { what: 'no empty words', error: { status: 500, message: '' }, text: 'Failed to load' },
])('a failure is told in $what', async ({ error, text }) => {
  jest.spyOn(console, 'error').mockImplementation();
  const { requests, ask } = createServer();
  const { result } = open(ask);
  await act(async () => requests[0]!.refuse(error));
  expect(result.current.problem).toEqual({ isOffline: false, text });
});
