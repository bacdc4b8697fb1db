import { renderHook } from '@testing-library/react-native';
import type { GestureResponderEvent } from 'react-native';
import type { FrameController } from '../engine/useFrameSource';
import { useFrameGestures } from './useFrameGestures';

/** Fingers side by side, each so far from where it came down. */
const touchEvent = (...moved: number[]) => {
  const touches = moved.map((pageY, index) => ({
    identifier: String(index),
    pageX: 100 * index,
    pageY,
  }));
  return { nativeEvent: { ...touches[0], touches } } as unknown as GestureResponderEvent;
};

const rest = [0, 0];
test.each([
  { name: 'one that taps', moves: [], told: 'tap' },
  { name: 'two that rest and lift', moves: [rest], told: 'undo' },
  { name: 'two that slip a little', moves: [rest, [3, -4]], told: 'undo' },
  { name: 'a short pinch', moves: [rest, [-20, 20], [-96, 96]], told: undefined },
])('fingers on a film, $name: $told', async ({ moves, told }) => {
  const heard: string[] = [];
  const { result } = await renderHook(() =>
    useFrameGestures({
      controller: { index: 0, navRange: { start: 0, end: 9 } } as unknown as FrameController,
      width: 300,
      isDrawing: false,
      onScrub: () => heard.push('scrub'),
      onTap: () => heard.push('tap'),
      onTwoFingerTap: () => heard.push('undo'),
    }),
  );
  const { gestures } = result.current;
  gestures.onResponderGrant(touchEvent(0));
  // The second finger comes without a movement.
  if (moves.length > 0) gestures.onResponderStart?.(touchEvent(...rest));
  for (const moved of moves.slice(1)) gestures.onResponderMove(touchEvent(...moved));
  gestures.onResponderRelease();
  expect(heard).toEqual(told ? [told] : []);
});
