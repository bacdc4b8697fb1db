import type { TFunction } from 'i18next';
import { AWAITS_OWNER } from '@/data/storage/pendingChange';
import type { TextKey } from '@/i18n/textKey';
import { formatDate } from '@/shared/dateFormat';

const reasons: Partial<Record<string, TextKey>> = {
  event_readonly: 'sync.conflictReasons.eventReadonly',
  guest_event_not_accessible: 'sync.conflictReasons.unauthorized',
  modified: 'sync.conflictReasons.modified',
  modified_on_server: 'sync.conflictReasons.modified',
  deleted: 'sync.conflictReasons.deleted',
  apply_failed: 'records.reasons.invalid',
  invalid: 'records.reasons.invalid',
  invalid_gender: 'records.reasons.notFemale',
};

/** Why the server did not take a change. */
export function reasonText(t: TFunction, reason = ''): string {
  const known = reasons[reason];
  if (known) return t(known);
  if (reason.startsWith('unauthorized')) return t('sync.conflictReasons.unauthorized');
  return t(reason.endsWith('not_found') ? 'records.reasons.noAccess' : 'records.reasons.other');
}

/** Why a change is still here; empty where the server has not said anything about it. */
export function keptText(
  t: TFunction,
  reason: string | undefined,
  recoveryEnd: Date | null,
): string {
  switch (reason) {
    case undefined:
      return '';
    case AWAITS_OWNER:
      return recoveryEnd ? t('records.awaitsOwner', { date: formatDate(recoveryEnd) }) : '';
    case 'consent_required':
      return t('records.kept.consent');
    case 'processing_restricted':
      return t('records.kept.restriction');
    case 'apply_failed':
      return t('records.reasons.invalid');
    default:
      return t(reason.endsWith('not_found') ? 'records.kept.parent' : 'records.kept.decision');
  }
}
