import { useEffect, useState } from 'react';

/** The seconds left of a wait, and how to begin one. They go on while the app is in the background. */
export function useCountdown(): [seconds: number, start: (seconds: number) => void] {
  const [{ now, end }, setWait] = useState({ now: 0, end: 0 });
  const seconds = Math.max(0, Math.ceil((end - now) / 1000));
  useEffect(() => {
    if (now >= end) return;
    const timer = setTimeout(() => setWait({ now: Date.now(), end }), 1000);
    return () => clearTimeout(timer);
  }, [now, end]);
  const start = (wait: number) => {
    const begin = Date.now();
    setWait({ now: begin, end: begin + wait * 1000 });
  };
  return [seconds, start];
}
