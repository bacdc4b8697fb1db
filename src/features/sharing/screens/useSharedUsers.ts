import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { TextKey } from '@/i18n/textKey';
import { apiClient } from '@/server/apiClient';
import { confirm } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { SharePermission } from '@/shared/records';
import { orTell } from '@/ui/orTell';
import {
  changePermission,
  isNotFound,
  isOnlineOrTell,
  loadInvitations,
  loadSharedUsers,
  removeAccess,
} from '../itemShares';
import type { ItemToShare, PendingShare, SharedUser } from '../model/shares';

interface Access {
  users: SharedUser[];
  invitations: PendingShare[];
}

/** Who has access to an item and who is invited to it, with what can be done about it. */
export function useSharedUsers(item: ItemToShare) {
  const { t } = useTranslation();
  const { type, itemId } = item;
  const [access, setAccess] = useState<Access | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  /** The share or invitation that is being changed. */
  const [busyId, setBusyId] = useState<string | null>(null);

  /** Tells whether it went well; otherwise the lists stay. */
  const load = async (): Promise<boolean> => {
    try {
      const [users, invitations] = await Promise.all([
        loadSharedUsers(item),
        loadInvitations(item),
      ]);
      setAccess({ users, invitations });
      return true;
    } catch (error) {
      logger.error('[SharedUsersScreen] Failed to load shared users:', error);
      return false;
    }
  };
  const retry = async () => {
    setHasFailed(false);
    setHasFailed(!(await load()));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: another item is the only reason
  useEffect(() => void retry(), [type, itemId]);

  const edit = (change: (access: Access) => Partial<Access>) =>
    setAccess((current) => current && { ...current, ...change(current) });

  const run = async (id: string, failure: TextKey, work: () => Promise<unknown>) => {
    setBusyId(id);
    await orTell('[SharedUsersScreen] Failed to change the access:', failure, work);
    setBusyId((current) => (current === id ? null : current));
  };
  /** What is gone already has ended otherwise: the lists tell how. */
  const end = async (request: Promise<unknown>) => {
    try {
      await request;
    } catch (error) {
      if (!isNotFound(error)) throw error;
      void load();
    }
  };

  const changeTo = async (permission: SharePermission, user: SharedUser) => {
    if (permission === user.permission || !isOnlineOrTell()) return;
    await run(user.id, 'share.updateError', async () => {
      await changePermission(item, user, permission);
      edit(({ users }) => ({
        users: users.map((each) => (each.id === user.id ? { ...each, permission } : each)),
      }));
    });
  };

  const remove = async (user: SharedUser) => {
    if (!isOnlineOrTell()) return;
    const isSure = await confirm({
      title: t('share.removeAccess'),
      message: t('share.removeAccessConfirm', { name: user.name || user.email }),
      confirmText: t('common.remove'),
      isDestructive: true,
    });
    if (!isSure) return;
    await run(user.id, 'share.removeError', async () => {
      await end(removeAccess(item, user));
      edit(({ users }) => ({ users: users.filter(({ id }) => id !== user.id) }));
    });
  };

  const revoke = async ({ id, email }: PendingShare) => {
    if (!isOnlineOrTell()) return;
    const isSure = await confirm({
      title: t('share.revokeInvite'),
      message: t('share.revokeInviteConfirm', { email }),
      confirmText: t('share.revoke'),
      isDestructive: true,
    });
    if (!isSure) return;
    await run(id, 'share.revokeInviteError', async () => {
      await end(apiClient.revokePendingShare(id));
      edit(({ invitations }) => ({ invitations: invitations.filter((each) => each.id !== id) }));
    });
  };

  return { access, hasFailed, busyId, load, retry, changeTo, remove, revoke };
}
