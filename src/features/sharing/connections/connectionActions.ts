import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { apiClient } from '@/server/apiClient';
import { syncManager } from '@/server/syncManager';
import { confirm, tellSuccess } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';
import { isNotFound } from '../itemShares';
import type {
  AthleteConnection,
  ConnectionAction,
  DiscoveredAthlete,
} from '../model/athleteConnection';
import { displacedProfile } from './displacedProfile';

interface Step {
  action: ConnectionAction;
  /** Asks the server; what it gives is shown. */
  send: () => Promise<void>;
  /** What the lists show at once while the server can't be asked. */
  foresee: () => void;
  doneText?: string;
}

const isOnline = () => useStore.getState().isOnline;

/** With a connection the athlete's records come to this device, or leave it. */
const bringAthletes = () => void syncManager.forceSync();

/** At once, or as soon as there is a network. */
async function take({ action, send, foresee, doneText }: Step): Promise<void> {
  await orTell(
    `[MyConnectionsScreen] Failed to ${action.type}:`,
    'common.updateFailed',
    async () => {
      if (!isOnline()) {
        await storage.queueConnectionAction(action);
        foresee();
        return tellSuccess(i18n.t('myConnections.queuedOffline'));
      }
      try {
        await send();
      } catch (error) {
        // The coach was quicker.
        if (isNotFound(error) && 'connectionId' in action) {
          useStore.getState().removeAthleteConnection(action.connectionId);
        }
        throw error;
      }
      if (doneText) tellSuccess(doneText);
    },
  );
}

export function requestConnection({ id }: DiscoveredAthlete): Promise<void> {
  const hide = () => {
    const { discoveredAthletes, setDiscoveredAthletes } = useStore.getState();
    setDiscoveredAthletes(discoveredAthletes.filter((athlete) => athlete.id !== id));
  };
  return take({
    action: { type: 'request', athleteId: id },
    send: async () => {
      const { data } = await apiClient.requestAthleteConnection(id);
      useStore.getState().addAthleteConnection(data);
      hide();
    },
    foresee: hide,
    doneText: i18n.t('myConnections.requestSent'),
  });
}

/** Whoever has a profile of their own is asked first: the coach's will take its place at home. */
export async function acceptInvitation(connection: AthleteConnection): Promise<void> {
  const { t } = i18n;
  const name = displacedProfile();
  const coachName = connection.athlete?.coach?.name ?? t('myConnections.coach');
  const isSure =
    !name ||
    (await confirm({
      title: t('connectionAccept.title'),
      message: t('connectionAccept.takesHome', { coachName, name }),
      confirmText: t('common.accept'),
    }));
  if (!isSure) return;
  const show = () =>
    useStore.getState().addAthleteConnection({ ...connection, status: 'accepted' });
  await take({
    action: { type: 'accept', connectionId: connection.id },
    send: async () => {
      await apiClient.acceptAthleteConnection(connection.id);
      show();
      bringAthletes();
    },
    foresee: show,
    doneText: i18n.t('myConnections.connectionAccepted'),
  });
}

/** Declines an invitation, takes a request back, or ends the connection, after a question. */
export async function askToRemove(connection: AthleteConnection): Promise<void> {
  const { t } = i18n;
  const { id, status, initiated_by } = connection;
  const isInvitation = status === 'pending' && initiated_by === 'coach';
  const [title, message] =
    status === 'accepted'
      ? [t('myConnections.revokeConnection'), t('myConnections.revokeConfirm')]
      : isInvitation
        ? [t('myConnections.declineInvitation'), t('myConnections.declineConfirm')]
        : [t('myConnections.cancelRequest'), t('myConnections.cancelRequestConfirm')];
  const confirmText = t('common.yes');
  const cancelText = t('common.no');
  if (!(await confirm({ title, message, confirmText, cancelText, isDestructive: true }))) return;
  const hide = () => useStore.getState().removeAthleteConnection(id);
  await take({
    action: { type: isInvitation ? 'reject' : 'revoke', connectionId: id },
    send: async () => {
      if (isInvitation) await apiClient.rejectAthleteConnection(id);
      else await apiClient.revokeAthleteConnection(id);
      hide();
      if (status === 'accepted') bringAthletes();
    },
    foresee: hide,
  });
}
