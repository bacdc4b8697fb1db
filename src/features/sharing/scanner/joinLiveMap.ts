import { liveMapBroadcaster } from '@/features/tools/livemap/liveMapBroadcaster';
import {
  isLiveMapBusyError,
  isLiveMapSupersededError,
} from '@/features/tools/livemap/liveMapSession';
import { i18n } from '@/i18n';
import { isApiError } from '@/server/apiError';
import { logger } from '@/shared/logger';

type Outcome =
  | { kind: 'joined' | 'busy' | 'failed'; title: string; message: string }
  /** The user has signed out meanwhile. */
  | { kind: 'superseded' };

/** Joins the map of a scanned code, and says how that went. */
export async function joinLiveMapBy(token: string): Promise<Outcome> {
  const { t } = i18n;
  try {
    const { eventName: event, displayName: name } = await liveMapBroadcaster.join(token);
    const message = event
      ? t('liveMap.joinedMessage', { event, name })
      : t('liveMap.joinedMessageNoEvent', { name });
    return { kind: 'joined', title: t('liveMap.joinedTitle'), message };
  } catch (error) {
    if (isLiveMapSupersededError(error)) {
      logger.info('[QRScanner] Live map join superseded by a sign-out');
      return { kind: 'superseded' };
    }
    logger.error('[QRScanner] Live map join failed:', error);
    if (isLiveMapBusyError(error)) {
      const { eventName: event } = error.activeSession;
      const message = event
        ? t('liveMap.joinBusyMessage', { event })
        : t('liveMap.joinBusyMessageNoEvent');
      return { kind: 'busy', title: t('liveMap.joinBusyTitle'), message };
    }
    const isUnknown = isApiError(error) && error.status === 404;
    const message = t(isUnknown ? 'liveMap.joinFailedUnknown' : 'liveMap.joinFailedNetwork');
    return { kind: 'failed', title: t('liveMap.joinFailed'), message };
  }
}
