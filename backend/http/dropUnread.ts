import type { FastifyReply, FastifyRequest } from 'fastify';
import { API_TIMEOUT_MS } from '@/server/apiSettings';

/**
 * Phones leave without a word. Once the app has given up, what it asked for must not stay in memory. Pictures
 * come without a token, and take as long as the network does.
 */
export async function dropUnread(
  { headers }: FastifyRequest,
  { raw }: FastifyReply,
): Promise<void> {
  if (!headers.authorization || raw.closed) return;
  const limit = setTimeout(() => raw.destroy(), API_TIMEOUT_MS).unref();
  raw.once('close', () => clearTimeout(limit));
}
