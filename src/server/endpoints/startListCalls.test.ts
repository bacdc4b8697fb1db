import { startListReadError } from './startListCalls';

test.each([
  { failure: { status: 422, code: 'start_list_fetch_failed' }, kind: 'start_list_fetch_failed' },
  { failure: { status: 200, code: 'start_list_empty' }, kind: 'start_list_empty' },
  { failure: { status: 429 }, kind: 'rate_limited' },
  { failure: { status: 404 }, kind: 'not_found' },
  { failure: { status: 422, errors: { url: ['Wrong host'] } }, kind: 'validation' },
  { failure: { status: 422, errors: null }, kind: 'failed' },
  { failure: { status: 503 }, kind: 'failed' },
  { failure: undefined, kind: 'failed' },
])('$failure tells "$kind"', ({ failure, kind }) => {
  expect(startListReadError(failure)).toBe(kind);
});
