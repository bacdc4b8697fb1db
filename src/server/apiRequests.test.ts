/** @jest-environment node */
import { http } from '@/platform/http';
import { network } from '@/platform/network';
import { ApiRequests } from './apiRequests';

type Answer = () => Promise<Response>;

const json =
  (status: number, body: unknown, headers = {}): Answer =>
  async () =>
    Response.json(body, { status, headers });

const text =
  (status: number, type: string, content: () => string | ReadableStream): Answer =>
  async () =>
    new Response(content(), { status, headers: { 'Content-Type': type } });

const page = (status: number) => text(status, 'text/html', () => '<html>');
const noNetwork: Answer = () => Promise.reject(new TypeError('Network request failed'));
const noAnswer: Answer = () => new Promise(() => {});
const endless = (status: number) => text(status, 'application/json', () => new ReadableStream());

const send = jest.spyOn(http, 'send');
let client: ApiRequests;

/** In turn; the last one stays. */
function answerWith(...answers: Answer[]) {
  for (const answer of answers) send.mockImplementationOnce(answer);
  send.mockImplementation(answers.at(-1)!);
}

/** What a call ends with, however long it waits. */
async function ended(call: Promise<unknown>) {
  const end = call.then(
    (value) => ({ value }),
    (error) => ({ error }),
  );
  await jest.runAllTimersAsync();
  return end;
}

beforeEach(() => {
  jest.useFakeTimers();
  send.mockReset();
  jest.spyOn(network, 'isConnected').mockReset().mockResolvedValue(true);
  client = new ApiRequests();
  client.setToken('mine');
});

const invalid = 'Server returned an invalid response. Please try again.';
const offline = 'Network error. Please check your connection.';
const expired = 'Session expired. Please log in again.';
const outdated = 'A newer app version is required to sync.';
const wait = (seconds: number) =>
  `Too many requests. Please wait ${seconds} seconds before trying again.`;

test.each<{ on: string; answer: Answer; error: object; attempts?: number }>([
  {
    on: 'a refused token',
    answer: json(401, { message: 'Unauthenticated.' }),
    error: { message: expired, status: 401 },
  },
  {
    on: 'an outdated app',
    answer: json(426, { message: '', apk_url: 'a' }),
    error: { message: outdated, apk_url: 'a', status: 426 },
  },
  {
    on: 'too many requests',
    answer: json(429, {}, { 'Retry-After': '12' }),
    error: { message: wait(12), status: 429, retryAfter: 12 },
  },
  {
    on: 'too many requests until a date',
    answer: json(429, {}, { 'Retry-After': 'Fri, 02 Jan 2026 10:00:00 GMT' }),
    error: { message: wait(60), status: 429, retryAfter: 60 },
  },
  {
    on: 'a refused field',
    answer: json(422, { message: 'No', errors: { name: ['Taken'] }, status: 'invalid' }),
    error: { message: 'No', errors: { name: ['Taken'] }, status: 422 },
  },
  {
    on: 'a refusal without a message',
    answer: json(409, { code: 'gone' }),
    error: { message: invalid, code: 'gone', status: 409 },
  },
  {
    on: 'a refusal that is a list',
    answer: json(400, ['No']),
    error: { message: invalid, status: 400 },
  },
  { on: 'a page in place of data', answer: page(200), error: { message: invalid } },
  {
    on: "a proxy's limit to the length",
    answer: page(413),
    error: { message: invalid, status: 413 },
  },
  {
    on: 'data that breaks off',
    answer: text(200, 'application/json', () => '{"data": ['),
    error: { message: offline },
  },
  {
    on: 'server errors',
    answer: json(503, { message: 'Busy' }),
    error: { message: 'Busy', status: 503 },
    attempts: 4,
  },
  { on: 'a dead gateway', answer: page(502), error: { message: invalid }, attempts: 4 },
  { on: 'a dead network', answer: noNetwork, error: { message: offline }, attempts: 4 },
])('a request fails on $on', async ({ answer, error, attempts = 1 }) => {
  answerWith(answer);
  expect(await ended(client.get('/athletes'))).toEqual({ error });
  expect(send).toHaveBeenCalledTimes(attempts);
});

test.each<{ on: string; answer: Answer; error: object; attempts?: number }>([
  { on: 'a refused token', answer: page(401), error: { message: expired, status: 401 } },
  {
    on: 'too many requests',
    answer: json(429, { message: 'Later' }),
    error: { message: 'Later', status: 429 },
  },
  {
    on: 'a dead network',
    answer: noNetwork,
    error: { message: 'Upload failed. Please check your connection.' },
    attempts: 4,
  },
])('an upload fails on $on', async ({ answer, error, attempts = 1 }) => {
  answerWith(answer);
  expect(await ended(client.uploadFile('/photo', new FormData()))).toEqual({ error });
  expect(send).toHaveBeenCalledTimes(attempts);
});

test('an empty answer is a success', async () => {
  answerWith(async () => new Response(null, { status: 204 }));
  expect(await ended(client.delete('/events/1'))).toEqual({ value: { data: null } });
});

test('a server that comes back is waited for, longer each time', async () => {
  const times: number[] = [];
  const busy: Answer = () => {
    times.push(Date.now());
    return page(503)();
  };
  answerWith(busy, busy, busy, json(200, { data: 1 }));
  const startedAt = Date.now();
  expect(await ended(client.get('/athletes'))).toEqual({ value: { data: 1 } });
  const [first, second, third] = times as [number, number, number];
  const waits = [second - first, third - second, Date.now() - third];
  expect(first).toBe(startedAt);
  for (const [attempt, least] of [1000, 2000, 4000].entries()) {
    expect(waits[attempt]).toBeGreaterThanOrEqual(least);
    expect(waits[attempt]).toBeLessThan(least + 500);
  }
});

test('server errors are not retried for a caller that says so, a missing answer is', async () => {
  const options = { retryServerErrors: false };
  answerWith(noNetwork, json(500, { message: 'Unreadable' }));
  const end = await ended(client.post('/events/1/start-list/parse', {}, options));
  expect(end).toEqual({ error: { message: 'Unreadable', status: 500 } });
  expect(send).toHaveBeenCalledTimes(2);
});

describe('the time-out', () => {
  test.each([
    { without: 'an answer', answer: noAnswer, attempts: 4 },
    { without: 'the end of the answer', answer: endless(200), attempts: 1 },
    { without: 'the end of a server error', answer: endless(500), attempts: 4 },
  ])('ends a transfer without $without', async ({ answer, attempts }) => {
    answerWith(answer);
    const startedAt = Date.now();
    expect(await ended(client.get('/athletes'))).toEqual({
      error: { message: 'Request timed out. Please check your connection and try again.' },
    });
    const signals = send.mock.calls.map(([, request]) => request.signal?.aborted);
    expect(signals).toEqual(Array(attempts).fill(true));
    expect(Math.floor((Date.now() - startedAt) / 30_000)).toBe(attempts);
  });

  test('gives an upload a minute', async () => {
    answerWith(endless(200));
    const startedAt = Date.now();
    expect(await ended(client.uploadFile('/photo', new FormData()))).toEqual({
      error: { message: 'Upload timed out. Please check your connection and try again.' },
    });
    expect(Date.now() - startedAt).toBe(60_000);
  });
});

let isCancelled = false;

test.each([
  { meanwhile: 'nothing happened', change: () => {}, attempts: 4 },
  { meanwhile: 'the same token was set', change: () => client.setToken('mine'), attempts: 4 },
  { meanwhile: 'the user signed out', change: () => client.setToken(null), attempts: 1 },
  { meanwhile: 'another user signed in', change: () => client.setToken('theirs'), attempts: 1 },
  {
    meanwhile: 'the device lost its network',
    change: () => void jest.spyOn(network, 'isConnected').mockResolvedValueOnce(false),
    attempts: 1,
  },
  {
    meanwhile: 'the caller gave up',
    change: () => {
      isCancelled = true;
    },
    attempts: 1,
  },
])('when $meanwhile, a change is sent $attempts times', async ({ change, attempts }) => {
  answerWith(noNetwork);
  const end = ended(client.post('/sync', {}, { isCancelled: () => isCancelled }));
  change();
  expect(await end).toEqual({ error: { message: offline } });
  expect(send).toHaveBeenCalledTimes(attempts);
});

describe('a refused token', () => {
  const onUnauthorized = jest.fn();
  const optOut = { suppressUnauthorizedHandler: true };

  beforeEach(() => {
    onUnauthorized.mockReset();
    answerWith(page(401));
  });

  test('is reported, and dropped where nobody listens', async () => {
    await ended(client.post('/live-maps/1/leave', undefined, optOut));
    expect(client.getToken()).toBe('mine');
    client.setOnUnauthorized(onUnauthorized);
    await ended(client.get('/athletes'));
    expect([client.getToken(), onUnauthorized.mock.calls.length]).toEqual(['mine', 1]);
    await ended(client.post('/live-maps/1/leave', undefined, optOut));
    expect(onUnauthorized).toHaveBeenCalledTimes(1);

    const withoutHook = new ApiRequests();
    withoutHook.setToken('mine');
    await ended(withoutHook.get('/athletes'));
    expect(withoutHook.getToken()).toBeNull();
  });

  test('of an earlier session leaves the present one alone', async () => {
    const end = ended(client.get('/athletes'));
    client.setToken('theirs');
    expect(await end).toEqual({ error: { message: expired, status: 401 } });
    expect(client.getToken()).toBe('theirs');
  });
});

test.each([
  { answer: json(426, { minimum_version: '2.0.0' }), told: { minimum_version: '2.0.0' } },
  { answer: page(426), told: {} },
])('the app learns that it is outdated: $told', async ({ answer, told }) => {
  const onUpgradeRequired = jest.fn();
  client.setOnUpgradeRequired(onUpgradeRequired);
  answerWith(answer);
  await ended(client.get('/athletes'));
  expect(onUpgradeRequired.mock.calls).toEqual([[told]]);
});

test.each([
  { answer: page(200), verdict: 'valid', attempts: 1 },
  { answer: page(401), verdict: 'invalid', attempts: 1 },
  { answer: page(500), verdict: 'unknown', attempts: 1 },
  { answer: noNetwork, verdict: 'unknown', attempts: 1 },
  { answer: page(200), token: '', verdict: 'invalid', attempts: 0 },
])('a session check says $verdict and changes nothing', async (given) => {
  const { answer, token = 'mine', verdict, attempts } = given;
  client.setToken(token);
  answerWith(answer);
  expect(await ended(client.verifySession())).toEqual({ value: verdict });
  expect(send).toHaveBeenCalledTimes(attempts);
  expect(client.getToken()).toBe(token || null);
});

test('nothing is sent in the clear', async () => {
  const insecure = new ApiRequests('http://kestrova.example/api');
  insecure.setToken('mine');
  await expect(insecure.get('/athletes')).rejects.toThrow('HTTPS is required');
  expect(await insecure.verifySession()).toBe('unknown');
  expect(send).not.toHaveBeenCalled();
});

test('the log keeps no secret', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const error = jest.spyOn(console, 'error').mockImplementation();
  const secret = 'k3strel';
  const details = { note: 'x'.repeat(150), data: { token: secret.repeat(9) }, code: secret };
  answerWith(json(401, details), json(422, details), page(426), () =>
    Promise.reject(new Error(`No route to /athlete-invite/${secret}`)),
  );
  for (let call = 0; call < 4; call += 1) await ended(client.get(`/athlete-invite/${secret}`));
  const log = [...warn.mock.calls, ...error.mock.calls].join('\n');
  warn.mockRestore();
  error.mockRestore();
  expect(log).toContain('/athlete-invite/[redacted]');
  expect(log).not.toContain(secret.slice(0, 5));
});
