import { useEffect } from 'react';
import { Platform } from 'react-native';

/** While it is on, a browser asks in its own words before a reload, or before the tab is closed. */
export function useReloadGuard(isOn: boolean): void {
  useEffect(() => {
    if (Platform.OS !== 'web' || !isOn) return;
    const ask = (event: BeforeUnloadEvent) => event.preventDefault();
    window.addEventListener('beforeunload', ask);
    return () => window.removeEventListener('beforeunload', ask);
  }, [isOn]);
}
