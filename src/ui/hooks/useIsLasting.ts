import { useEffect, useState } from 'react';

/** What is over sooner needs no word. */
const NOTICED_MS = 500;

/** Whether something has been going on for so long that the user wonders. */
export function useIsLasting(isOn: boolean, afterMs = NOTICED_MS): boolean {
  const [isLasting, setIsLasting] = useState(false);
  useEffect(() => {
    if (!isOn) return;
    const timer = setTimeout(() => setIsLasting(true), afterMs);
    return () => {
      clearTimeout(timer);
      setIsLasting(false);
    };
  }, [isOn, afterMs]);
  return isOn && isLasting;
}
