import type { FastifyReply, FastifyRequest } from 'fastify';

/** What the browser client needs, and no more; photos may come from other servers. */
const contentPolicy = [
  "default-src 'self'",
  // The reader of photographed start lists is WebAssembly.
  "script-src 'self' 'wasm-unsafe-eval'",
  "img-src 'self' data: blob: https:",
  "media-src 'self' data: blob:",
  "font-src 'self' data:",
  "connect-src 'self' data: blob:",
  "worker-src 'self' blob:",
  // react-native-web writes its styles into the page.
  "style-src 'self' 'unsafe-inline'",
  "object-src 'none'",
  "base-uri 'self'",
  "form-action 'self'",
  "frame-ancestors 'none'",
].join('; ');

/** Of the one file that may make functions from text: `src/platform/openCvWorker.ts`. It reaches nobody. */
const workerPolicy = "default-src 'none'; script-src 'self' 'unsafe-eval'; connect-src data:";

export async function securityHeaders({ url }: FastifyRequest, reply: FastifyReply) {
  reply.headers({
    'Content-Security-Policy': url === '/openCvWorker.js' ? workerPolicy : contentPolicy,
    'X-Content-Type-Options': 'nosniff',
    'X-Frame-Options': 'DENY',
    // Addresses carry tokens, those of a password reset for instance.
    'Referrer-Policy': 'same-origin',
  });
}
