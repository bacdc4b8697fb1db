import type { PullState } from '@/data/storage/settings';
import type { PendingProfilePrefs } from '../profilePreferences';
import { buildBatchRequestId } from './buildBatchRequestId';
import { type BatchRequest, nothing, type SyncResponse, sendBatch } from './sendBatch';
import type { SyncBatch } from './splitIntoBatches';
import type { SyncRun } from './syncRun';
import type { SyncOptions } from './syncTypes';

/** An answer, or one part of it. */
export interface Answer {
  response: SyncResponse;
  /** What it answers; `nothing` for every further part. */
  batch: SyncBatch;
  /** What changed until then had come before. */
  receivedUntil: string | null;
}

interface Exchange {
  batches: readonly SyncBatch[];
  prefs: PendingProfilePrefs | undefined;
  pull: PullState;
  syncStart: string;
}

/**
 * Sends the batches, and gives what the server answers in its order; null once the run may send nothing more.
 * While an answer is merged, the next request is on its way.
 */
export async function* answersTo(
  run: SyncRun,
  options: SyncOptions,
  { batches, prefs, pull: { cursor, begun }, syncStart }: Exchange,
): AsyncGenerator<Answer | null, void> {
  type Request = Promise<SyncResponse> | null;
  const requests: Request[] = [];
  let isOver = false;

  function ask(request: Omit<BatchRequest, 'cursor' | 'syncStart'>): Request {
    if (isOver || !run.isWanted()) return null;
    const response = sendBatch(run, options, { ...request, cursor, syncStart });
    // It may fail before its turn has come.
    response.catch(() => {});
    requests.push(response);
    return response;
  }

  const sent: Request[] = [];
  /** Each batch leaves when the one before it is answered, and need not be answered with the same again. */
  function send(index: number, receivedUntil: string | null, requestId?: string): Request {
    const batch = batches[index];
    if (!batch || index in sent) return sent[index] ?? null;
    const response = ask({
      batch,
      requestId,
      prefs: index === 0 ? prefs : undefined,
      receivedUntil,
    });
    sent[index] = response;
    const following = batches[index + 1];
    if (!response || !following) return response;
    // While this one is on its way.
    const nextId = buildBatchRequestId(following);
    const goOn = ({ synced_at, continues_after }: SyncResponse) => {
      if (!continues_after) void send(index + 1, synced_at, nextId);
    };
    response.then(goOn, () => {});
    return response;
  }

  async function* partsOf(
    first: Request,
    batch: SyncBatch,
    receivedUntil: string | null,
  ): AsyncGenerator<Answer | null, void> {
    let next = first;
    for (let answered = batch; ; answered = nothing) {
      const response = await next;
      if (!response) return yield null;
      const { continues_after: continuesAfter } = response;
      next = continuesAfter ? ask({ batch: nothing, continuesAfter, receivedUntil }) : null;
      yield { response, batch: answered, receivedUntil };
      if (!continuesAfter) return;
    }
  }

  try {
    let receivedUntil = begun?.syncedAt ?? null;
    for (const [index, batch] of batches.entries()) {
      const first = send(index, receivedUntil);
      yield* partsOf(first, batch, receivedUntil);
      receivedUntil = (await first)?.synced_at ?? null;
    }
    // The rest of an answer that broke off in an earlier run comes once all edits are sent.
    if (begun) {
      const rest = ask({ batch: nothing, continuesAfter: begun.after, receivedUntil: null });
      yield* partsOf(rest, nothing, null);
    }
  } finally {
    isOver = true;
    // What a repeated attempt sends must not arrive before these.
    await Promise.allSettled(requests);
  }
}
