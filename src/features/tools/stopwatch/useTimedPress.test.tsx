import { renderHook } from '@testing-library/react';
import type { GestureResponderEvent } from 'react-native';
import { useTimedPress } from './useTimedPress';

const touch = { nativeEvent: {} } as GestureResponderEvent;

test('a press counts from its own finger, never from one that slid off the button', () => {
  const times: number[] = [];
  const { result } = renderHook(() => useTimedPress((at) => times.push(at)));
  const clock = jest.spyOn(Date, 'now');
  const at = (time: number, act: () => void) => {
    clock.mockReturnValue(time);
    act();
  };
  const { onPressIn, onPressOut, onPress } = result.current;
  at(100_000, () => onPressIn(touch));
  at(100_080, onPressOut);
  at(100_090, onPress);
  at(200_000, () => onPressIn(touch));
  at(200_080, onPressOut);
  // A key, later.
  at(260_000, onPress);
  expect(times).toEqual([100_000, 260_000]);
});
