import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { ConnectionAction } from '@/features/sharing/model/athleteConnection';
import { logger } from '@/shared/logger';
import { apiClient } from './apiClient';
import { isApiError } from './apiError';
import { sameSession } from './auth/sameSession';
import { syncAndSettle } from './sync/syncAndSettle';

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
  const { user } = useStore.getState();
  if (!user) return 0;
  const actions = await storage.getConnectionActions();
  const isSameSession = sameSession();
  let sent = 0;
  for (const action of actions) {
    if (!isSameSession()) break;
    try {
      const subject = 'athleteId' in action ? action.athleteId : action.connectionId;
      if (subject) await send(action);
      await storage.removeConnectionAction(action.id);
      sent += 1;
    } catch (error) {
      logger.warn('[ConnectionSync] Failed to process action:', action, error);
      // Sent again and again, it could connect somebody much later.
      if (isRefused(error) && isSameSession()) await storage.removeConnectionAction(action.id);
    }
  }
  logger.info(`[ConnectionSync] Sent ${sent} of ${actions.length} actions`);
  return sent;
}

/** For good: a new sign-in, more time or fewer requests would change nothing. */
function isRefused(error: unknown): boolean {
  const status = isApiError(error) ? error.status : undefined;
  return status !== undefined && status >= 400 && status < 500 && ![401, 408, 429].includes(status);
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
    case 'mark_as_me':
      return markAsMe(action.athleteId);
  }
}

async function markAsMe(athleteId: string): Promise<void> {
  const isUnknown = () =>
    rowsBy(useStore.getState().athletes, 'id', athleteId).some(
      ({ revision }) => revision === undefined,
    );
  if (isUnknown()) await syncAndSettle();
  if (isUnknown()) throw new Error('The server has not got the athlete yet');
  await apiClient.setMyAthlete(athleteId);
}
