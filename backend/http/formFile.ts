import type { FastifyRequest } from 'fastify';
import type { Api } from './validation';

/** Lets routes take forms, whose bodies they get as they came. */
export function readForms(api: Api): void {
  api.addContentTypeParser(
    'multipart/form-data',
    { parseAs: 'buffer' },
    (_, body: Buffer, done: (error: null, body: Buffer) => void) => done(null, body),
  );
}

async function readForm(request: FastifyRequest): Promise<Map<string, unknown>> {
  if (!Buffer.isBuffer(request.body)) return new Map();
  const headers = { 'Content-Type': request.headers['content-type'] ?? '' };
  const answer = new Response(new Uint8Array(request.body), { headers });
  // React Native's types know no form that can be read.
  const form = (await answer.formData().catch(() => [])) as unknown as Iterable<[string, unknown]>;
  return new Map(form);
}

/** The file in a field of the sent form, if there is one. */
export async function formFile(request: FastifyRequest, field: string): Promise<Blob | null> {
  const file = (await readForm(request)).get(field);
  return file instanceof Blob ? file : null;
}

/** What was typed into the sent form, by field. */
export async function formTexts(request: FastifyRequest): Promise<Record<string, string>> {
  const form = await readForm(request);
  // PostgreSQL has no such character.
  return Object.fromEntries(
    [...form].map(([name, text]) => [name, String(text).replaceAll('\0', '')]),
  );
}
