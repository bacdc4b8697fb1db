import { useEffect, useState } from 'react';
import { onForegroundChange } from '@/platform/appForeground';
import { toDateString } from '@/shared/days';

const MINUTE_MS = 60_000;

/** Today's day key, also after a midnight with the screen open or a week in the background. */
export function useToday(): string {
  const [today, setToday] = useState(() => toDateString(new Date()));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const renew = () => {
      setToday(toDateString(new Date()));
      clearTimeout(timer);
      // On the full minute, so that nothing calls the new day "tomorrow" after midnight.
      timer = setTimeout(renew, MINUTE_MS - (Date.now() % MINUTE_MS));
    };
    renew();
    const stopListening = onForegroundChange(renew);
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, []);
  return today;
}
