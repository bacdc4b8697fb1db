import { getHeapStatistics } from 'node:v8';
import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';

/** In bytes: what reports may read for one request while nobody else is served. A squad's have a few megabytes. */
export const readLimit = { bytes: 32_000_000 };

/** The request is answered in a thread of its own: see `AnswerThreads`. */
export class TooMuchAtOnce extends Error {}

interface Room {
  bytes: number;
  refusal: () => Error;
}

const room = new WeakMap<Transaction<Tables>, Room>();

/** Of a transaction that only reads, and so can be done anew elsewhere. */
export function limitReads(transaction: Transaction<Tables>, bytes = readLimit.bytes): void {
  room.set(transaction, { bytes, refusal: () => new TooMuchAtOnce() });
}

/**
 * In bytes: what one change may read of what is there already. Ten years of an athlete, who is deleted, are less. In
 * memory it takes up to four times as much, and with more one account could end the server.
 */
export const changeLimit = { bytes: getHeapStatistics().heap_size_limit / 8 };

/** Of a transaction that writes. */
export function limitChange(transaction: Transaction<Tables>): void {
  const refusal = () => Object.assign(new Error('Too much to change'), { statusCode: 413 });
  room.set(transaction, { bytes: changeLimit.bytes, refusal });
}

/** Call it before the reading. */
export function countRead(transaction: Transaction<Tables>, bytes: number): void {
  const left = room.get(transaction);
  if (left === undefined) return;
  if (bytes > left.bytes) throw left.refusal();
  left.bytes -= bytes;
}
