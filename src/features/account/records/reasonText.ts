import type { TFunction } from 'i18next';
import type { TextKey } from '@/i18n/textKey';

const reasons: Partial<Record<string, TextKey>> = {
  event_readonly: 'sync.conflictReasons.eventReadonly',
  guest_event_not_accessible: 'sync.conflictReasons.unauthorized',
  modified: 'sync.conflictReasons.modified',
  modified_on_server: 'sync.conflictReasons.modified',
  deleted: 'sync.conflictReasons.deleted',
  apply_failed: 'records.reasons.invalid',
  invalid: 'records.reasons.invalid',
};

/** Why the server did not take a change. */
export function reasonText(t: TFunction, reason = ''): string {
  const known = reasons[reason];
  if (known) return t(known);
  if (reason.startsWith('unauthorized')) return t('sync.conflictReasons.unauthorized');
  return t(reason.endsWith('not_found') ? 'records.reasons.noAccess' : 'records.reasons.other');
}
