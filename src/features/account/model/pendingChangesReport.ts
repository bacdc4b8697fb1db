import type { SyncConflict } from '@/app/shared/syncConflict';

// Read out to whoever helps: the same words in every language.

interface QueuedChange {
  type: string;
  action: string;
  id: string;
  data: Record<string, unknown>;
}

function countLines(names: string[]): string {
  const counts = new Map<string, number>();
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1);
  return [...counts].map(([name, count]) => `${name}: ${count}`).join('\n');
}

/** What waits for the server, by kind, and the first five in detail. */
export function describePendingChanges(changes: readonly QueuedChange[]): string {
  const summary = countLines(changes.map(({ type, action }) => `${type}:${action}`));
  const samples = changes.slice(0, 5).map(({ type, action, id, data }) => {
    const content = data ? JSON.stringify(data).slice(0, 50) : 'null';
    return `- ${type}:${action} (${id.slice(0, 8)}...) ${content}`;
  });
  return `Summary:\n${summary}\n\nSamples:\n${samples.join('\n')}`;
}

interface Diagnosis {
  success: boolean;
  conflicts: readonly SyncConflict[];
  errorMessage: string | null;
  pendingCount: number;
}

/** Why something still waits after a sync. */
export function diagnoseSync(diagnosis: Diagnosis): { title: string; message: string } {
  const { success, conflicts, errorMessage, pendingCount } = diagnosis;
  if (!success) {
    const error = errorMessage ?? '(none captured — check the server logs for /api/sync)';
    return {
      title: 'Sync FAILED (server-side)',
      message: `The /api/sync request errored — this is a server/request failure, not a data conflict, so all ${pendingCount} item(s) stay queued.\n\nError: ${error}`,
    };
  }
  if (conflicts.length === 0) {
    return {
      title: 'Sync ran',
      message:
        pendingCount === 0
          ? 'Everything synced — 0 pending.'
          : `Sync reported success with no conflicts, yet ${pendingCount} item(s) remain. That is a client queue↔dirty divergence — report this.`,
    };
  }
  const reasons = conflicts.map(({ type, reason, consent_type: consent }) =>
    [`${type} — ${reason || 'unknown'}`, consent && `(${consent})`].filter(Boolean).join(' '),
  );
  return {
    title: 'Why sync is stuck',
    message: `The server rejected these:\n\n${countLines(reasons)}\n\nPending now: ${pendingCount}`,
  };
}
