import { useEffect, useState } from 'react';
import { steadyTime } from '@/features/tools/model/steadyTime';
import { keepAwake } from '@/platform/keepAwake';
import { planCountdownThenUp } from '../model/panelReadouts';

/** Down to the start, then up. It changes on the wall clock's seconds, and keeps the display on. */
export function useTrackClock(countdownSeconds: number) {
  const [startedAt, setStartedAt] = useState<number | null>(null);
  /** Else a run under way would count down to its start again. */
  const [steady] = useState(steadyTime);
  const [now, setNow] = useState(Date.now);
  const isRunning = startedAt !== null;

  useEffect(() => {
    if (!isRunning) return;
    let timer: ReturnType<typeof setTimeout>;
    const tick = () => {
      setNow(steady(Date.now()));
      timer = setTimeout(tick, 1000 - (Date.now() % 1000));
    };
    timer = setTimeout(tick, 1000 - (Date.now() % 1000));
    const letGo = keepAwake();
    return () => {
      clearTimeout(timer);
      letGo();
    };
  }, [isRunning, steady]);

  return {
    isRunning,
    plan: planCountdownThenUp(startedAt, countdownSeconds, now),
    start: () => {
      const at = steady(Date.now());
      setStartedAt(at);
      setNow(at);
    },
    stop: () => setStartedAt(null),
  };
}
