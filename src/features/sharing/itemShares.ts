import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { apiClient } from '@/server/apiClient';
import { isApiError } from '@/server/apiError';
import type { ShareRow } from '@/server/endpoints/sharingCalls';
import { sendNewRecord } from '@/server/sendNewRecord';
import { tellFailure, tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { SharePermission } from '@/shared/records';
import { haptics } from '@/ui/haptics';
import { orTell } from '@/ui/orTell';
import type { ItemToShare, PendingShare, SharedUser, ShareToken, TeamReader } from './model/shares';

// Who else sees an item. Only the server knows, and only it can change anything.

const kinds = {
  athlete: {
    list: 'athletes',
    getShares: apiClient.getAthleteShares,
    share: apiClient.shareAthlete,
    unshare: apiClient.unshareAthlete,
  },
  event: {
    list: 'events',
    getShares: apiClient.getEventShares,
    share: apiClient.shareEvent,
    unshare: apiClient.unshareEvent,
  },
  team: {
    list: 'teams',
    getShares: apiClient.getTeamShares,
    share: apiClient.shareTeam,
    unshare: apiClient.unshareTeam,
  },
  equipment: {
    list: 'equipment',
    getShares: apiClient.getEquipmentShares,
    share: apiClient.shareEquipment,
    unshare: apiClient.unshareEquipment,
  },
} as const;

export const isNotFound = (error: unknown) => isApiError(error) && error.status === 404;

/** Without a network nothing here can be changed, and the user reads so at once. */
export function isOnlineOrTell(): boolean {
  const { isOnline } = useStore.getState();
  if (!isOnline) tellFailure(i18n.t('sync.offlineFeatureUnavailable'));
  return isOnline;
}

/** All who see an item besides its owner. */
export interface Readers {
  users: SharedUser[];
  throughTeams: TeamReader[];
  /** Somebody has restricted the sharing: for the moment none of them sees anything. */
  isWithheld: boolean;
}

export async function loadReaders({ type, itemId }: ItemToShare): Promise<Readers> {
  try {
    const answer = await kinds[type].getShares(itemId);
    const { data, through_teams: throughTeams = [], is_withheld: isWithheld = false } = answer;
    return { users: (data ?? []).map(toSharedUser), throughTeams, isWithheld };
  } catch (error) {
    // What only this device knows is shared with nobody.
    if (isNotFound(error)) return { users: [], throughTeams: [], isWithheld: false };
    throw error;
  }
}

export const loadSharedUsers = async (item: ItemToShare) => (await loadReaders(item)).users;

const toSharedUser = (row: ShareRow): SharedUser => ({
  id: row.id,
  user_id: row.shared_with_user_id,
  email: row.shared_with_email ?? '',
  name: row.shared_with_name ?? '',
  permission: row.permission,
});

export async function loadInvitations({ type, itemId }: ItemToShare): Promise<PendingShare[]> {
  try {
    return (await apiClient.getPendingShares(type, itemId)).data ?? [];
  } catch (error) {
    if (isNotFound(error)) return [];
    throw error;
  }
}

export const changePermission = (
  { type, itemId }: ItemToShare,
  { email }: SharedUser,
  permission: SharePermission,
) => kinds[type].share(itemId, email, permission);

export const removeAccess = ({ type, itemId }: ItemToShare, { user_id }: SharedUser) =>
  kinds[type].unshare(itemId, user_id);

/** Tells how it went, and whether the item is shared now. */
export async function shareWith(
  item: ItemToShare,
  typedEmail: string,
  permission: SharePermission,
): Promise<{ email: string; name?: string } | null> {
  const { t } = i18n;
  if (!isOnlineOrTell()) return null;
  const { type, itemId, itemName } = item;
  const email = typedEmail.trim();
  if (!isEmailAddress(email)) {
    tellFailure(t(email ? 'share.invalidEmail' : 'share.enterEmail'));
    return null;
  }
  let name: string | undefined;
  const isShared = await orTell('[Sharing] Share failed:', 'share.error', async () => {
    await sendNewRecord(kinds[type].list, itemId);
    const { data } = await kinds[type].share(itemId, email, permission);
    name = data?.shared_with_name ?? undefined;
    logger.info('[Sharing] Shared successfully:', { type, itemId, permission });
    haptics.success();
    tellSuccess(t('share.success', { email, name: itemName }));
  });
  return isShared ? { email, name } : null;
}

const isEmailAddress = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

/** For the next time. The item is shared already, whatever becomes of this. */
export async function rememberRecipient(recipient: {
  email: string;
  name?: string;
}): Promise<void> {
  try {
    await storage.addRecentShareEmail(recipient.email, recipient.name);
  } catch (error) {
    logger.error('[Sharing] Failed to remember an address:', error);
  }
}

/** Whoever scans or types it has the item. */
export async function createShareCode(
  { type, itemId }: ItemToShare,
  permission: SharePermission,
): Promise<ShareToken> {
  await sendNewRecord(kinds[type].list, itemId);
  return (await apiClient.createShareToken(type, itemId, permission)).data;
}
