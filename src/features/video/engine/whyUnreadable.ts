import { i18n } from '@/i18n';
import { UnreadableFormat } from '@/platform/video/UnreadableFormat';

/** Why a clip can't be decoded, and what helps where something does. */
export const whyUnreadable = (cause: unknown): string =>
  cause instanceof UnreadableFormat
    ? i18n.t('videoAnalyzer.unreadableFormat', { format: cause.format })
    : i18n.t('videoAnalyzer.videoDecoderError');
