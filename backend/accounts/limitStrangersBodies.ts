import { type Readable, Transform } from 'node:stream';
import type { FastifyReply, FastifyRequest } from 'fastify';
import type { Database } from '../database/openDatabase';
import { requireSession } from './sessions';

/** In bytes; a registration has less. Thousands of longer ones that never end would fill the memory. */
const LONGEST = 16 * 1024;

/** Before a body is read: long ones come from who is signed in, but for what tells of crashes. */
export const limitStrangersBodies =
  (database: Database) =>
  async (request: FastifyRequest, _: FastifyReply, body: Readable): Promise<Readable> => {
    const { headers, routeOptions } = request;
    if (routeOptions.config.servesEveryVersion) return body;
    if (Number(headers['content-length'] ?? 0) > LONGEST) await requireSession(database, request);
    if (!headers['transfer-encoding']) return body;
    // A proxy may send a body on in pieces, without its length. Who signs in anew may still name an ended session.
    const isStranger = await requireSession(database, request).then(
      () => false,
      () => true,
    );
    return isStranger ? body.pipe(upToLongest()) : body;
  };

function upToLongest(): Transform {
  let length = 0;
  return new Transform({
    transform(piece: Buffer, _encoding, done) {
      length += piece.length;
      const isLong = length > LONGEST;
      done(isLong ? Object.assign(new Error('Too long'), { statusCode: 413 }) : null, piece);
    },
  });
}
