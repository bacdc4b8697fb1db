import { setImmediate as pause } from 'node:timers/promises';
import { asciiJson } from '@/shared/asciiJson';
import type { Database } from '../database/openDatabase';
import { recordTurns } from '../http/accountTurns';
import { columns, type Row } from './changedRows';
import { erasedData } from './eraseRecords';
import { batchesOf } from './records';

/** Text, or what has to be read before the next text can be made: little, since nobody else is answered meanwhile. */
export type AnswerPart = string | ((database: Database) => Promise<unknown>);

/** One row of an answer. */
export interface Listed {
  row?: Row;
  /** Empty when there is nothing left to tell. */
  textOf: () => string;
}

/** In characters. */
const PIECE_SIZE = 500_000;

/** Nothing of a row stays in memory behind its text. Gives the comma for what may follow in the same list. */
export function* partsOf(rows: readonly Listed[], comma = ''): Generator<AnswerPart, string> {
  for (const [place, { row, textOf }] of rows.entries()) {
    if (row?.unread_bytes) {
      const unread = nextUnread(rows, place);
      yield (database) => readContents(database, unread);
    }
    const text = textOf();
    if (row) row.data = '';
    if (!text) continue;
    yield comma + text;
    comma = ',';
  }
  return comma;
}

/** As many as make a piece. */
function nextUnread(rows: readonly Listed[], from: number): Row[] {
  const next: Row[] = [];
  let bytes = 0;
  for (let place = from; place < rows.length && bytes < PIECE_SIZE; place++) {
    const { row } = rows[place]!;
    if (!row?.unread_bytes) continue;
    next.push(row);
    bytes += row.unread_bytes;
  }
  return next;
}

/** What others have moved meanwhile comes with the next answer, if the device still may have it. */
async function readContents(database: Database, rows: readonly Row[]): Promise<void> {
  for (const batch of batchesOf(rows)) {
    const found = await database
      .selectFrom('records')
      .select(columns)
      .where('type', '=', batch[0]!.type)
      .where(
        'id',
        'in',
        batch.map(({ id }) => id),
      )
      .execute();
    const present = new Map(found.map((row) => [row.id, row]));
    for (const row of batch) {
      const now = present.get(row.id);
      const contents = now?.scope === row.scope ? now : { data: erasedData };
      Object.assign(row, contents, { unread_bytes: 0 });
    }
  }
}

/** Each piece is compressed while the next one is made, in turn with whatever else the account asks for. */
export async function* piecesOf(
  database: Database,
  userId: string,
  parts: Iterable<AnswerPart>,
  toBytes = (text: string) => Buffer.from(asciiJson(text), 'latin1'),
): AsyncGenerator<Buffer> {
  const rest = parts[Symbol.iterator]();
  let isOver = false;
  const makePiece = async () => {
    // Lets the stream hand on the last one before this one keeps the thread busy.
    await pause();
    let piece = '';
    while (piece.length < PIECE_SIZE) {
      const { value, done } = rest.next();
      if (done) {
        isOver = true;
        break;
      }
      if (typeof value === 'string') piece += value;
      else {
        await value(database);
        await pause();
      }
    }
    return toBytes(piece);
  };
  while (!isOver) yield await recordTurns.run(userId, makePiece);
}
