import type { FastifyReply, FastifyRequest } from 'fastify';

const requestHeaders = [
  'Authorization',
  'Content-Type',
  'Accept',
  'X-App-Version',
  'X-Platform',
  'X-Device-Form',
  'X-Device-Id',
  'X-Device-Name',
  'X-Export-Mode',
  'X-Today',
];

/**
 * Any page may call the API: what it may see hangs on the token that it sends. The one cookie, of the live
 * maps, comes with no request of another site.
 */
export async function allowOtherOrigins(request: FastifyRequest, reply: FastifyReply) {
  reply.header('Access-Control-Allow-Origin', '*');
  reply.header('Access-Control-Expose-Headers', 'Retry-After, X-Changed-At, X-Started-At');
  if (request.method !== 'OPTIONS') return;
  return reply
    .headers({
      'Access-Control-Allow-Headers': requestHeaders.join(', '),
      'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
      'Access-Control-Max-Age': 86400,
    })
    .status(204)
    .send();
}
