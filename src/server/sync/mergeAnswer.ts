import { STORAGE_KEYS } from '@/data/storage/keys';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import type { SyncConflict } from '@/shared/syncConflict';
import { heedConsents } from '../auth/consentStatus';
import { acknowledgeChanges } from './acknowledge';
import { adoptProfile } from './adoptProfile';
import { withParents } from './deletedElsewhere';
import { handleConsentConflicts } from './handleConsentConflicts';
import { applyServerChanges } from './merge/applyServerChanges';
import { keepQueuedFields } from './queuedFields';
import type { BatchRequest, SyncResponse } from './sendBatch';
import { batchKeys, refsOf } from './splitIntoBatches';
import type { SyncRun } from './syncRun';
import { takeBackRefused } from './takeBackRefused';
import { type TriagedConflicts, triageConflicts } from './triageConflicts';

export type OpenConflicts = Pick<TriagedConflicts, 'returned' | 'contested'>;

interface MergeOutcome {
  conflicts: SyncConflict[];
  /** What the user has to decide on: the next answers may name these records, too. */
  open: OpenConflicts;
  isMerged: boolean;
  /** Some record has not got what the server sent of it, and no later answer of the run tells it again. */
  holdsCursor: boolean;
}

/** Takes over what the server answered to one batch, or one part of it. */
export async function mergeAnswer(
  run: SyncRun,
  response: SyncResponse,
  { batch, syncStart }: Pick<BatchRequest, 'batch' | 'syncStart'>,
  earlier: OpenConflicts = { returned: [], contested: [] },
): Promise<MergeOutcome> {
  if (response.profile) await adoptProfile(response.profile);
  if (response.consents) await heedConsents(response.consents);
  const reported = withParents(response.conflicts, response.server_changes);
  const triaged = await triageConflicts(reported);
  if (run.isCancelled) {
    throw new Error('Sync aborted (timed out before applying server changes)');
  }

  const open = {
    returned: [...earlier.returned, ...triaged.returned],
    contested: [...earlier.contested, ...triaged.contested],
  };
  const accepted = refsOf(batch).filter(
    (ref) => !triaged.kept.some(({ type, id }) => type === ref.type && id === ref.id),
  );
  const acknowledgement = {
    refs: accepted,
    syncStart,
    syncedAt: response.synced_at,
    pushedPlans: batch.training_plans,
    refused: triaged.refused,
  };
  const isComplete = await applyServerChanges(
    takeBackRefused(response.server_changes, triaged.refused),
    {
      withheld: open.returned,
      contested: open.contested,
      syncStart,
      acknowledged: accepted,
      isWanted: run.isWanted,
      alongside: async (draft) => {
        draft.set(STORAGE_KEYS.LAST_ANSWER, response.synced_at);
        draft.set(STORAGE_KEYS.LAST_START, response.started_at);
        await acknowledgeChanges(draft, acknowledgement);
        for (const conflict of triaged.contested) {
          const isContested = (field: string) => conflict.fields!.includes(field);
          await keepQueuedFields(draft, conflict, isContested, syncStart);
        }
      },
    },
  );
  if (accepted.length > 0 || batchKeys.some((key) => response.server_changes[key]?.length)) {
    useStore.getState().setChangedBySyncAt(response.synced_at);
  }
  const { reported: conflicts } = triaged;
  const holdsCursor = triaged.holdsCursor || !isComplete;
  if (!run.isWanted()) return { conflicts, open, isMerged: false, holdsCursor };

  if (triaged.consent.length > 0) handleConsentConflicts(triaged.consent);
  if (triaged.holdsCursor) {
    logger.warn(
      '[SyncService] Holding the sync cursor: a conflict is unresolved and its server version was withheld from the merge, so claiming to have it would let the next push overwrite it.',
      triaged.returned.map(({ type, id }) => ({ type, id })),
    );
  }
  return { conflicts, open, isMerged: true, holdsCursor };
}
