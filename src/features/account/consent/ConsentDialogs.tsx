import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { ConsentRequiredModal } from './ConsentRequiredModal';
import { InitialConsentCheckModal } from './InitialConsentCheckModal';
import { ReConsentModal } from './ReConsentModal';

/**
 * What the app asks a signed-in user about consents, wherever they are: one thing after the other.
 * Mounted once, above the navigation. A dialog keeps its ticks while the network is away, and no longer than that.
 */
export function ConsentDialogs() {
  const state = useStore(
    useShallow((state) => ({
      isAuthenticated: state.isAuthenticated,
      isOnline: state.isOnline,
      missing: state.missingRequiredConsents,
      updates: state.pendingConsentUpdates,
      isReConsentOpen: state.showReConsentModal,
      request: state.pendingConsentRequest,
    })),
  );
  const { isOnline, missing, updates, isReConsentOpen, request } = state;
  if (!state.isAuthenticated) return null;
  const isMissing = missing.length > 0;
  const isOutdated = !isMissing && isReConsentOpen && updates.length > 0;
  return (
    <>
      {isMissing && <InitialConsentCheckModal visible={isOnline} missingConsents={missing} />}
      {isOutdated && (
        <ReConsentModal
          visible={isOnline}
          updates={updates}
          onClose={() => useStore.getState().setShowReConsentModal(false)}
        />
      )}
      <ConsentRequiredModal request={isMissing || isOutdated ? null : request} />
    </>
  );
}
