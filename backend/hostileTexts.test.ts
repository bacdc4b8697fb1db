/** @jest-environment node */
import { once } from 'node:events';
import { createServer, request as open } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { RouteOptions } from 'fastify';
import { z } from 'zod';
import type { Server } from './createServer';
import { freshDatabase } from './testing/freshDatabase';

const database = freshDatabase('SQLite');
const routes: RouteOptions[] = [];
let server: Server;
beforeAll(async () => {
  server = await database.startServer({ onRoute: (route) => routes.push(route) });
});

const runs = ['a', ' ', '@', '.', '1', '\\\\', '"', '<', '%'];

/** Of about this length. Careless patterns take quadratic time over either. */
const hostileTexts: Record<string, (length: number) => string> = {
  'long runs': (length) => runs.map((piece) => piece.repeat(length / runs.length)).join(''),
  'an endless address': (length) => `a@${'a.'.repeat(length / 2)}@`,
};

/** What routes read from forms, which have no schema. */
const formFields = ['action', 'email', 'password', 'two_factor_token', 'code', 'event_id', 'photo'];

/** A value with the text in each field that the schema names, at whatever depth. */
function filled(schema: unknown, text: string): unknown {
  if (schema instanceof z.ZodObject) {
    const fields = Object.entries(schema.shape).map(([name, field]) => [name, filled(field, text)]);
    return Object.fromEntries(fields);
  }
  if (schema instanceof z.ZodArray) return [filled(schema.element, text)];
  if (schema instanceof z.ZodPipe) return filled(schema.in, text);
  const wrapped = schema as { unwrap?: () => unknown };
  return wrapped?.unwrap ? filled(wrapped.unwrap(), text) : text;
}

const textsIn = (value: unknown): number =>
  typeof value === 'object' && value
    ? Object.values(value)
        .map(textsIn)
        .reduce((a, b) => a + b, 0)
    : 1;

interface Sent {
  method: string;
  path: string;
  type: string;
  body: Buffer;
  headers: Record<string, string>;
}

/** Milliseconds of all threads, the test's own included. Servers may hang up on what is too long. */
async function processorTime(url: string, sent: Sent): Promise<number> {
  const { method, path, type, body, headers } = sent;
  const before = process.cpuUsage();
  await new Promise<void>((done) => {
    const { hostname, port } = new URL(url);
    const sizes = { 'Content-Type': type, 'Content-Length': body.length };
    const request = open(
      { hostname, port, method, path, headers: { ...headers, ...sizes } },
      (answer) => answer.resume().on('close', done),
    );
    request.on('error', () => done());
    request.end(body);
  });
  const { user, system } = process.cpuUsage(before);
  return (user + system) / 1000;
}

/** The engine cleans up now and then, or compiles what has become hot. */
async function leastTime(url: string, sent: Sent, enough = 0): Promise<number> {
  let least = Number.POSITIVE_INFINITY;
  for (let tries = 0; tries < 6 && least > enough; tries++) {
    least = Math.min(least, await processorTime(url, sent));
  }
  return least;
}

function formOf(texts: Record<string, string>): Buffer {
  const parts = Object.entries(texts).map(
    ([name, text]) => `--x\r\nContent-Disposition: form-data; name="${name}"\r\n\r\n${text}\r\n`,
  );
  return Buffer.from(`${parts.join('')}--x--\r\n`);
}

/** As much as any body may have without a token, a megabyte in each field, and long texts in the address. */
function* requestsTo(
  { method, url, schema = {} }: RouteOptions,
  textOf: (length: number) => string,
): Generator<Sent> {
  const { body, querystring } = schema as { body?: unknown; querystring?: unknown };
  const parameter = encodeURIComponent(textOf(90));
  const query = querystring instanceof z.ZodObject ? Object.keys(querystring.shape) : ['x'];
  const inQuery = encodeURIComponent(textOf(Math.floor(2000 / query.length)));
  const path = url.replace(/:\w+|\*/g, parameter);
  const asked = `${path}?${query.map((name) => `${name}=${inQuery}`).join('&')}`;
  const header = textOf(1000);
  const names = ['Accept-Language', 'Cookie', 'X-Device-Name', 'X-Today'];
  const headers = Object.fromEntries(names.map((name) => [name, header]));
  const sent = { method: Array.isArray(method) ? 'POST' : method, path: asked, headers };
  if (method === 'GET') {
    yield { ...sent, type: 'application/json', body: Buffer.alloc(0) };
    return;
  }
  const sample = body ? filled(body, '') : Object.fromEntries(formFields.map((name) => [name, '']));
  // Above some megabytes the test would measure itself.
  const long = Math.min(1_000_000, 5_000_000 / textsIn(sample));
  for (const length of [240_000 / textsIn(sample) / 2, long]) {
    const text = textOf(length);
    const json = JSON.stringify(body ? filled(body, text) : { ...Object(sample), email: text });
    yield { ...sent, type: 'application/json', body: Buffer.from(json) };
    const texts = Object.fromEntries(formFields.map((name) => [name, textOf(length / 4)]));
    if (!body) yield { ...sent, type: 'multipart/form-data; boundary=x', body: formOf(texts) };
  }
}

test('no route is kept busy by the texts of strangers', async () => {
  const bare = createServer((request, response) => {
    request.resume().on('end', () => response.end());
  }).listen(0, '127.0.0.1');
  await once(bare, 'listening');
  const bareUrl = `http://127.0.0.1:${(bare.address() as AddressInfo).port}`;
  const slow: string[] = [];
  const walked = routes.filter(({ method }) => method !== 'HEAD' && method !== 'OPTIONS');
  expect(walked.length).toBeGreaterThan(100);
  for (const route of walked) {
    for (const [kind, textOf] of Object.entries(hostileTexts)) {
      for (const sent of requestsTo(route, textOf)) {
        const taken = await leastTime(server.url, sent, 50);
        // A slow machine takes that long to send and read a large body.
        const own = taken > 50 ? taken - (await leastTime(bareUrl, sent)) : 0;
        const what = `${route.method} ${route.url} with ${sent.body.length} bytes of ${kind}`;
        if (own > 50) slow.push(`${what}: ${own.toFixed()} ms`);
      }
    }
  }
  bare.close();
  expect(slow).toEqual([]);
}, 100_000);
