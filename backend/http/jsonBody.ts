import { randomInt } from 'node:crypto';
import type { Api } from './validation';

/** Records have a few levels. Whoever sends millions wants to keep the server busy. */
const maxDepth = 100;

/** Lists and objects in a body. Millions of empty ones are read for seconds; a device's records have some thousand. */
const maxNested = 500_000;

/**
 * Different names of fields in a body. A million of them are read for seconds; records have some hundred, and those that
 * people think of themselves.
 */
const maxNames = 20_000;

/** Nobody can choose names that count as one. */
const base = randomInt(2 ** 31) * 2 + 1;

/** PostgreSQL can't store this character, and a single one would stop a device's whole sync. */
const nulCharacters = /(?<!\\)((?:\\\\)*)\\u0000/g;

/** Looked up once: in the tests' sandbox that takes longer than all the rest. */
const { imul } = Math;

function isTooMuch(json: string): boolean {
  let depth = 0;
  let nested = 0;
  let isText = false;
  /** Of the last text. */
  let hash = 0;
  const names = new Set<number>();
  for (let index = 0; index < json.length; index++) {
    const character = json[index];
    if (character === '\\') hash = (imul(hash, base) + json.charCodeAt(++index)) | 0;
    else if (character === '"') {
      isText = !isText;
      if (isText) hash = 0;
    } else if (isText) hash = (imul(hash, base) + json.charCodeAt(index)) | 0;
    else if (character === ':') {
      if (names.add(hash).size > maxNames) return true;
    } else if (character === ']' || character === '}') depth--;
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
      if (isTooMuch(body)) {
        return done(Object.assign(new Error('Too much'), { statusCode: 400 }));
      }
      void parseJson(request, body.replace(nulCharacters, '$1'), done);
    },
  );
}
