import { fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { coverLastPress, holdsBackPress } from '@/platform/coverLastPress';
import { isHeldBack } from '@/platform/heldBackPresses';

/** One tap after the other, each so long after the one before. Answers which of them were held back. */
async function tap(...taps: { after: number; x: number; isCovered?: boolean }[]) {
  await render(<View testID="root" onStartShouldSetResponderCapture={holdsBackPress} />);
  const heldBack: boolean[] = [];
  for (const { after, x, isCovered } of taps) {
    clock += after;
    const nativeEvent = { pageX: x, pageY: 300, timestamp: clock };
    await fireEvent(screen.getByTestId('root'), 'startShouldSetResponderCapture', { nativeEvent });
    heldBack.push(isHeldBack());
    if (isCovered) coverLastPress();
  }
  return heldBack;
}

let clock = 0;
beforeEach(() => {
  clock += 10_000;
});

test.each([
  { what: 'three quick presses', taps: [0, 180, 180], heldBack: [false, false, false] },
  { what: 'a glove that touches twice', taps: [0, 90, 200], heldBack: [false, true, false] },
])('of $what $heldBack are held back', async ({ taps, heldBack }) => {
  expect(await tap(...taps.map((after) => ({ after, x: 100 })))).toEqual(heldBack);
});

test('what moved below a finger takes no tap there until a double one would be over', async () => {
  const first = { after: 1000, x: 100, isCovered: true };
  expect(await tap(first, { after: 250, x: 110 })).toEqual([false, true]);
  expect(await tap(first, { after: 250, x: 200 })).toEqual([false, false]);
  expect(await tap(first, { after: 450, x: 100 })).toEqual([false, false]);
});
