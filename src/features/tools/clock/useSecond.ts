import { useEffect, useState } from 'react';
import { onSeconds } from './model/onSeconds';

/** The device's time in milliseconds, anew on each whole second. */
export function useSecond(): number {
  const [second, setSecond] = useState(Date.now);
  useEffect(() => onSeconds(0, setSecond), []);
  return second;
}
