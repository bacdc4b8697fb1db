import {
  DEFAULT_BROADCAST_INTERVAL_SECONDS,
  MAX_BUFFERED_POINTS,
  MAX_POINTS_PER_BATCH,
  SERVER_POSITION_REQUESTS_PER_MINUTE,
} from './liveMapLimits';

const RATE_LIMIT_WAIT_MS = 60_000;
const UNAUTHORIZED_WAIT_MS = 30_000;
const SHORTEST_WAIT_MS = 5000;
export const LONGEST_WAIT_MS = 300_000;
const MOST_DOUBLINGS = 6;

const isPositive = (value: unknown): value is number =>
  typeof value === 'number' && Number.isFinite(value) && value > 0;

export const usableInterval = (seconds: unknown): number =>
  isPositive(seconds) ? seconds : DEFAULT_BROADCAST_INTERVAL_SECONDS;

/** So many that one flush in each interval stays within what the server takes in a minute. */
export function maxBatchesPerFlush(intervalSeconds: number): number {
  const most = Math.ceil(MAX_BUFFERED_POINTS / MAX_POINTS_PER_BATCH);
  const allowed = (SERVER_POSITION_REQUESTS_PER_MINUTE * usableInterval(intervalSeconds)) / 60;
  return Math.max(1, Math.min(most, Math.floor(allowed)));
}

export type SendError = 'network' | 'rate_limited' | 'unauthorized' | 'ended';

/** What a failed batch means: a wait, the end of the map, or a batch that the server will never take. */
type Verdict =
  | { reason: Exclude<SendError, 'ended'>; waitMs: number }
  | { reason: 'ended' }
  | { reason: 'refused' };

/** `failures` counts those in a row that are the network's, with this one. */
export function judgeFailure(error: unknown, failures: number): Verdict {
  const { status, retryAfter } = Object(error) as { status?: unknown; retryAfter?: unknown };
  const wait = (reason: Exclude<SendError, 'ended'>, waitMs: number): Verdict => ({
    reason,
    waitMs: Math.min(LONGEST_WAIT_MS, Math.max(SHORTEST_WAIT_MS, waitMs)),
  });
  if (status === 429) {
    const seconds = Number.isFinite(retryAfter) ? (retryAfter as number) : undefined;
    return wait('rate_limited', seconds === undefined ? RATE_LIMIT_WAIT_MS : seconds * 1000);
  }
  if (status === 401) return wait('unauthorized', UNAUTHORIZED_WAIT_MS);
  if (status === 403 || status === 404) return { reason: 'ended' };
  if (typeof status === 'number' && status >= 400 && status < 500) return { reason: 'refused' };
  return wait('network', SHORTEST_WAIT_MS * 2 ** Math.min(failures - 1, MOST_DOUBLINGS));
}
