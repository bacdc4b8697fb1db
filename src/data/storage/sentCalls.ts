import { STORAGE_KEYS } from './keys';
import type { StorageCore } from './storageCore';

/** What the user told the server by a call of its own, and not with the queue. */
export interface SentCall {
  /** What it changed: of several calls about the same thing the last one counts. */
  subject: string;
  method: string;
  path: string;
  body?: unknown;
  /** When the server took it. */
  sentAt: string;
  /** The server has forgotten it. */
  isLost?: boolean;
}

/** More than anybody writes between two copies of the server's database. */
const MAX_KEPT = 300;
/** Clocks differ, and what is sent in vain changes nothing. */
const CLOCK_ERROR_MS = 10 * 60 * 1000;

export const lostSince = (calls: readonly SentCall[], time: string): SentCall[] => {
  const earliest = Date.parse(time) - CLOCK_ERROR_MS;
  return calls.map((call) =>
    Date.parse(call.sentAt) > earliest ? { ...call, isLost: true } : call,
  );
};

/** Kept for a server that loses its disk, as records are: see `lostRecords`. */
export function sentCalls(core: StorageCore) {
  const key = STORAGE_KEYS.SENT_CALLS;
  const change = (work: (calls: readonly SentCall[]) => readonly SentCall[]) =>
    core.change(async (draft) => {
      draft.set(key, work(await draft.get<readonly SentCall[]>(key, [])).slice(-MAX_KEPT));
    });

  return {
    keepSentCall: (call: SentCall) =>
      change((calls) => [...calls.filter(({ subject }) => subject !== call.subject), call]),

    forgetSentCall: (subject: string) =>
      change((calls) => calls.filter((call) => call.subject !== subject)),

    /** The server has it again, and may lose it once more. */
    settleLostCall: ({ subject, sentAt }: SentCall) =>
      change((calls) =>
        calls.map((call) =>
          call.subject === subject && call.sentAt === sentAt
            ? { ...call, isLost: false, sentAt: new Date().toISOString() }
            : call,
        ),
      ),

    async getLostCalls(): Promise<SentCall[]> {
      return (await core.value<SentCall[]>(key, [])).filter(({ isLost }) => isLost);
    },
  };
}
