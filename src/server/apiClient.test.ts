/** @jest-environment node */

import { i18n } from '@/i18n';
import { http } from '@/platform/http';
import { APP_VERSION } from '@/shared/config';
import { toDateString } from '@/shared/days';
import { type ApiClient, createApiClient } from './apiClient';
import { API_URL } from './apiSettings';
import { setDeviceId, setDeviceName } from './requestHeaders';

jest.mock('@/platform/windowSize', () => ({ windowSize: () => ({ width: 1280, height: 800 }) }));

const send = jest.spyOn(http, 'send');
let client: ApiClient;

beforeEach(() => {
  send.mockReset().mockImplementation(async () => Response.json({ data: [] }));
  client = createApiClient();
});

/** The one request that was sent. */
function sent() {
  expect(send).toHaveBeenCalledTimes(1);
  const [url, { method, body, headers }] = send.mock.calls[0]!;
  return { url, method, body, headers };
}

describe('the headers', () => {
  const session = {
    Accept: 'application/json',
    'Accept-Language': 'cs',
    'X-Today': toDateString(new Date()),
    Authorization: 'Bearer mine',
  };
  const app = {
    'Content-Type': 'application/json',
    'X-App-Version': APP_VERSION,
    'X-Platform': 'android',
    'X-Device-Form': 'tablet',
  };
  const device = { 'X-Device-Id': 'd1', 'X-Device-Name': 'Jana%E2%80%99s tablet %F0%9F%8E%AF' };

  beforeEach(async () => {
    await i18n.changeLanguage('cs');
    setDeviceId('d1');
    setDeviceName('Jana’s tablet 🎯\ud83c');
    client.setToken('mine');
  });

  test.each<{ of: string; call: () => Promise<unknown>; headers: object }>([
    {
      of: 'a request',
      call: () => client.get('/athletes'),
      headers: { ...session, ...app, ...device },
    },
    {
      of: 'an export',
      call: () => client.exportDiaryEntries('a1'),
      headers: { ...session, ...app, ...device, 'X-Export-Mode': 'true' },
    },
    {
      of: 'an upload',
      call: () => client.uploadFile('/photo', new FormData()),
      headers: session,
    },
    {
      of: 'a session check',
      call: () => client.verifySession(),
      headers: { ...session, ...app },
    },
  ])('of $of', async ({ call, headers }) => {
    await call();
    expect(sent().headers).toEqual(headers);
  });

  test('name neither token nor device while there is none', async () => {
    setDeviceId('');
    setDeviceName('');
    client.setToken('');
    await client.get('/athletes');
    const { Authorization, ...withoutToken } = session;
    expect(sent().headers).toEqual({ ...withoutToken, ...app });
  });
});

test.each<{ call: (api: ApiClient) => Promise<unknown>; request: string; body?: string }>([
  { call: (api) => api.leaveLiveMap(7), request: 'POST /live-maps/7/leave' },
  {
    call: (api) => api.markDiaryEntryCommentsRead('e1'),
    request: 'POST /diary-entries/e1/comments/read',
    body: '{}',
  },
  {
    call: (api) => api.withdrawObjection(['profiling']),
    request: 'DELETE /consent/objection',
    body: '{"types":["profiling"]}',
  },
  {
    call: (api) => api.exportDiaryEntries('a1', []),
    request: 'POST /diary-entries/export',
    body: '{"athlete_id":"a1"}',
  },
  {
    call: (api) => api.register('Jana', 'a@b.cz', 'x'),
    request: 'POST /auth/register',
    body: '{"name":"Jana","email":"a@b.cz","password":"x","password_confirmation":"x","language":"en","consents":["terms_privacy"]}',
  },
  {
    call: (api) => api.parseStartListUrl('e/1', ' https://registry.example/list '),
    request: 'POST /events/e%2F1/start-list/parse',
    body: '{"url":"https://registry.example/list"}',
  },
  { call: (api) => api.unshareTeam('a/b', 'ž'), request: 'DELETE /teams/a%2Fb/share/%C5%BE' },

  // Form values without the empty ones, and with them.
  { call: (api) => api.getDiaryEntries(), request: 'GET /diary-entries' },
  {
    call: (api) => api.getDiaryEntries({ end_date: '', athlete_id: 'a b' }),
    request: 'GET /diary-entries?athlete_id=a+b',
  },
  {
    call: (api) => api.searchDiaryEntries('', 'cold & calm'),
    request: 'GET /diary-entries/search?athlete_id=&query=cold+%26+calm',
  },
  {
    call: (api) => api.compareAthleteDiaries(['a1', 'a2']),
    request: 'GET /athletes/diary-comparison?athlete_ids%5B%5D=a1&athlete_ids%5B%5D=a2&period=30d',
  },
  // Components of an address.
  {
    call: (api) => api.getPendingShares('team', 'a b'),
    request: 'GET /pending-shares?type=team&id=a%20b',
  },
  // As they are.
  {
    call: (api) => api.getAthleteTrends('a1', 7, 'mood'),
    request: 'GET /athletes/a1/trends?days=7&type=mood',
  },
])('$request, with the body $body', async ({ call, request, body }) => {
  await call(client);
  const { url, method, body: text } = sent();
  expect(`${method} ${url}`).toBe(request.replace(' ', ` ${API_URL}`));
  expect(text).toBe(body);
});

test('a photo travels as a file', async () => {
  const photo = { uri: 'data:,snow', type: 'image/jpeg', name: 'rifle.jpg' };
  await client.uploadEquipmentPhoto('e1', photo);
  const { url, method, body } = sent();
  expect([method, url]).toEqual(['POST', `${API_URL}/equipment/e1/photo`]);
  const file = (body as FormData).get('photo') as File;
  expect([file.name, file.type, await file.text()]).toEqual(['rifle.jpg', 'image/jpeg', 'snow']);
});

describe('the session', () => {
  const unauthorized = jest.fn();

  beforeEach(() => {
    unauthorized.mockReset();
    client.setOnUnauthorized(unauthorized);
    client.setToken('old');
  });

  test.each([
    { call: 'login', signIn: () => client.login('a@b.cz', 'x') },
    { call: 'twoFactorChallenge', signIn: () => client.twoFactorChallenge('t', '123456') },
  ])('begins when $call succeeds', async ({ signIn }) => {
    const refusal = { message: 'Enter the code', error_code: 'TWO_FACTOR_REQUIRED' };
    send.mockResolvedValueOnce(Response.json(refusal, { status: 403 }));
    await expect(signIn()).rejects.toMatchObject(refusal);
    expect(client.getToken()).toBe('old');

    send.mockResolvedValueOnce(Response.json({ token: 'new' }));
    await signIn();
    expect(client.getToken()).toBe('new');
  });

  test.each<{ server: string; answer: () => Promise<Response> }>([
    { server: 'confirms', answer: async () => new Response(null, { status: 204 }) },
    { server: 'has forgotten it', answer: async () => Response.json({}, { status: 401 }) },
    { server: 'fails', answer: async () => Response.json({}, { status: 503 }) },
    { server: 'is out of reach', answer: () => Promise.reject(new TypeError('Failed to fetch')) },
    { server: 'never answers', answer: () => new Promise(() => {}) },
  ])('ends at a logout although the server $server', async ({ answer }) => {
    jest.useFakeTimers();
    send.mockImplementation(answer);
    const logout = client.logout();
    await jest.advanceTimersByTimeAsync(5000);
    await logout;
    jest.useRealTimers();
    expect(client.getToken()).toBeNull();
    expect(send).toHaveBeenCalledTimes(1);
    expect(unauthorized).not.toHaveBeenCalled();
  });

  test('of the next user outlives a slow logout', async () => {
    const logout = client.logout();
    client.setToken('new');
    await logout;
    expect(client.getToken()).toBe('new');
  });

  test('survives the refusal of a live map', async () => {
    send.mockResolvedValue(Response.json({}, { status: 401 }));
    await expect(client.joinLiveMap('code')).rejects.toMatchObject({ status: 401 });
    expect(unauthorized).not.toHaveBeenCalled();
  });
});
