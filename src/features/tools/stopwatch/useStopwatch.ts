import { useIsFocused } from '@react-navigation/native';
import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { useKeptAwake } from '../useKeptAwake';
import { Stopwatch } from './model/stopwatch';
import { lapFigures } from './model/stopwatchState';

/** The device's stopwatch. Its ticks redraw only what reads `useElapsed`. */
export function useStopwatch() {
  const [stopwatch] = useState(() => new Stopwatch());
  const isSeen = useIsFocused();
  useEffect(() => (isSeen ? stopwatch.show() : undefined), [stopwatch, isSeen]);
  const { id, status, laps } = useSyncExternalStore(stopwatch.subscribe, stopwatch.getState);
  // Whoever has to unlock the phone first is late for the lap.
  useKeptAwake(isSeen && status === 'running');
  const isKept = useSyncExternalStore(stopwatch.subscribe, () => stopwatch.isKept);
  const figures = useMemo(() => lapFigures(laps), [laps]);
  return { stopwatch, sessionId: id, status, laps, isKept, ...figures };
}

/** In milliseconds, ten times a second. */
export function useElapsed(stopwatch: Stopwatch): number {
  return useSyncExternalStore(stopwatch.subscribe, () => stopwatch.elapsedMs);
}
