import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { isApiError } from '@/server/apiError';
import { sendNewRecord } from '@/server/sendNewRecord';
import { syncManager } from '@/server/syncManager';
import { whyFailed } from '@/server/whyFailed';
import { confirm, tellFailure, tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { useCountdown } from '@/ui/hooks/useCountdown';
import { isOnlineOrTell } from '../itemShares';
import type { AthleteConnection } from '../model/athleteConnection';

/**
 * The coach's side of an athlete's connection, as the server last told it. It stays out of the store,
 * whose connections are those of the user's own profiles.
 */
export function useProfileConnection(athleteId: string) {
  const { t } = useTranslation();
  const isOnline = useStore((state) => state.isOnline);
  const isFocused = useIsFocused();
  /** Undefined until the first answer has come. */
  const [connection, setConnection] = useState<AthleteConnection | null>();
  const [hasFailed, setHasFailed] = useState(false);
  const [isBusy, setIsBusy] = useState(false);
  const [secondsToWait, wait] = useCountdown();

  const load = async () => {
    setHasFailed(false);
    try {
      setConnection((await apiClient.getAthleteConnection(athleteId)).connection ?? null);
    } catch (failure) {
      // The server doesn't know the athlete yet.
      if (isApiError(failure) && failure.status === 404) return setConnection(null);
      logger.error('[AthleteConnectionSection] Failed to fetch connection:', failure);
      setHasFailed(true);
    }
  };
  const loadAgain = useEffectEvent(load);
  // The athlete may have decided meanwhile.
  useEffect(() => {
    if (isOnline && isFocused) void loadAgain();
  }, [isOnline, isFocused]);

  /** Whether it was done. */
  const run = async (name: string, action: () => Promise<void>): Promise<boolean> => {
    if (!isOnlineOrTell()) return false;
    setIsBusy(true);
    try {
      await action();
      return true;
    } catch (failure) {
      logger.error(`[AthleteConnectionSection] Failed to ${name}:`, failure);
      const { status, retryAfter, can_resend } = isApiError(failure) ? failure : {};
      if (status === 429 && retryAfter) wait(retryAfter);
      else {
        if (can_resend) void offerResend();
        else tellFailure(whyFailed(failure, 'common.updateFailed'));
        // What was shown may be out of date.
        await load();
      }
      return false;
    } finally {
      setIsBusy(false);
    }
  };

  const invite = (email: string) =>
    run('invite', async () => {
      await sendNewRecord('athletes', athleteId);
      setConnection((await apiClient.inviteAthleteConnection(athleteId, email)).data);
      tellSuccess(t('connection.invitationSent'));
    });
  const resend = () =>
    run('resend', async () => {
      setConnection((await apiClient.resendAthleteConnectionInvite(athleteId)).data);
      tellSuccess(t('connection.invitationResent'));
    });
  const offerResend = async () => {
    const isWanted = await confirm({
      title: t('connection.invitationPending'),
      message: t('connection.resendInvitationConfirm'),
      cancelText: t('common.no'),
      confirmText: t('connection.resend'),
    });
    if (isWanted) await resend();
  };
  const approve = () =>
    run('approve', async () => {
      setConnection((await apiClient.approveAthleteConnection(athleteId)).data);
      tellSuccess(t('connection.connectionApproved'));
      void syncManager.forceSync();
    });

  /** After a question. The server then tells how things stand: the athlete may have been quicker. */
  const end = async (
    name: string,
    question: { title: string; message: string },
    call: () => Promise<unknown>,
  ) => {
    const answers = { cancelText: t('common.no'), confirmText: t('common.yes') };
    if (!(await confirm({ ...question, ...answers, isDestructive: true }))) return;
    await run(name, async () => {
      await call();
      await load();
      void syncManager.forceSync();
    });
  };
  const cancelInvite = () => {
    const title = t('connection.cancelInvitation');
    const message = t('connection.cancelInvitationConfirm');
    return end('cancel', { title, message }, () =>
      apiClient.cancelAthleteConnectionInvite(athleteId),
    );
  };
  const reject = () => {
    const title = t('connection.rejectRequest');
    const message = t('connection.rejectRequestConfirm');
    return end('reject', { title, message }, () =>
      apiClient.rejectAthleteConnectionRequest(athleteId),
    );
  };
  const revoke = ({ id }: AthleteConnection) => {
    const title = t('connection.revokeConnection');
    const message = t('connection.revokeConnectionConfirm');
    return end('revoke', { title, message }, () => apiClient.revokeAthleteConnection(id));
  };

  return {
    connection,
    hasFailed,
    isBusy,
    secondsToWait,
    load,
    invite,
    resend,
    approve,
    cancelInvite,
    reject,
    revoke,
  };
}

export type ProfileConnection = ReturnType<typeof useProfileConnection>;
