/*
 * Mounts three layers that each register a handler, then presses Escape and reads who was asked,
 * in order. A handler that gives true ends the round; false passes the press on to the layer
 * mounted before.
 */
import { fireEvent, render } from '@testing-library/react';
import { useBackAction } from './useBackAction';

test('the latest handler is asked first and may leave the action to those before', () => {
  const asked: string[] = [];
  function Layer({ name, goesBack }: { name: string; goesBack: boolean }) {
    useBackAction(() => {
      asked.push(name);
      return goesBack;
    });
    return null;
  }
  const layers = (top: boolean) => (
    <>
      <Layer name="root" goesBack />
      <Layer name="screen" goesBack />
      {top && <Layer name="overlay" goesBack={false} />}
    </>
  );
  const { rerender, unmount } = render(layers(true));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  // The overlay declines and the screen accepts, so the root is never reached. `splice(0)` also
  // empties the list for the next press.
  expect(asked.splice(0)).toEqual(['overlay', 'screen']);

  // A held key goes back one step only.
  fireEvent.keyDown(document.body, { key: 'Escape', repeat: true });
  rerender(layers(false));
  fireEvent.keyDown(document.body, { key: 'Escape' });
  // A single entry shows that the repeated press asked nobody and that the removed overlay is no
  // longer registered.
  expect(asked.splice(0)).toEqual(['screen']);

  unmount();
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(asked).toEqual([]);
});
