import { Readable } from 'node:stream';
import type { FastifyRequest } from 'fastify';
import { sql } from 'kysely';
import type { Database } from '../database/openDatabase';
import { recordTurns } from './accountTurns';
import { callersNetwork } from './callersNetwork';

/** Of the stored text. Four characters of Base64 are three whole bytes. */
const PIECE_LENGTH = 4 * 250_000;

interface StoredFile {
  table: 'photos' | 'exported_documents';
  name: string;
  /** Of the stored text: `storedLength`. */
  length: number;
}

export const storedLength = sql<number>`octet_length(contents)`.as('length');

/**
 * A file that anybody with its address may load, for as long as their network takes. It is read as it leaves, in
 * turn: some dozen callers who never read on would fill the memory, and keep all others waiting.
 */
export function storedFile(
  database: Database,
  request: FastifyRequest,
  { table, name, length }: StoredFile,
): Readable {
  const readFrom = (start: number) =>
    database
      .selectFrom(table as 'photos')
      .select(sql<string>`substr(contents, ${start + 1}, ${PIECE_LENGTH})`.as('piece'))
      .where('name', '=', name)
      .executeTakeFirstOrThrow();
  async function* pieces() {
    for (let start = 0; start < length; start += PIECE_LENGTH) {
      const { piece } = await recordTurns.run(callersNetwork(request), () => readFrom(start));
      yield Buffer.from(piece, 'base64');
    }
  }
  return Readable.from(pieces());
}
