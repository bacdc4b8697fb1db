import { logger } from '@/app/shared/logger';
import { useStore } from '@/data/store/useStore';
import type { ConnectionAction } from '@/features/sharing/model/athleteConnection';
import { apiClient } from './apiClient';
import { sameSession } from './auth/sameSession';

let replay: Promise<number> | null = null;

/**
 * Sends what the user decided about connections while offline, oldest first, and gives how much of
 * it went through; the rest stays queued. Whoever asks during a replay gets the end of that one, so
 * that nothing is sent twice.
 */
export function processConnectionQueue(): Promise<number> {
  replay ??= sendQueue().finally(() => {
    replay = null;
  });
  return replay;
}

/** Loads the user's connections, and the athletes whom they may ask for one. */
export async function refreshConnections(): Promise<void> {
  if (!useStore.getState().user) return;
  const isSameSession = sameSession();
  try {
    const [connections, discovered] = await Promise.all([
      apiClient.getMyConnections(),
      apiClient.discoverAthletes(),
    ]);
    if (!isSameSession()) return;
    const { setAthleteConnections, setDiscoveredAthletes } = useStore.getState();
    setAthleteConnections(connections.data);
    setDiscoveredAthletes(discovered.data);
  } catch (error) {
    logger.warn('[ConnectionSync] Failed to refresh connections:', error);
  }
}

export async function syncConnections(): Promise<void> {
  if (!useStore.getState().isOnline) {
    logger.debug('[ConnectionSync] Skipping sync - offline');
    return;
  }
  await processConnectionQueue();
  await refreshConnections();
}

async function sendQueue(): Promise<number> {
  const { user, pendingConnectionActions, removeQueuedAction } = useStore.getState();
  if (!user) return 0;
  const isSameSession = sameSession();
  let sent = 0;
  for (const action of pendingConnectionActions) {
    if (!isSameSession()) break;
    try {
      await send(action);
      removeQueuedAction(action.id);
      sent += 1;
    } catch (error) {
      logger.warn('[ConnectionSync] Failed to process action:', action, error);
    }
  }
  logger.info(`[ConnectionSync] Sent ${sent} of ${pendingConnectionActions.length} actions`);
  return sent;
}

function send(action: ConnectionAction): Promise<unknown> {
  switch (action.type) {
    case 'accept':
      return apiClient.acceptAthleteConnection(action.connectionId);
    case 'reject':
      return apiClient.rejectAthleteConnection(action.connectionId);
    case 'revoke':
      return apiClient.revokeAthleteConnection(action.connectionId);
    case 'request':
      return apiClient.requestAthleteConnection(action.athleteId);
  }
}
