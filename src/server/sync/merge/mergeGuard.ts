import { type ChangeRef, changeKey, type PendingChange } from '@/data/storage/pendingChange';
import type { SyncConflict } from '@/shared/syncConflict';
import type { KeptRows } from './mergeRows';

export interface GuardOptions {
  /** Conflicts that the user still has to decide; their rows wait. */
  withheld?: readonly ChangeRef[];
  /** When the run began. Without it the server's rows replace every local one. */
  syncStart?: string;
  /** What the server took with this answer, or refused for good: every other queued edit keeps its record as it is. */
  acknowledged?: readonly ChangeRef[];
  /** Of the edits that the server took but for some fields: these stay, and all else is the server's. */
  contested?: readonly (ChangeRef & Pick<SyncConflict, 'fields'>)[];
  /** For an answer that a synchronisation may have overtaken. */
  keepsNewer?: boolean;
}

/** Records that the server took outside of a run, by when. */
const takenApart = new Map<string, string>();

/** A run that began before may still bring them as they were. */
export function keepFromEarlierRuns(refs: readonly ChangeRef[], now: string): void {
  for (const ref of refs) takenApart.set(changeKey(ref), now);
}

/** Knows which local rows hold edits that the server has not seen. */
export class MergeGuard {
  private readonly withheld: ReadonlySet<string>;
  private readonly kept: Set<string>;
  private readonly settled: ReadonlySet<string>;
  private readonly contested: ReadonlyMap<string, readonly string[]>;
  private readonly queued: ReadonlyMap<string, PendingChange>;
  /** Sessions whose delete waits in the queue. */
  readonly deletedSessions: ReadonlySet<string>;
  readonly keepsNewer: boolean;

  constructor(
    queue: readonly PendingChange[],
    { withheld = [], syncStart, acknowledged, contested = [], keepsNewer = false }: GuardOptions,
  ) {
    this.keepsNewer = keepsNewer;
    this.withheld = new Set(withheld.map(changeKey));
    this.settled = new Set(acknowledged?.map(changeKey));
    const isKept = (change: PendingChange) =>
      syncStart !== undefined &&
      (change.timestamp >= syncStart || (acknowledged && !this.settled.has(changeKey(change))));
    const isEdited = ({ timestamp }: PendingChange) => !syncStart || timestamp >= syncStart;
    const edited = new Set(queue.filter(isEdited).map(changeKey));
    this.contested = new Map(
      contested.flatMap((conflict) => {
        const key = changeKey(conflict);
        return conflict.fields && !edited.has(key) ? [[key, conflict.fields]] : [];
      }),
    );
    this.queued = new Map(queue.map((change) => [changeKey(change), change]));
    this.kept = new Set(queue.filter(isKept).map(changeKey));
    for (const key of this.contested.keys()) this.kept.delete(key);
    for (const [key, time] of syncStart ? takenApart : []) {
      if (time >= syncStart!) this.kept.add(key);
      // No later run will have begun earlier.
      else takenApart.delete(key);
    }
    this.deletedSessions = new Set(
      queue
        .filter(({ type, action }) => type === 'shooting_session' && action === 'delete')
        .map(({ id }) => id),
    );
  }

  isWithheld(type: string, id: unknown): boolean {
    return this.withheld.size > 0 && this.withheld.has(`${type}:${id}`);
  }

  /** The server has seen the whole record as it is here, and answered with what became of it. */
  isSettled(type: string, id: string): boolean {
    return this.settled.has(`${type}:${id}`);
  }

  ofKind(type: string): KeptRows {
    return {
      isKept: (id) => this.isKept(type, id),
      keptFields: (id) => this.contested.get(`${type}:${id}`),
      queuedRow: (id) => this.queued.get(`${type}:${id}`)?.data,
      keepsNewer: this.keepsNewer,
    };
  }

  isKept(type: string, id: string): boolean {
    return this.kept.size > 0 && this.kept.has(`${type}:${id}`);
  }
}
