import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';

const reasons = new Map<unknown, TextKey>([
  ['NotFoundError', 'videoAnalyzer.sourceUnavailable'],
  ['EncodingError', 'videoAnalyzer.videoDecoderError'],
  ['NotSupportedError', 'videoAnalyzer.exportUnavailable'],
  ['QuotaExceededError', 'videoAnalyzer.noRoomForVideo'],
]);

/** Nothing was begun. Its message is for the user. */
export class Refusal extends Error {}

/** Errors of the engine and the storage are for the log: the user reads what can be said in their language. */
export function whyFilmFailed(error: unknown): string {
  if (error instanceof Refusal) return error.message;
  const { name, code } = Object(error) as { name?: unknown; code?: unknown };
  const reason = reasons.get(code) ?? reasons.get(name);
  const failed = i18n.t('videoAnalyzer.exportFailed');
  return reason ? i18n.t('common.labelled', { label: failed, value: i18n.t(reason) }) : failed;
}
