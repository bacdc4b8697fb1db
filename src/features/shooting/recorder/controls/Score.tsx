import { useDeferredValue, useMemo } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { combineWithBoard } from '../../model/dryFireBoard';
import { useBookState } from '../useRecorder';

/** Hits and shots of all open targets; may follow a frame behind the shot. */
export function Score({ style }: { style: StyleProp<TextStyle> }) {
  const targets = useDeferredValue(useBookState((state) => state.targets));
  const { hits, shots } = useMemo(() => combineWithBoard(targets), [targets]);
  return <Text style={style}>{`${hits}/${shots}`}</Text>;
}
