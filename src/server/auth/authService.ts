import { loadDeviceSettings, loadShortLists, loadStoredData } from '@/data/loadStoredData';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import {
  type DeletionPreview,
  EMPTY_DELETION_PREVIEW,
  type OwnershipTransfer,
} from '@/features/account/model/deletionPreview';
import type { LoginResponse } from '@/features/account/model/loginResponse';
import type { User } from '@/features/account/model/user';
import { showLanguage } from '@/i18n';
import { isSupportedLanguage, type Language } from '@/i18n/languages';
import { askToKeepStorage } from '@/platform/askToKeepStorage';
import { logger } from '@/shared/logger';
import { apiClient } from '../apiClient';
import { INVALID_RESPONSE } from '../apiError';
import { API_URL } from '../apiSettings';
import { download, refusalOf } from '../documents/download';
import { getPendingProfilePrefs } from '../profilePreferences';
import { sessionHeaders } from '../requestHeaders';
import { syncManager } from '../syncManager';
import { fetchConsentStatus, refreshConsentStatus } from './consentStatus';
import { runFirstSync } from './firstSync';
import { prepareDeviceFor } from './prepareDevice';
import { sameSession } from './sameSession';
import { SessionExpiry } from './sessionExpiry';
import { tellUserLeft } from './userLeft';

/** Who is signed in on this device. What the server refuses reaches the caller as an `ApiError`. */
export class AuthService extends SessionExpiry {
  private signOut: Promise<void> | null = null;

  readonly refreshConsentStatus = refreshConsentStatus;

  /**
   * Restores the session of the last run, without the server; answers whether there was one. The
   * long lists are left to the caller.
   */
  async initialize(): Promise<boolean> {
    apiClient.setOnUnauthorized(() => void this.handleSessionExpired());
    try {
      const token = await storage.getToken();
      const user = await storage.getUser();
      if (!token || !user) {
        if (token) logger.warn('[AuthService] Token exists but no user data - inconsistent state');
        if (user) logger.warn('[AuthService] User data exists but no token - inconsistent state');
        logger.info('[AuthService] No valid session found');
        return false;
      }
      apiClient.setToken(token);
      useStore.getState().setAuthenticatedUser(user);
      this.armSessionGrace();
      await this.loadOfflineData(loadShortLists);
      return true;
    } catch (error) {
      logger.error('[AuthService] Initialize error:', error);
      return false;
    }
  }

  async loadOfflineData(load = loadStoredData): Promise<void> {
    try {
      await load();
    } catch (error) {
      logger.error('[AuthService] Load offline data error:', error);
    }
  }

  async login(email: string, password: string): Promise<User> {
    await this.signOutEnded();
    return this.finalizeLogin(await apiClient.login(email, password));
  }

  async completeTwoFactorChallenge(twoFactorToken: string, code: string): Promise<User> {
    await this.signOutEnded();
    return this.finalizeLogin(await apiClient.twoFactorChallenge(twoFactorToken, code));
  }

  /** Signs the new user in as well. */
  async register(
    name: string,
    email: string,
    password: string,
    language?: Language,
    birthDate?: string | null,
    parentEmail?: string | null,
    isConsentGiven?: boolean,
  ): Promise<void> {
    await apiClient.register(
      name,
      email,
      password,
      language,
      undefined,
      birthDate,
      parentEmail,
      isConsentGiven,
    );
    await this.login(email, password);
  }

  /** What has not reached the server is lost. */
  logout(): Promise<void> {
    return this.endSession(() => apiClient.logout());
  }

  async getDeletionPreview(): Promise<DeletionPreview> {
    return { ...EMPTY_DELETION_PREVIEW, ...(await apiClient.getAccountDeletionPreview()) };
  }

  async deleteAccount(password: string, transfers: OwnershipTransfer[] = []): Promise<void> {
    await apiClient.delete('/auth/account', {
      password,
      confirm_deletion: true,
      ownership_transfers: transfers.length > 0 ? transfers : undefined,
    });
    await this.forgetAccount();
    logger.info('[AuthService] Account deleted successfully');
  }

  protected forgetUser(clearing?: { includeDeviceLocal: boolean }): Promise<void> {
    return this.endSession(async () => apiClient.setToken(null), clearing);
  }

  protected async forgetAccount(): Promise<void> {
    await this.forgetUser({ includeDeviceLocal: true });
    const { forgetStopwatchNotes } = await import(
      '@/features/tools/stopwatch/model/stopwatchStorage'
    );
    const { deleteVideoProjectFile } = await import('@/features/video/model/videoProjectFile');
    await deleteVideoProjectFile();
    await forgetStopwatchNotes();
  }

  /** The user's data as the server keeps them. */
  async exportData(): Promise<object> {
    return JSON.parse(new TextDecoder().decode(await this.downloadData()));
  }

  /** The same as the bytes of a file, which may take longer than other requests. */
  async downloadData(): Promise<Uint8Array<ArrayBuffer>> {
    const headers = sessionHeaders(apiClient.getToken());
    const answer = await download(`${API_URL}/auth/export-data`, { headers });
    if (answer.status !== 200) throw refusalOf(answer, INVALID_RESPONSE);
    return answer.file;
  }

  private async finalizeLogin(answer: LoginResponse): Promise<User> {
    const { user, token, consent_updates_required: consentUpdates } = answer;
    syncManager.destroy();
    await prepareDeviceFor(user);
    await storage.setUser(user);
    await storage.setToken(token);
    await applyLanguage(user);
    await loadDeviceSettings();
    await this.loadOfflineData();
    useStore.getState().setAuthenticatedUser(user);
    this.armSessionGrace();
    void askToKeepStorage();

    const isSameSession = sameSession();
    try {
      await fetchConsentStatus();
      if (isSameSession() && consentUpdates?.length) {
        useStore.getState().setPendingConsentUpdates(consentUpdates);
      }
    } catch (error) {
      logger.warn('[AuthService] Failed to fetch consent settings:', error);
    }
    // The user may have signed out again by now.
    if (isSameSession()) {
      void syncManager.initialize();
      void runFirstSync();
    }
    return user;
  }

  /** The screens change at once, and the device is cleared even when the server is slow to answer. */
  private endSession(
    dropToken: () => Promise<void>,
    clearing?: { includeDeviceLocal: boolean },
  ): Promise<void> {
    const end = async () => {
      syncManager.destroy();
      tellUserLeft();
      useStore.getState().clearAuthState();
      const tokenDropped = dropToken();
      try {
        await storage.clearAll(clearing);
      } finally {
        useStore.getState().logout();
        await tokenDropped;
      }
    };
    this.signOut ??= end().finally(() => {
      this.signOut = null;
    });
    return this.signOut;
  }

  /** What is left of a sign-out would hit the session that begins now. */
  private async signOutEnded(): Promise<void> {
    await this.signOut?.catch(() => {});
  }
}

/** What was chosen here and not sent yet is newer than the account's. */
async function applyLanguage(user: User): Promise<void> {
  const { prefs } = await getPendingProfilePrefs(user.id);
  const language = prefs.language ?? user.language;
  if (!isSupportedLanguage(language)) return;
  try {
    await storage.setLanguage(language);
    await showLanguage(language);
  } catch (error) {
    logger.warn('[AuthService] Failed to apply account language:', error);
  }
}

export const authService = new AuthService();
