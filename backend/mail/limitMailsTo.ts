import type { FastifyRequest } from 'fastify';
import type { Database } from '../database/openDatabase';
import { callersNetwork } from '../http/callersNetwork';
import { countRequest, tooMany } from '../http/limitRequests';
import { Refusal } from '../http/refusal';

/**
 * Seconds to wait. Anybody can have the server write to any address, from as many accounts as they like: nobody's
 * mailbox may be filled like that. Whoever tries must not keep others from writing there, either.
 */
async function countMailTo(
  database: Database,
  request: Pick<FastifyRequest, 'ip'>,
  address: string,
): Promise<number> {
  // Most mailboxes take whatever stands behind a plus.
  const mailbox = address
    .trim()
    .toLowerCase()
    .replace(/\+[^@]*/, '');
  const mails = `others’ mails to ${mailbox}`;
  const ofNetwork = `${mails} from ${callersNetwork(request, 48)}`;
  const wait = await countRequest(database, ofNetwork, { limit: 10, seconds: 3600 });
  return wait || countRequest(database, mails, { limit: 60, seconds: 3600 });
}

export async function limitMailsTo(...mail: Parameters<typeof countMailTo>): Promise<void> {
  const retryAfter = await countMailTo(...mail);
  if (retryAfter > 0) throw new Refusal(429, tooMany, { retryAfter });
}

/** For what the app tells as well: it needs no further mail. */
export async function mayMailTo(...mail: Parameters<typeof countMailTo>): Promise<boolean> {
  return (await countMailTo(...mail)) === 0;
}
