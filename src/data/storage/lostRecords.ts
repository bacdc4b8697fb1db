import type { Equipment } from '@/features/equipment/model/equipment';
import { recordKinds } from '@/shared/recordKinds';
import type { SyncedRecord } from '@/shared/records';
import { recordCollections } from './collections';
import { STORAGE_KEYS } from './keys';
import { AWAITS_OWNER, changeKey, mergeIntoQueue, type PendingChange } from './pendingChange';
import { type CycleSettingsByAthlete, unlessEmpty } from './pendingChanges';
import { recordsAsChanges } from './recordsAsChanges';
import { lostSince, type SentCall } from './sentCalls';
import type { StorageCore } from './storageCore';

/** The last moment of the copy that the server goes on from. */
export interface LostSince {
  /** The server's. */
  time: string;
  revision: number;
}

/** By then others' devices have sent what the server has lost, and people have shared it again. */
const RECOVERY_MS = 7 * 24 * 60 * 60 * 1000;

/** The user has yet to decide about some fields. What the server had taken of the others it may have lost. */
const isPartlyTaken = ({ keptFor, former }: PendingChange) =>
  keptFor === 'modified_on_server' && former !== undefined;

/** For a server that has lost its disk, and goes on from an older copy of its database. */
export function lostRecords(core: StorageCore) {
  /** Null unless the server has ever lost something. */
  async function recoveryEnd(): Promise<Date | null> {
    const noticedAt = await core.value<string | null>(STORAGE_KEYS.LOSS_NOTICED_AT, null);
    return noticedAt === null ? null : new Date(Date.parse(noticedAt) + RECOVERY_MS);
  }

  return {
    /** By which the server knows whether it has lost something since; null before the first answer. */
    async getLastAnswer(): Promise<{ answered_at: string; started_at: string | null } | null> {
      const answered_at = await core.value<string | null>(STORAGE_KEYS.LAST_ANSWER, null);
      const started_at = await core.value<string | null>(STORAGE_KEYS.LAST_START, null);
      return answered_at === null ? null : { answered_at, started_at };
    },

    /**
     * A change that went to the server by a call of its own. Not after a restart that no synchronisation has asked
     * about yet: what was lost by it would never show.
     */
    noteChange: ({ changedAt, startedAt }: { changedAt: string; startedAt: string }) =>
      core.change(async (draft) => {
        const answeredAt = await draft.get<string | null>(STORAGE_KEYS.LAST_ANSWER, null);
        const isSameStart = (await draft.get(STORAGE_KEYS.LAST_START, '')) === startedAt;
        if (answeredAt && isSameStart && answeredAt < changedAt) {
          draft.set(STORAGE_KEYS.LAST_ANSWER, changedAt);
        }
      }),

    /** What this device got or sent since then goes out once more, and the next sync asks for everything. */
    async sendAgain({ time, revision }: LostSince): Promise<void> {
      await core.texts.removeItem(STORAGE_KEYS.LAST_SYNC);
      await core.change(async (draft) => {
        const items = await draft.rows('equipment');
        const isLost = ({ photo_local_path, synced_at }: Equipment) =>
          Boolean(photo_local_path && synced_at && synced_at > time);
        const changed = items.map((item) =>
          isLost(item) ? { ...item, photo_pending_upload: true } : item,
        );
        draft.setRows('equipment', changed);
      });
      await core.lock.withLock(async () => {
        const edits = await core.readQueue();
        const queued = new Set(edits.map(changeKey));
        const isLost = ({ synced_at, deleted_at }: Partial<SyncedRecord>) =>
          Boolean(synced_at && synced_at > time && !deleted_at);
        const asked = new Set(edits.filter(isPartlyTaken).map(({ id }) => id));
        const isWanted = (row: Partial<SyncedRecord> & { id?: string }) =>
          isLost(row) || asked.has(row.id ?? '');
        const found = await recordsAsChanges(core, isWanted, queued, core.nextStamp(edits));
        const present = new Map(found.map((change) => [changeKey(change), change.data]));
        const queue = edits.map((change) => {
          const data = isPartlyTaken(change) && present.get(changeKey(change));
          if (data) return { ...change, data, isSentAgain: true };
          return Number(change.data.revision) > revision
            ? { ...change, isSentAgain: true }
            : change;
        });
        const lost = found
          .filter((change) => !queued.has(changeKey(change)))
          .map((change) => ({ ...change, former: {}, isSentAgain: true }));
        const earlier = await core.value<PendingChange[]>(STORAGE_KEYS.LOST_BY_SERVER, []);
        const calls = await core.value<SentCall[]>(STORAGE_KEYS.SENT_CALLS, []);
        const others = new Map<string, unknown>([
          [STORAGE_KEYS.SENT_CALLS, lostSince(calls, time)],
          [STORAGE_KEYS.LOST_BY_SERVER, unlessEmpty(mergeIntoQueue(earlier, lost))],
          [STORAGE_KEYS.LOSS_NOTICED_AT, new Date().toISOString()],
          [STORAGE_KEYS.LAST_ANSWER, undefined],
          [STORAGE_KEYS.IS_SIGHT_IN_DOUBT, true],
        ]);
        await core.writeQueue(queue, others);
      });
    },

    recoveryEnd,

    /** What the server refuses may be missing there only until then. */
    async isServerRecovering(): Promise<boolean> {
      const end = await recoveryEnd();
      return end !== null && Date.now() < end.getTime();
    },

    /**
     * The keys of all that came from the server or went there. Shares and connections that it has lost may have ended
     * since, and it doesn't know whom to tell. None while something here waits to be shared again: it would go, too.
     */
    async getRecordsInDoubt(): Promise<string[]> {
      if (!(await core.value(STORAGE_KEYS.IS_SIGHT_IN_DOUBT, false))) return [];
      const lost = await core.value<PendingChange[]>(STORAGE_KEYS.LOST_BY_SERVER, []);
      const queue = await core.lock.withLock(() => core.readQueue());
      if (lost.length > 0 || queue.some(({ keptFor }) => keptFor === AWAITS_OWNER)) return [];
      const keys: string[] = [];
      for (const name of recordCollections) {
        const rows: readonly SyncedRecord[] = await core.rows(name);
        const { type } = recordKinds[name];
        for (const { id, synced_at } of rows) if (synced_at) keys.push(changeKey({ type, id }));
      }
      const settings = await core.value<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
      const type = recordKinds.cycleSettings.type;
      return [...keys, ...Object.keys(settings).map((id) => changeKey({ type, id }))];
    },

    settleSight: () =>
      core.change(async (draft) => draft.set(STORAGE_KEYS.IS_SIGHT_IN_DOUBT, undefined)),

    /** From an account that the server has lost to the one that its user has made anew. */
    async handOverRecords(lastUserId: string, userId: string): Promise<void> {
      const handOver = <Row extends object>(row: Row): Row =>
        (row as { user_id?: string }).user_id === lastUserId ? { ...row, user_id: userId } : row;
      await core.change(async (draft) => {
        for (const name of recordCollections) {
          draft.setRows(name, (await draft.rows(name)).map(handOver) as never);
        }
        const settings = await draft.get<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
        const handedOver = Object.entries(settings).map(([id, each]) => [id, handOver(each)]);
        draft.set(STORAGE_KEYS.CYCLE_SETTINGS, Object.fromEntries(handedOver));
      });
      await core.lock.withLock(async () => {
        const queue = await core.readQueue();
        await core.writeQueue(queue.map((change) => ({ ...change, data: handOver(change.data) })));
      });
    },
  };
}
