import type { Api } from './validation';

/** Records have a few levels. Whoever sends millions wants to keep the server busy. */
const maxDepth = 100;

/** Lists and objects in a body. Millions of empty ones are read for seconds; a device's records have some thousand. */
const maxNested = 500_000;

/** PostgreSQL can't store this character, and a single one would stop a device's whole sync. */
const nulCharacters = /(?<!\\)((?:\\\\)*)\\u0000/g;

function isTooNested(json: string): boolean {
  let depth = 0;
  let nested = 0;
  let isText = false;
  for (let index = 0; index < json.length; index++) {
    const character = json[index];
    if (character === '\\') index++;
    else if (character === '"') isText = !isText;
    else if (isText) continue;
    else if (character === ']' || character === '}') depth--;
    else if (character === '[' || character === '{') {
      if (++depth > maxDepth || ++nested > maxNested) return true;
    }
  }
  return false;
}

/** The app names the JSON type on every request, also where it sends no body. */
export function readJsonBodies(api: Api): void {
  const parseJson = api.getDefaultJsonParser('remove', 'remove');
  api.addContentTypeParser<string>(
    'application/json',
    { parseAs: 'string' },
    (request, body, done) => {
      if (body === '') return done(null);
      if (isTooNested(body)) {
        return done(Object.assign(new Error('Too nested'), { statusCode: 400 }));
      }
      void parseJson(request, body.replace(nulCharacters, '$1'), done);
    },
  );
}
