import { act, renderHook } from '@testing-library/react-native';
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

async function renderGestures() {
  const heard: unknown[] = [];
  const { result } = await renderHook(() =>
    useFrameGestures({
      controller: {
        index: 5,
        navRange: { start: 0, end: 10 },
        goTo: (frame: number) => heard.push(frame),
      } as unknown as FrameController,
      width: 300,
      isDrawing: false,
      onScrub: (isScrubbing) => heard.push(isScrubbing ? 'scrub' : 'end'),
      onTap: () => heard.push('tap'),
      onTwoFingerTap: () => heard.push('undo'),
    }),
  );
  return { gestures: () => result.current, heard };
}

const rest = [0, 0];
test.each([
  { name: 'one that taps', moves: [], told: 'tap' },
  { name: 'one that swipes down', moves: [[0], [60]], told: undefined },
  { name: 'two that rest and lift', moves: [rest], told: 'undo' },
  { name: 'two that slip a little', moves: [rest, [3, -4]], told: 'undo' },
  { name: 'a short pinch', moves: [rest, [-20, 20], [-96, 96]], told: undefined },
])('fingers on a film, $name: $told', async ({ moves, told }) => {
  const { gestures, heard } = await renderGestures();
  const { taps } = gestures();
  taps.onResponderGrant(touchEvent(0));
  // The second finger comes without a movement.
  if (moves.length > 0) taps.onResponderStart(touchEvent(...moves[0]!));
  for (const moved of moves.slice(1)) taps.onResponderMove(touchEvent(...moved));
  taps.onResponderRelease();
  expect(heard).toEqual(told ? [told] : []);
});

const finger = (pageX: number, pageY: number) => {
  const touch = { identifier: '0', pageX, pageY };
  return { nativeEvent: { ...touch, touches: [touch] } } as unknown as GestureResponderEvent;
};

test('only a finger that goes sideways scrubs, and keeps the page from scrolling then', async () => {
  const { gestures, heard } = await renderGestures();
  const { taps, drags } = gestures();
  // On a button that lies on the picture.
  expect(drags.onMoveShouldSetResponder(finger(100, 0))).toBe(false);
  taps.onResponderGrant(finger(100, 0));
  expect(drags.onMoveShouldSetResponder(finger(102, 30))).toBe(false);
  expect(drags.onMoveShouldSetResponder(finger(110, 0))).toBe(true);
  taps.onResponderTerminate();
  await act(() => expect(drags.onResponderGrant()).toBe(true));
  await act(() => drags.onResponderMove(finger(190, 0)));
  // Further down it goes half as far.
  await act(() => drags.onResponderMove(finger(220, 60)));
  await act(() => drags.onResponderRelease());
  expect(heard).toEqual(['scrub', 8, 7, 'end']);
});
