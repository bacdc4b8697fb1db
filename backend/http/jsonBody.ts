import type { Api } from './validation';

/** PostgreSQL can't store this character, and a single one would stop a device's whole sync. */
function withoutNulCharacters(value: unknown): unknown {
  return JSON.parse(JSON.stringify(value), (_, part) =>
    typeof part === 'string' ? part.replaceAll('\0', '') : part,
  );
}

/** The app names the JSON type on every request, also where it sends no body. */
export function readJsonBodies(api: Api): void {
  const parseJson = api.getDefaultJsonParser('remove', 'remove');
  api.addContentTypeParser<string>(
    'application/json',
    { parseAs: 'string' },
    (request, body, done) => {
      if (body === '') return done(null);
      parseJson(request, body, (error, value) =>
        done(error, !error && body.includes('\\u0000') ? withoutNulCharacters(value) : value),
      );
    },
  );
}
