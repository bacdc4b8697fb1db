import { useRef, useState } from 'react';
import { type FailureText, orTell } from '../orTell';

export interface OneAtATime {
  isBusy: boolean;
  /** As `orTell`, but does nothing while something else runs. */
  run: (logLine: string, text: FailureText, work: () => Promise<unknown>) => Promise<boolean>;
}

export function useOneAtATime(): OneAtATime {
  const [isBusy, setIsBusy] = useState(false);
  // Two quick taps see the same `isBusy`.
  const isRunning = useRef(false);
  const run: OneAtATime['run'] = async (...task) => {
    if (isRunning.current) return false;
    isRunning.current = true;
    setIsBusy(true);
    const isDone = await orTell(...task);
    isRunning.current = false;
    setIsBusy(false);
    return isDone;
  };
  return { isBusy, run };
}
