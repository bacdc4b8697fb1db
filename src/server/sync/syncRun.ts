import { useStore } from '@/data/store/useStore';
import { sameSession } from '../auth/sameSession';

/**
 * One run for one sign-in. Its answers may arrive after the user has signed out, or after another has
 * signed in: then nothing more is sent or merged.
 */
export class SyncRun {
  readonly userId = useStore.getState().user?.id;
  readonly isSignedIn = sameSession();
  /** The time limit has passed, and the caller has its result. */
  isCancelled = false;
  /** Changes that the server refused were set aside, and the user was told. */
  hasSetAside = false;
  /** Seconds, when the server has got too much for now. */
  retryAfter = 0;

  /** Starts the time limit anew: a long answer comes in parts. */
  prolong = (): void => {};

  isWanted = (): boolean => !this.isCancelled && this.isSignedIn();
}
