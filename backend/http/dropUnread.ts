import type { FastifyReply, FastifyRequest } from 'fastify';
import { API_TIMEOUT_MS } from '@/server/apiSettings';

/**
 * Phones leave without a word: an answer that nobody reads must not stay in memory. A long one may take its time
 * on a weak network, as long as it moves.
 */
export async function dropUnread(_: FastifyRequest, { raw }: FastifyReply): Promise<void> {
  raw.setTimeout(API_TIMEOUT_MS, () => raw.destroy());
}
