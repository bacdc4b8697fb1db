import { useDeferredValue, useMemo } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { useToday } from '@/ui/hooks/useToday';
import { combineWithBoard } from '../../model/dryFireBoard';
import { useBookState, useCurrentTarget } from '../useRecorder';

/** Hits and shots of the day of the target in sight; may follow a frame behind the shot. */
export function Score({ style }: { style: StyleProp<TextStyle> }) {
  const today = useToday();
  const targets = useDeferredValue(useBookState((state) => state.targets));
  const day = useCurrentTarget(({ date = today }) => date);
  const { hits, shots } = useMemo(
    () => combineWithBoard(targets.filter(({ date = today }) => date === day)),
    [targets, day, today],
  );
  return <Text style={style}>{`${hits}/${shots}`}</Text>;
}
