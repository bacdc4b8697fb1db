import { act, screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { ToastLayer, ToastProvider, useOptionalToast, useToast } from './ToastProvider';

let showToast: ReturnType<typeof useToast>['showToast'];

function Screen() {
  showToast = useToast().showToast;
  return null;
}

const show = (...toast: Parameters<typeof showToast>) => act(() => showToast(...toast));
/** In steps, since a toast's next timer starts with the render that follows the one before. */
const wait = (milliseconds: number) => {
  for (let step = 0; step < milliseconds; step += 100) act(() => jest.advanceTimersByTime(100));
};
const shown = () => screen.queryAllByRole('alert').map((toast) => toast.textContent);

afterEach(() => jest.useRealTimers());

test.each([
  { when: 'shows', secondAfter: 1000 },
  { when: 'fades out', secondAfter: 3100 },
])('a toast that comes while another one $when has its own full time', async ({ secondAfter }) => {
  await renderInApp(
    <ToastProvider>
      <Screen />
    </ToastProvider>,
  );
  jest.useFakeTimers();
  show('info', 'First');
  wait(secondAfter);
  expect(shown()).toEqual(['First']);

  show('warning', 'Second', 8000);
  expect(shown()).toEqual(['Second']);
  wait(8100);
  expect(shown()).toEqual(['Second']);
  wait(100);
  expect(shown()).toEqual([]);
});

test('the latest open modal shows the toast, and the screen below it when all have closed', async () => {
  const app = (...modals: string[]) => (
    <ToastProvider>
      <Screen />
      {modals.map((name) => (
        <div key={name} data-testid={name}>
          <ToastLayer />
        </div>
      ))}
    </ToastProvider>
  );
  const { rerender } = await renderInApp(app('form'));
  show('error', 'Failed to save');
  rerender(app('form', 'question'));
  expect(shown()).toHaveLength(1);
  expect(screen.getByTestId('question').textContent).toBe('Failed to save');
  rerender(app('form'));
  expect(screen.getByTestId('form').textContent).toBe('Failed to save');
  rerender(app());
  expect(shown()).toEqual(['Failed to save']);
});

test('without a provider only the optional hook can be used', async () => {
  await expect(renderInApp(<Screen />)).rejects.toThrow(
    'useToast must be used within a ToastProvider',
  );

  const warn = jest.spyOn(console, 'warn').mockImplementation();
  function Background() {
    useOptionalToast().showToast('success', 'Plan completed');
    return null;
  }
  await renderInApp(<Background />);
  expect(warn.mock.calls.flat().join()).toContain('message dropped: Plan completed');
  warn.mockRestore();
});
