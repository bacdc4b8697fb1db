import { act, renderHook, waitFor } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { liveMapBroadcaster } from '@/features/tools/livemap';
import { apiClient } from '@/server/apiClient';
import { useLiveSharing } from './useLiveSharing';

let mockFocus = true;
jest.mock('@react-navigation/native', () => ({ useIsFocused: () => mockFocus }));

const joined = { live_map_id: 'm1', participant_id: 'p1', display_name: 'Eva' };

beforeEach(async () => {
  jest.spyOn(apiClient, 'joinLiveMap').mockResolvedValue({ data: joined });
  jest.spyOn(apiClient, 'leaveLiveMap').mockResolvedValue(null);
  await liveMapBroadcaster.join('code');
});
afterEach(() => jest.restoreAllMocks());

test('a quarter of an hour on another screen pauses the sharing, in another app it ends it', async () => {
  const { result, rerender } = renderHook(useLiveSharing);
  act(() => result.current.toggle());
  const wait = () => {
    const later = Date.now() + 15 * 60_000;
    jest.spyOn(Date, 'now').mockReturnValue(later);
  };

  mockFocus = false;
  rerender();
  expect(result.current).toMatchObject({ isOn: true, isLive: false });
  wait();
  mockFocus = true;
  rerender();
  expect(result.current).toMatchObject({ isLive: true, notice: null });

  const hidden = jest.spyOn(document, 'hidden', 'get');
  const turn = (isHidden: boolean) =>
    act(async () => {
      hidden.mockReturnValue(isHidden);
      document.dispatchEvent(new Event('visibilitychange'));
    });
  await turn(true);
  wait();
  await turn(false);
  expect(result.current).toMatchObject({ session: null, isOn: false, notice: 'away' });
});

test('places that waited for a network go out as soon as there is one', async () => {
  const send = jest.spyOn(apiClient, 'sendLivePositions').mockRejectedValue(new Error('offline'));
  const { result } = renderHook(useLiveSharing);
  await act(async () => result.current.toggle());
  act(() => appStore.getState().setIsOnline(false));
  const fix = { latitude: 50, longitude: 15, accuracy: 5, speed: null, timestamp: Date.now() };
  liveMapBroadcaster.submit(fix, { distanceMetres: null, elapsedSeconds: null });
  await waitFor(() => expect(result.current).toMatchObject({ lastError: 'network' }));
  send.mockResolvedValue(null);
  act(() => appStore.getState().setIsOnline(true));
  const isSent = () => expect(result.current).toMatchObject({ lastError: null, bufferedPoints: 0 });
  // By itself it would try again after ten seconds.
  await waitFor(isSent, { timeout: 5000 });
});
