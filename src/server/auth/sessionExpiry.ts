import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { dropDialogs, showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { closeSyncQuestions } from '@/shared/syncQuestions';
import { apiClient } from '../apiClient';
import type { SessionEnd } from '../apiRequests';
import { sameSession } from './sameSession';

const LAUNCH_GRACE_MS = 20_000;
const MAX_GRACE_401S = 3;

/**
 * Tells a session that has ended from a refusal in passing. Only a token that the server refuses once
 * more, when asked about nothing else, signs the user out; whoever is offline stays signed in.
 */
export abstract class SessionExpiry {
  /** The grace window: so soon after it opened, the first refusals say nothing. */
  private restoredAt = 0;
  private graceSwallowed = 0;
  private verificationInFlight: Promise<void> | null = null;
  private laterLook?: ReturnType<typeof setTimeout>;

  noteAppForegrounded(): void {
    if (useStore.getState().isAuthenticated) this.armSessionGrace();
  }

  /** Nobody can sign in to the account again: nothing of it may stay on the device. */
  protected abstract forgetAccount(): Promise<void>;

  /** As after a sign-out here. */
  protected abstract forgetUser(): Promise<void>;

  /** Asks the server. Answers whether the session has ended, and with it the sign-in here. */
  async endExpiredSession(): Promise<boolean> {
    const isSameSession = sameSession();
    const verdict = await apiClient.verifySession();
    if (verdict === 'valid' || verdict === 'unknown') return false;
    if (isSameSession()) this.end(verdict);
    return true;
  }

  protected armSessionGrace(): void {
    this.restoredAt = Date.now();
    this.graceSwallowed = 0;
  }

  /** For every refused token. Requests that are refused together share one verification. */
  protected async handleSessionExpired(): Promise<void> {
    if (!useStore.getState().user) {
      logger.debug('[AuthService] 401 received but user was not logged in, ignoring');
      return;
    }
    const elapsed = Date.now() - this.restoredAt;
    if (elapsed < LAUNCH_GRACE_MS && this.graceSwallowed < MAX_GRACE_401S) {
      this.graceSwallowed += 1;
      logger.warn(
        `[AuthService] 401 received ${elapsed}ms after the session began (${this.graceSwallowed}/${MAX_GRACE_401S}) — ignoring to avoid spurious logout`,
      );
      this.lookIntoItLater(LAUNCH_GRACE_MS - elapsed);
      return;
    }
    await this.verify();
  }

  /** It may have been the only request for hours, and somebody else may hold the device. */
  private lookIntoItLater(delay: number): void {
    const isSameSession = sameSession();
    clearTimeout(this.laterLook);
    this.laterLook = setTimeout(() => {
      if (isSameSession()) void this.verify();
    }, delay);
  }

  private verify(): Promise<void> {
    this.verificationInFlight ??= this.confirmExpiry().finally(() => {
      this.verificationInFlight = null;
    });
    return this.verificationInFlight;
  }

  private async confirmExpiry(): Promise<void> {
    const isSameSession = sameSession();
    const verdict = await apiClient.verifySession();
    if (!isSameSession()) return;
    if (verdict !== 'valid' && verdict !== 'unknown') {
      this.end(verdict);
      return;
    }
    logger.warn(`[AuthService] 401 not confirmed (session ${verdict}) — keeping session`);
    if (verdict === 'valid') this.armSessionGrace();
  }

  private end(verdict: SessionEnd): void {
    if (verdict === 'deleted') void this.forgetDeletedAccount();
    else if (verdict === 'signed_out') void this.signOutFromAfar();
    else this.expireSession();
  }

  /** The device may be lost: it keeps only what never reached the server. */
  private async signOutFromAfar(): Promise<void> {
    const isSameSession = sameSession();
    const isAllSent = await hasNothingOfItsOwn().catch(() => false);
    if (!isSameSession()) return;
    if (!isAllSent) return this.expireSession();
    dropDialogs();
    closeSyncQuestions();
    await this.forgetUser().catch((error) =>
      logger.error('[AuthService] Something of the user may be left:', error),
    );
    void promptReLogin();
  }

  private async forgetDeletedAccount(): Promise<void> {
    dropDialogs();
    closeSyncQuestions();
    try {
      await this.forgetAccount();
      showDialog({
        title: i18n.t('auth.accountDeletedTitle'),
        message: i18n.t('auth.accountDeleted'),
      });
    } catch (error) {
      logger.error('[AuthService] Something of the deleted account may be left:', error);
    }
  }

  /** The records and the queue stay: the next sign-in decides whose they are. */
  private expireSession(): void {
    logger.info('[AuthService] Session expired, clearing auth state immediately');
    apiClient.setToken(null);
    useStore.getState().clearAuthState();
    void storage.removeToken();
    dropDialogs();
    closeSyncQuestions();
    void promptReLogin();
  }
}

async function promptReLogin(): Promise<void> {
  const queue = await storage.getUnsentChanges().catch((error) => {
    logger.debug('[AuthService] Failed to count the pending changes:', error);
    return [];
  });
  const count = queue.length;
  showDialog({
    title: i18n.t('auth.sessionExpiredTitle'),
    message:
      count > 0 ? i18n.t('auth.sessionExpiredUnsaved', { count }) : i18n.t('auth.sessionExpired'),
    mustAnswer: true,
  });
}

/** What the server has refused stands nowhere else, either. */
async function hasNothingOfItsOwn(): Promise<boolean> {
  const waiting = [
    ...(await storage.getUnsentChanges()),
    ...(await storage.getConnectionActions()),
  ];
  return waiting.length === 0 && useStore.getState().refusedChanges.length === 0;
}
