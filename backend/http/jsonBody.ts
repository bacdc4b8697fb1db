import type { Api } from './validation';

/** Records have a few levels. Whoever sends millions wants to keep the server busy. */
const maxDepth = 100;

/** PostgreSQL can't store this character, and a single one would stop a device's whole sync. */
const nulCharacters = /(?<!\\)((?:\\\\)*)\\u0000/g;

function isTooDeep(json: string): boolean {
  let depth = 0;
  let isText = false;
  for (let index = 0; index < json.length; index++) {
    const character = json[index];
    if (character === '\\') index++;
    else if (character === '"') isText = !isText;
    else if (isText) continue;
    else if (character === ']' || character === '}') depth--;
    else if ((character === '[' || character === '{') && ++depth > maxDepth) return true;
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
      if (isTooDeep(body)) return done(Object.assign(new Error('Too deep'), { statusCode: 400 }));
      void parseJson(request, body.replace(nulCharacters, '$1'), done);
    },
  );
}
