import { NavigationContext } from '@react-navigation/native';
import { act, renderHook } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { useQuickLog } from './useQuickLog';

afterEach(() => jest.useRealTimers());

test.each([
  { what: 'saved after midnight has the hour of its opening', day: '2026-01-10', time: '23:58' },
  { what: 'of an earlier day has no hour', day: '2026-01-08', time: null },
])('a quick log $what', async ({ day, time }) => {
  jest.useFakeTimers({ now: new Date(2026, 0, 10, 23, 58), advanceTimers: true });
  await startAnew();
  useStore.getState().setUser(makeUser());
  useStore.getState().setIsOnline(false);
  const { result } = renderHook(() => useQuickLog('ida', day), {
    wrapper: ({ children }) => (
      <NavigationContext value={{ goBack: jest.fn() } as never}>
        <ToastProvider>{children}</ToastProvider>
      </NavigationContext>
    ),
  });
  jest.setSystemTime(new Date(2026, 0, 11, 0, 3));
  await act(() => result.current.save());
  expect(await storage.getDiaryEntries()).toMatchObject([{ entry_date: day, entry_time: time }]);
});
