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

test('a button hears a bouncing glove once, also when the page was busy', () => {
  const heard = jest.fn();
  const button = document.createElement('button');
  document.body.append(button);
  button.addEventListener('click', heard);
  const clickAt = (time: number) => {
    const press = new MouseEvent('pointerdown', { clientX: 30, clientY: 500 });
    Object.defineProperty(press, 'timeStamp', { value: time });
    window.dispatchEvent(press);
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
  };
  for (const time of [10_000, 10_090, 10_180]) clickAt(time);
  expect(heard).toHaveBeenCalledTimes(2);
});
