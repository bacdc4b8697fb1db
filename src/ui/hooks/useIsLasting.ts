import { useEffect, useState } from 'react';

/** What is over sooner needs no word. */
const NOTICED_MS = 500;

/** Whether something has been going on for so long that the user wonders. */
export function useIsLasting(isOn: boolean): boolean {
  const [isLasting, setIsLasting] = useState(false);
  useEffect(() => {
    if (!isOn) return;
    const timer = setTimeout(() => setIsLasting(true), NOTICED_MS);
    return () => {
      clearTimeout(timer);
      setIsLasting(false);
    };
  }, [isOn]);
  return isLasting;
}
