import { useStore } from '@/data/store/useStore';
import { sameSession } from '@/server/auth/sameSession';
import type { HealthSettings } from '../model/healthSettings';

/**
 * Asked again at each write: between the reading and the writing the user may have signed out, withdrawn the
 * consent or switched the import off.
 */
export function importWish(consent: 'health_data' | 'cycle_data' = 'health_data') {
  const isSignedIn = sameSession();
  return ({ health_enabled }: Partial<HealthSettings>): boolean => {
    const { hasHealthConsent, hasCycleConsent } = useStore.getState();
    const isAllowed = hasHealthConsent() && (consent === 'health_data' || hasCycleConsent());
    return isSignedIn() && isAllowed && health_enabled === true;
  };
}
