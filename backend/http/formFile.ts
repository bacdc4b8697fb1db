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

/** The file in a field of the sent form, if there is one. */
export async function formFile(request: FastifyRequest, field: string): Promise<Blob | null> {
  if (!Buffer.isBuffer(request.body)) return null;
  const headers = { 'Content-Type': request.headers['content-type'] ?? '' };
  const answer = new Response(new Uint8Array(request.body), { headers });
  // React Native's types know no form that can be read.
  const form = (await answer.formData().catch(() => null)) as unknown as Map<
    string,
    unknown
  > | null;
  const file = form?.get(field);
  return file instanceof Blob ? file : null;
}
