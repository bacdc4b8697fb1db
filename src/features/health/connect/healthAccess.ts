import { useStore } from '@/data/store/useStore';
import { healthConnect } from '@/platform/healthConnect';

/** Browsers have no health store. */
export const isHealthAvailable = !healthConnect.openFile;

/** Whether the user has still to allow something before anything can be imported. */
export const useHealthConsentNeeded = (): boolean =>
  useStore((state) => !state.hasHealthConsent() || !state.isHealthConnected());

/** Whether screens offer what the health store knows: in a browser, once a file stands for it. */
export function useHealthOffered(): boolean {
  const isNeeded = useHealthConsentNeeded();
  return isHealthAvailable || !isNeeded;
}
