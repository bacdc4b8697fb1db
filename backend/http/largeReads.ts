import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';

/** In bytes: what reports may read for one request while nobody else is served. A squad's have a few megabytes. */
export const readLimit = { bytes: 16_000_000 };

/** The request is answered in a thread of its own: see `AnswerThreads`. */
export class TooMuchAtOnce extends Error {}

const counts = new WeakMap<Transaction<Tables>, number>();

/** Of a transaction that only reads, and so can be done anew elsewhere. */
export function limitReads(transaction: Transaction<Tables>): void {
  counts.set(transaction, 0);
}

/** Call it before the reading. */
export function countRead(transaction: Transaction<Tables>, bytes: number): void {
  const count = counts.get(transaction);
  if (count === undefined) return;
  if (count + bytes > readLimit.bytes) throw new TooMuchAtOnce();
  counts.set(transaction, count + bytes);
}
