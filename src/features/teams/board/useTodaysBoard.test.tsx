import { act, renderHook } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { apiClient } from '@/server/apiClient';
import { InScreen } from '@/testing/InScreen';
import { useTodaysBoard } from './useTodaysBoard';

const screen = { wrapper: InScreen };
const row = (athlete_id: string, days_since_session: number) => ({
  athlete_id,
  days_since_session,
});
const get = jest.spyOn(apiClient, 'get');
const answerWith = (...rows: object[]) => get.mockResolvedValue({ data: { rows } });

beforeEach(() => {
  get.mockReset();
  appStore.setState({ isOnline: true, isAuthenticated: true });
});
afterEach(() => jest.useRealTimers());

test('who asks at the same time shares the answer, but with nobody who signed in since', async () => {
  answerWith(row('eva', 0));
  apiClient.setToken('one');
  const open = () => renderHook(() => useTodaysBoard('Test'), screen);
  const [list, card] = [open(), open()];
  apiClient.setToken('other');
  const other = open();
  await act(async () => {});
  expect(get).toHaveBeenCalledTimes(2);
  for (const { result } of [list, card, other]) expect(result.current.board?.rows).toHaveLength(1);
});

test('a new board leaves alone the rows of whom it tells the same', async () => {
  answerWith(row('eva', 0), row('ida', 3));
  const { result } = renderHook(() => useTodaysBoard('Test'), screen);
  await act(async () => {});
  const [eva, ida] = result.current.board!.rows;
  answerWith(row('eva', 0), row('ida', 0));
  await act(async () => result.current.load());
  expect(result.current.board!.rows[0]).toBe(eva);
  expect(result.current.board!.rows[1]).not.toBe(ida);
});

test('a synchronisation that changed something brings a new board', async () => {
  answerWith(row('eva', 3));
  const { result } = renderHook(() => useTodaysBoard('Test'), screen);
  await act(async () => {});
  answerWith(row('eva', 0));
  await act(async () => appStore.getState().setChangedBySyncAt('2026-03-01T10:00:00Z'));
  expect(result.current.board!.rows[0]).toMatchObject({ days_since_session: 0 });
});

test('yesterday’s board shows no longer, even if there is no other', async () => {
  jest.useFakeTimers({ now: new Date('2026-03-01T23:59:30') });
  answerWith(row('eva', 0));
  const { result } = renderHook(() => useTodaysBoard('Test'), screen);
  expect(result.current.board).toBeNull();
  await act(async () => {});
  expect(result.current.board).not.toBeNull();
  get.mockRejectedValue({ message: 'Network error.' });
  await act(async () => jest.advanceTimersByTime(60_000));
  expect(get).toHaveBeenCalledTimes(2);
  expect(result.current.board).toBeNull();
});

test('nobody is asked for a card that is switched off', async () => {
  const { result } = renderHook(() => useTodaysBoard('Test', false), screen);
  await act(async () => {});
  expect(get).not.toHaveBeenCalled();
  expect(result.current.board).toBeUndefined();
});
