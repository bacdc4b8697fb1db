import { useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';

/**
 * Whether the set-up wizard shows. It opens for a roster that is still empty, at most once a sign-in,
 * and stays until it has ended: the athlete made in it must not close it.
 */
export function useSetupStage() {
  const isSignedIn = useStore((state) => state.isAuthenticated);
  const isDue = useStore(
    ({ user, needsSetupWizard, athletes }) =>
      user?.email_verified !== false &&
      needsSetupWizard &&
      athletes.every((athlete) => athlete.is_guest),
  );
  const isRosterKnown = useStore((state) => state.isInitialSyncComplete);
  const [stage, setStage] = useState<'closed' | 'open' | 'ended'>('closed');
  const mayOpen = isSignedIn && isDue && stage === 'closed';
  if (!isSignedIn && stage !== 'closed') setStage('closed');
  if (mayOpen && isRosterKnown) setStage('open');
  return {
    /** The first sync may still bring the user's athletes. */
    isUndecided: mayOpen && !isRosterKnown,
    isInSetup: stage === 'open',
    endSetup: () => {
      logger.debug('[RootNavigator] Setup wizard dismissed');
      setStage('ended');
      useStore.getState().setNeedsSetupWizard(false);
    },
  };
}
