import { act, screen } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { EmptyState } from '@/ui/components/EmptyState';
import { ConnectionBanner } from './ConnectionBanner';

const arriving = 'Your records are still arriving';

test('until the first synchronisation has ended, an empty list says that more follows', async () => {
  const { setAuthenticatedUser, setIsOnline, setIsSyncing, setLastSyncAt } = useStore.getState();
  await renderInApp(
    <>
      <EmptyState title="No shootings yet" />
      <ConnectionBanner />
    </>,
  );
  jest.useFakeTimers();
  const count = () => screen.queryAllByText(arriving).length;
  act(() => {
    setAuthenticatedUser(makeUser());
    setIsOnline(true);
    setLastSyncAt(null);
    setIsSyncing(true);
  });
  expect(count()).toBe(1);
  act(() => jest.advanceTimersByTime(2000));
  expect(count()).toBe(2);
  act(() => setLastSyncAt('2026-01-10T08:00:00.000Z'));
  expect(count()).toBe(0);
  jest.useRealTimers();
});
