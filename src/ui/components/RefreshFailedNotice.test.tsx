import { act, fireEvent, screen } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { renderInApp } from '@/testing/render';
import { useRefreshFailedNotice } from '@/ui/hooks/useRefreshFailedNotice';
import { RefreshFailedNotice } from './RefreshFailedNotice';

let notice: ReturnType<typeof useRefreshFailedNotice>;

function Screen() {
  notice = useRefreshFailedNotice();
  return <RefreshFailedNotice {...notice} />;
}

const show = () => act(() => notice.show());
const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
const shown = () => screen.queryByRole('alert')?.textContent;

beforeEach(async () => {
  useStore.getState().setIsOnline(true);
  await renderInApp(<Screen />);
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('each failure shows the strip for the full time', () => {
  expect(shown()).toBeUndefined();
  show();
  wait(4000);
  show();
  wait(4999);
  expect(shown()).toContain('Could not refresh');
  wait(1);
  expect(shown()).toBeUndefined();
});

test('the strip follows the connection until it is dismissed', () => {
  show();
  act(() => useStore.getState().setIsOnline(false));
  expect(shown()).toContain('You are offline');
  fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }));
  expect(shown()).toBeUndefined();
});
