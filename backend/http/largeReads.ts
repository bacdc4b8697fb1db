import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';

/** In bytes: what reports may read for one request while nobody else is served. A squad's have a few megabytes. */
export const readLimit = { bytes: 32_000_000 };

/** The request is answered in a thread of its own: see `AnswerThreads`. */
export class TooMuchAtOnce extends Error {}

const room = new WeakMap<Transaction<Tables>, number>();

/** Of a transaction that only reads, and so can be done anew elsewhere. */
export function limitReads(transaction: Transaction<Tables>, bytes = readLimit.bytes): void {
  room.set(transaction, bytes);
}

/** Call it before the reading. */
export function countRead(transaction: Transaction<Tables>, bytes: number): void {
  const left = room.get(transaction);
  if (left === undefined) return;
  if (bytes > left) throw new TooMuchAtOnce();
  room.set(transaction, left - bytes);
}
