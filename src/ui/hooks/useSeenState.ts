import { useIsFocused } from '@react-navigation/native';
import { useLayoutEffect, useRef } from 'react';
import { type AppState, useStore } from '@/data/store/useStore';

/**
 * Like `useStore`, but while another screen covers this one it stays as it was: each shot that falls
 * in the recorder changes the lists, and what nobody sees need not follow.
 */
export function useSeenState<Value>(select: (state: AppState) => Value): Value {
  const isSeen = useIsFocused();
  const held = useRef<{ value: Value }>(null);
  const value = useStore((state) => (isSeen || !held.current ? select(state) : held.current.value));
  useLayoutEffect(() => {
    held.current = { value };
  });
  return value;
}
