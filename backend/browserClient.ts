import { resolve } from 'node:path';
import fastifyStatic from '@fastify/static';
import type { FastifyInstance } from 'fastify';
import { notFound, Refusal } from './http/refusal';

/** The exporter puts a hash of the content into the names of scripts and assets. */
const hashedName = /[.-][0-9a-f]{32}[.@]/;

/** Serves the exported browser client; the addresses of its screens are all answered by its one page. */
export function addBrowserClient(app: FastifyInstance, folder: string): void {
  app.register(fastifyStatic, {
    root: resolve(folder),
    cacheControl: false,
    preCompressed: true,
    setHeaders: (reply, path) => {
      const lifetime = hashedName.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache';
      reply.header('Cache-Control', lifetime);
    },
  });
  app.setNotFoundHandler((request, reply) => {
    const isRead = request.method === 'GET' || request.method === 'HEAD';
    // A file of an older version, whose page must learn that it is gone.
    const isFile = /^[^?]*\.\w+(\?|$)/.test(request.url);
    if (!isRead || isFile) throw new Refusal(404, notFound);
    return reply.sendFile('index.html');
  });
}
