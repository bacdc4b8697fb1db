import { getInstaller } from '@/platform/deviceInfo';
import { keyValueStore } from '@/platform/keyValueStore';
import { openAddress } from '@/platform/openAddress';
import { APP_VERSION } from '@/shared/config';
import { getAppStoreUrl } from '@/shared/legalLinks';
import { logger } from '@/shared/logger';
import { apiClient } from './apiClient';
import type { ApiError } from './apiError';

/** What the server thinks of this version of the app. */
export interface VersionCheckResult {
  currentVersion: string;
  minimumVersion: string;
  latestVersion: string;
  /** The server no longer serves this version. */
  forceUpdate: boolean;
  updateAvailable: boolean;
  /** A store listing, or empty. */
  updateUrl: string;
  apkUrl: string | null;
  /** Copies that were installed from elsewhere must move to the store. */
  requirePlayInstall: boolean;
  message: string | null;
  releaseNotes: string | null;
  lastCheckedAt: number;
  /** Whether newer versions are offered at all. */
  enabled: boolean;
}

// Not one of the storage service's keys: the answer outlives a sign-out.
const CACHE_KEY = '@version_check_cache';
const FRESH_MS = 60 * 60 * 1000;
const USABLE_MS = 24 * FRESH_MS;

/**
 * What a server leaves out it doesn't know, and the rest counts all the same: a copy that may not be used has to stop.
 * Zod would say this in fewer words, but it is a tenth of all that a start loads.
 */
function readServed(answer: unknown): Omit<VersionCheckResult, 'currentVersion' | 'lastCheckedAt'> {
  const served = answer as Record<string, unknown>;
  if (typeof served.force_update !== 'boolean') throw new Error('No answer about versions');
  const text = (name: string) => (typeof served[name] === 'string' ? served[name] : null);
  return {
    minimumVersion: text('minimum_version') ?? APP_VERSION,
    latestVersion: text('latest_version') ?? APP_VERSION,
    forceUpdate: served.force_update,
    updateAvailable: served.update_available === true,
    updateUrl: text('update_url') ?? '',
    apkUrl: text('apk_url'),
    requirePlayInstall: served.require_play_install === true,
    message: text('message'),
    releaseNotes: text('release_notes'),
    enabled: served.enabled !== false,
  };
}

const unknownAnswer = (): VersionCheckResult => ({
  currentVersion: APP_VERSION,
  minimumVersion: '1.0.0',
  latestVersion: APP_VERSION,
  forceUpdate: false,
  updateAvailable: false,
  updateUrl: '',
  apkUrl: null,
  requirePlayInstall: false,
  message: null,
  releaseNotes: null,
  lastCheckedAt: Date.now(),
  enabled: true,
});

/** Never fails: without an answer an older one counts, for a day, or none is needed. */
export async function checkForUpdates(force = false): Promise<VersionCheckResult> {
  if (!force) {
    const cached = await cachedWithin(FRESH_MS);
    if (cached) return cached;
  }
  try {
    const result: VersionCheckResult = {
      ...readServed(await apiClient.get('/app/version')),
      currentVersion: APP_VERSION,
      lastCheckedAt: Date.now(),
    };
    await keep(result);
    return result;
  } catch (error) {
    // Most often there is just no network.
    logger.debug('[VersionCheck] Failed to check version:', error);
    return (await cachedWithin(USABLE_MS)) ?? unknownAnswer();
  }
}

export const checkAppVersion = () => checkForUpdates(false);

/** From the body of a 426 answer, which any request can draw. */
export function versionResultFromUpgradeRequired(refusal: Partial<ApiError>): VersionCheckResult {
  const minimumVersion = refusal.minimum_version || APP_VERSION;
  return {
    ...unknownAnswer(),
    minimumVersion,
    latestVersion: minimumVersion,
    forceUpdate: true,
    updateAvailable: true,
    updateUrl: refusal.update_url || '',
    apkUrl: refusal.apk_url || null,
    message: refusal.message || null,
  };
}

export async function clearVersionCache(): Promise<void> {
  try {
    await keyValueStore.removeItem(CACHE_KEY);
  } catch (error) {
    logger.error('[VersionCheck] Failed to clear cache:', error);
  }
}

/** Without an address the listing in the app's own store is opened. */
export async function openStore(url = getAppStoreUrl()): Promise<void> {
  if (!url) {
    logger.warn('[VersionCheck] No store URL configured for this platform');
    return;
  }
  if (!(await openAddress(url))) logger.warn('[VersionCheck] Cannot open URL:', url);
}

/** A copy that nobody can tell about is never asked to move. */
export async function wasInstalledFromPlay(): Promise<boolean> {
  try {
    return (await getInstaller()) === 'com.android.vending';
  } catch (error) {
    logger.warn('[installSource] Could not read the installer package:', error);
    return true;
  }
}

async function keep(result: VersionCheckResult): Promise<void> {
  try {
    await keyValueStore.setItem(CACHE_KEY, JSON.stringify({ result, cachedAt: Date.now() }));
  } catch (error) {
    logger.error('[VersionCheck] Failed to cache result:', error);
  }
}

/** An update of the app makes the answer worthless. */
async function cachedWithin(age: number): Promise<VersionCheckResult | null> {
  try {
    const text = await keyValueStore.getItem(CACHE_KEY);
    if (!text) return null;
    const { result, cachedAt } = JSON.parse(text);
    const isUsable = result.currentVersion === APP_VERSION && Date.now() - cachedAt <= age;
    return isUsable ? result : null;
  } catch (error) {
    logger.error('[VersionCheck] Failed to read cache:', error);
    return null;
  }
}
