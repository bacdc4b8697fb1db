import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { User } from '@/features/account/model/user';
import { INITIAL_HEALTH_SYNC_STATUS } from '@/features/health/model/healthSyncStatus';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { apiClient } from '../apiClient';
import type { ApiError } from '../apiError';
import { markOfUser } from '../endpoints/athleteCalls';
import { findLoss } from '../sync/lostByServer';
import { tellUserLeft } from './userLeft';

const isSameAddress = (one: User, other: User) =>
  one.email.toLowerCase() === other.email.toLowerCase();

/** Which athlete the user is may have been said on another device, long ago. Coaches say it of theirs anew. */
async function keepMark({ id, my_athlete_id }: User): Promise<void> {
  const athletes = await storage.getAthletes();
  const own = athletes.find((each) => each.id === my_athlete_id && each.user_id === id);
  if (own) await storage.keepSentCall({ ...markOfUser(own.id), sentAt: new Date().toISOString() });
}

/**
 * Before somebody signs in: who comes back after an expired session finds their records and unsent
 * changes, anybody else finds nothing of the last user.
 */
export async function prepareDeviceFor(user: User): Promise<void> {
  const storedUser = await storage.getUser();
  if (storedUser?.id === user.id) return;
  if (storedUser && (await findLoss())) {
    if (isSameAddress(storedUser, user)) {
      // The server has lost the first account, and its user has registered again.
      await keepMark(storedUser);
      await storage.handOverRecords(storedUser.id, user.id);
      await storage.setLastUserId(user.id);
      return;
    }
    await askToDeleteLost();
  }
  tellUserLeft();
  appStore.getState().logout();
  appStore.setState({
    // A sign-out leaves these in the store.
    pendingConsentUpdates: [],
    showReConsentModal: false,
    pendingConsentRequest: null,
    suppressedConsentPrompts: [],
    sessionLibrary: [],
    sessionLibraryDeletes: [],
    failedPhotoUploads: 0,
    lastSyncErrorMessage: null,
    healthSyncStatus: INITIAL_HEALTH_SYNC_STATUS,
  });
  // A sign-out removes the user and the records, but leaves the device's settings.
  const lastUserId = storedUser?.id ?? (await storage.getLastUserId());
  if (lastUserId && lastUserId !== user.id) {
    logger.info('[AuthService] User switch, clearing the data of', lastUserId, 'for', user.id);
    await storage.clearAll({ includeDeviceLocal: true });
    const { handOverVideoProjects } = await import('@/features/video/model/videoProjectFile');
    await handOverVideoProjects(lastUserId, user.id);
    const { forgetStopwatchNotes } = await import(
      '@/features/tools/stopwatch/model/stopwatchStorage'
    );
    await forgetStopwatchNotes();
  }
  await storage.setLastUserId(user.id);
}

/** Fails, and signs out again, unless the records may go that perhaps nobody else has any more. */
async function askToDeleteLost(): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('auth.loginOverLostTitle'),
    message: t('auth.loginOverLostMessage'),
    confirmText: t('auth.loginAnyway'),
    isDestructive: true,
  });
  if (isSure) return;
  await apiClient.logout();
  throw { message: t('auth.loginGivenUp') } satisfies ApiError;
}
