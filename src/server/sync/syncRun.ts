import { useStore } from '@/data/store/useStore';
import { sameSession } from '../auth/sameSession';
import { syncConfig } from './syncConfig';

/**
 * One run for one sign-in. Its answers may arrive after the user has signed out, or after another has
 * signed in: then nothing more is sent or merged.
 */
export class SyncRun {
  readonly userId = useStore.getState().user?.id;
  readonly isSignedIn = sameSession();
  /** The time limit has passed, and the caller has its result. */
  isCancelled = false;
  /** Requests and answers are kept small, so that each gets through in time. */
  isOnWeakNetwork = false;
  /** How many changes a request has at most: fewer once the server had no room for one. */
  batchSize: number = syncConfig.maxBatchSize;
  /** Those that are too large even alone wait here, so that the others can go. */
  leavesLargeOut = false;
  /** Changes that the server refused were set aside, and the user was told. */
  hasSetAside = false;
  /** Seconds, when the server has got too much for now. */
  retryAfter = 0;

  /** Starts the time limit anew, with each answer: more may follow. */
  prolong = (): void => {};

  isWanted = (): boolean => !this.isCancelled && this.isSignedIn();
}
