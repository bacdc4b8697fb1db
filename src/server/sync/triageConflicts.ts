import { AWAITS_OWNER, type ChangeRef } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { type Handling, meaningOf, reasonsWith, type SyncConflict } from '@/shared/syncConflict';
import { keepRefusedShots } from './keepRefusedShots';
import { contestedFromServer } from './wireForms';

export const TERMINAL_CONFLICT_REASONS = reasonsWith('giveUp');
export const PARENT_MISSING_CONFLICT_REASONS = reasonsWith('awaitParent');

/** For a decision, a consent or a better moment: others have left the queue, or hang on a record that is missing. */
export const isWaiting = ({ reason }: Pick<SyncConflict, 'reason'>): boolean =>
  !['giveUp', 'awaitParent', 'awaitPlan'].includes(meaningOf(reason).handling);

const MAX_APPLY_FAILURES = 3;

/** Parts of a plan; the plan stands or falls as a whole. */
const planTypes = ['training_plan', 'training_week', 'planned_session'];

export interface TriagedConflicts {
  /** What the run hands to its caller. */
  reported: SyncConflict[];
  /** The user has to decide: the server's version waits. */
  returned: SyncConflict[];
  /** The user has to decide about some fields; the server has taken the others. */
  contested: SyncConflict[];
  consent: SyncConflict[];
  /** Changes that stay queued and go out again. */
  kept: ChangeRef[];
  /** For good: their texts have to stay on the device. */
  refused: SyncConflict[];
  /** Nobody may take the server's version for seen. */
  holdsCursor: boolean;
}

export async function triageConflicts(
  conflicts: readonly SyncConflict[],
): Promise<TriagedConflicts> {
  const sorted: Record<Handling, SyncConflict[]> = {
    ask: [],
    awaitConsent: [],
    awaitRelease: [],
    retry: [],
    awaitParent: [],
    awaitPlan: [],
    giveUp: [],
  };
  const { ask: returned, awaitConsent: consent, giveUp: terminal } = sorted;
  const awaiting: SyncConflict[] = [];
  const contested: SyncConflict[] = [];
  const mayReturn = await storage.isServerRecovering();
  for (const conflict of conflicts) {
    if (conflict.fields) contested.push(contestedFromServer(conflict));
    else classOf(conflict).push(conflict);
  }

  function classOf({ reason, local = {} }: SyncConflict): SyncConflict[] {
    // What it hangs on comes back with another device, or is shared again.
    if (mayReturn && !local.deleted && !isWaiting({ reason })) return awaiting;
    const { handling } = meaningOf(reason);
    // Parents come first: one that was refused just now will never be there.
    const values = Object.values(local);
    const isOfRefused =
      handling === 'awaitParent' && terminal.some(({ id }) => values.includes(id));
    return isOfRefused ? terminal : sorted[handling];
  }

  await storage.noteKept([
    ...awaiting.map(({ type, id }) => ({ type, id, reason: AWAITS_OWNER })),
    ...contested,
    ...Object.entries(sorted).flatMap(([handling, some]) => (handling === 'giveUp' ? [] : some)),
  ]);
  const { retry: failed, awaitPlan: orphaned, awaitParent: parentless } = sorted;
  const bounded = [...failed, ...orphaned, ...parentless];
  const retried = [
    ...(await keepBounded(failed, 'apply_failed changes')),
    ...(await keepBounded(orphaned, 'orphaned completions')),
    ...(await keepBounded(parentless, 'changes whose parent the server does not have')),
  ];
  const refused = bounded.filter((conflict) => !retried.some((kept) => isOf(kept, conflict)));
  if (terminal.length > 0) {
    const reasons = terminal.map(({ reason }) => reason);
    logger.error(
      '[SyncService] Dropping changes the server rejected as terminal:',
      terminal.length,
      reasons,
    );
    for (const conflict of terminal) {
      if (!(await keepRefusedShots(conflict))) refused.push(conflict);
    }
  }
  if (consent.length > 0) {
    const types = consent.map(({ type }) => type);
    logger.info('[SyncService] Auto-resolving consent_required conflicts:', consent.length, types);
  }
  return {
    reported: [...returned, ...contested, ...terminal, ...orphaned, ...parentless],
    returned,
    contested,
    consent,
    kept: [...returned, ...contested, ...consent, ...sorted.awaitRelease, ...awaiting, ...retried],
    refused,
    holdsCursor: returned.some(
      ({ type, reason }) => reason === 'modified_on_server' || planTypes.includes(type),
    ),
  };
}

/** The trouble may pass; a change that is refused for the fourth time is dropped. */
async function keepBounded(conflicts: readonly SyncConflict[], label: string) {
  if (conflicts.length === 0) return [];
  const refs = conflicts.map(({ type, id }) => ({ type, id }));
  const dropped = await storage.recordApplyFailures(refs, MAX_APPLY_FAILURES);
  const kept = refs.filter((ref) => !dropped.some((other) => isOf(other, ref)));
  if (kept.length > 0) logger.warn(`[SyncService] Keeping ${label} queued to retry:`, kept.length);
  if (dropped.length > 0) {
    logger.error(
      `[SyncService] Dropping ${label} the server repeatedly rejected:`,
      dropped.length,
      dropped,
    );
  }
  return kept;
}

const isOf = (one: ChangeRef, other: ChangeRef) => one.type === other.type && one.id === other.id;
