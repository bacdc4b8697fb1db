import { create } from 'zustand';
import { syncManager } from '@/server/syncManager';
import {
  checkAppVersion,
  clearVersionCache,
  type VersionCheckResult,
  versionResultFromUpgradeRequired,
} from '@/server/versionCheck';
import { logger } from '@/shared/logger';

/** Set while the server no longer serves this version: the app is covered until then. */
export const useRequiredUpdate = create<{ update: VersionCheckResult | null }>(() => ({
  update: null,
}));

function cover(update: VersionCheckResult | null): void {
  syncManager.isHeldBack = update !== null;
  useRequiredUpdate.setState({ update });
}

/** Answers whether the server still serves this version; it does when nobody can be asked. */
export async function isVersionServed(): Promise<boolean> {
  const result = await checkAppVersion();
  if (result.forceUpdate) logger.warn('[App] Force update required:', result);
  cover(result.forceUpdate ? result : null);
  return !result.forceUpdate;
}

/** Any request can be refused for it, long after the last check. */
export async function requireUpdate(
  refusal: Parameters<typeof versionResultFromUpgradeRequired>[0],
): Promise<void> {
  // The last check may have said more than a refusal does: that the store's copy is needed.
  if (useRequiredUpdate.getState().update) return;
  logger.warn('[App] Server refused the request: app version below minimum', refusal);
  cover(versionResultFromUpgradeRequired(refusal));
  // An answer from before would take the dialog away again.
  await clearVersionCache();
}
