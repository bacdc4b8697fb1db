import { useEffect, useState } from 'react';
import { onForegroundChange } from '@/platform/appForeground';
import { toDateString } from '@/shared/days';

const CHECK_EVERY_MS = 60_000;

/** Today's day key, also after a midnight with the screen open or a week in the background. */
export function useToday(): string {
  const [today, setToday] = useState(() => toDateString(new Date()));
  useEffect(() => {
    const renew = () => setToday(toDateString(new Date()));
    const timer = setInterval(renew, CHECK_EVERY_MS);
    const stopListening = onForegroundChange(renew);
    return () => {
      clearInterval(timer);
      stopListening();
    };
  }, []);
  return today;
}
