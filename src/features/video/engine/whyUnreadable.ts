import { i18n } from '@/i18n';
import { UnreadableFormat } from '@/platform/video/UnreadableFormat';

/** Why a clip can't be decoded, and what helps where something does. */
export function whyUnreadable(cause: unknown): string {
  if (!(cause instanceof UnreadableFormat)) return i18n.t('videoAnalyzer.videoDecoderError');
  const { format, isOutdated } = cause;
  return i18n.t(isOutdated ? 'videoAnalyzer.outdatedFormat' : 'videoAnalyzer.unreadableFormat', {
    format,
  });
}
