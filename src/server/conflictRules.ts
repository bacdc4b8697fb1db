import { diaryFigures } from '@/features/plans/model/diaryFigures';
import { meaningOf, type SyncConflict } from '@/shared/syncConflict';
import { differingFields } from './recordDifferences';

/**
 * Whose version of a record stays. "discard" throws the local change away, and the record with it
 * where the server has none.
 */
export type ConflictStrategy = 'keep_local' | 'keep_server' | 'keep_both' | 'discard';

const sentences = {
  unauthorized: 'You do not have permission to modify this item',
  parent_deleted: 'The parent item was deleted',
  server_missing: 'Item does not exist on server',
  local_missing: 'Item was created on another device',
  data_identical: 'Local and server data are identical',
  timestamps_close: 'Changes were made almost simultaneously, server version kept',
  local_authoritative: 'Kept your version of the completion (status and diary link)',
};
type AutoResolveReason = keyof typeof sentences;

type AutoResolution =
  | { canResolve: false }
  | { canResolve: true; strategy: ConflictStrategy; reason: AutoResolveReason };

interface CategorizedConflicts {
  autoResolvable: {
    conflict: SyncConflict;
    strategy: ConflictStrategy;
    reason: AutoResolveReason;
  }[];
  /** For the user to settle. */
  manual: SyncConflict[];
}

/** Settles what needs no human decision; the first rule that applies counts. */
export function canAutoResolve({
  type,
  reason,
  local,
  server,
  fields,
}: SyncConflict): AutoResolution {
  const { settledAs } = meaningOf(reason);
  if (settledAs) return keep('server', settledAs);
  if (reason === 'deleted' || (!local && !server)) return { canResolve: false };
  if (!server) return keep('local', 'server_missing');
  if (!local) return keep('server', 'local_missing');

  const differing = differingFields(type, local, server, fields);
  if (differing.length === 0) return keep('server', 'data_identical');
  // Nobody could tell two links apart, and what a diary entry tells, too, is asked about there.
  const isUnasked = (field: string) =>
    field.endsWith('_id') || (Boolean(local.diary_entry_id) && field in diaryFigures);
  return type === 'plan_completion' && differing.every(isUnasked)
    ? keep('local', 'local_authoritative')
    : { canResolve: false };
}

function keep(side: 'local' | 'server', reason: AutoResolveReason): AutoResolution {
  return { canResolve: true, strategy: `keep_${side}`, reason };
}

/** Both lists keep the order. */
export function categorizeConflicts(conflicts: readonly SyncConflict[]): CategorizedConflicts {
  const sorted: CategorizedConflicts = { autoResolvable: [], manual: [] };
  for (const conflict of conflicts) {
    const resolution = canAutoResolve(conflict);
    if (!resolution.canResolve) sorted.manual.push(conflict);
    else {
      const { strategy, reason } = resolution;
      sorted.autoResolvable.push({ conflict, strategy, reason });
    }
  }
  return sorted;
}

/** In English. */
export function getAutoResolveReason(reason: string): string {
  return sentences[reason as AutoResolveReason] ?? 'Automatically resolved';
}
