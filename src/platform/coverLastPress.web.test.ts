import { waitFor } from '@testing-library/react';
import { coverLastPress } from './coverLastPress.web';

test('a button that appears under the finger is covered for a moment', async () => {
  const button = document.createElement('button');
  document.body.append(button);
  document.elementFromPoint = () => button;
  const press = new MouseEvent('pointerdown', { clientX: 300, clientY: 50 });
  // Jest's events have a clock of their own.
  Object.defineProperty(press, 'timeStamp', { value: performance.now() });
  window.dispatchEvent(press);
  coverLastPress();
  await Promise.resolve();
  const { left, top, width, height } = (button.nextElementSibling as HTMLElement).style;
  expect([left, top, width, height]).toEqual(['260px', '10px', '80px', '80px']);
  await waitFor(() => expect(button.nextElementSibling).toBeNull());
});
