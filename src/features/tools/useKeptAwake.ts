import { useEffect } from 'react';
import { keepAwake } from '@/platform/keepAwake';

/** Nobody touches a phone that stands in the snow: without this its display goes off. */
export function useKeptAwake(isNeeded: boolean): void {
  useEffect(() => (isNeeded ? keepAwake() : undefined), [isNeeded]);
}
