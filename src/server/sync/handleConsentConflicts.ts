import { useStore } from '@/data/store/useStore';
import type { SyncConflict } from '@/shared/syncConflict';

/** Asks for one missing consent at a time; health data first. */
export function handleConsentConflicts(conflicts: readonly SyncConflict[]): void {
  const { suppressedConsentPrompts, setPendingConsentRequest } = useStore.getState();
  for (const consentType of ['health_data', 'cycle_data'] as const) {
    const blocked = conflicts.filter(
      ({ reason, consent_type }) => reason === 'consent_required' && consent_type === consentType,
    );
    if (blocked.length === 0 || suppressedConsentPrompts.includes(consentType)) continue;
    setPendingConsentRequest({
      consentType,
      blockedItemCount: blocked.length,
      blockedTypes: [...new Set(blocked.map(({ type }) => type))],
      timestamp: Date.now(),
    });
    return;
  }
}
