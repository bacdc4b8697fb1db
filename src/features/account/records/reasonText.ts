import type { TFunction } from 'i18next';
import { AWAITS_OWNER, TOO_LARGE } from '@/data/storage/pendingChange';
import type { TextKey } from '@/i18n/textKey';
import { formatDate } from '@/shared/dateFormat';
import { type Handling, meaningOf } from '@/shared/syncConflict';

/** Why the server did not take a change. */
export const reasonText = (t: TFunction, reason = ''): string => t(meaningOf(reason).text);

const keptTexts: Record<Handling, TextKey> = {
  ask: 'records.kept.decision',
  awaitConsent: 'records.kept.consent',
  awaitRelease: 'records.kept.restriction',
  retry: 'records.reasons.invalid',
  awaitParent: 'records.kept.parent',
  awaitPlan: 'records.kept.parent',
  // It is about to leave the queue.
  giveUp: 'records.kept.decision',
};

/** Why a change is still here; empty where the server has not said anything about it. */
export function keptText(
  t: TFunction,
  reason: string | undefined,
  recoveryEnd: Date | null,
): string {
  if (!reason) return '';
  if (reason === TOO_LARGE) return t('records.kept.tooLarge');
  if (reason !== AWAITS_OWNER) return t(keptTexts[meaningOf(reason).handling]);
  return recoveryEnd ? t('records.awaitsOwner', { date: formatDate(recoveryEnd) }) : '';
}
