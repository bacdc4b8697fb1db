import type { SecureStore } from '@/platform/secureStore.types';
import { logger } from '@/shared/logger';
import { makeUser } from '@/testing/factories';
import { createMemorySecureStore } from '@/testing/memorySecureStore';
import { SecureStorageService } from './secureStorage';

const token = '17|kXq0vR';
const user = makeUser();
const services = {
  token: 'com.kestrova.mobile',
  userData: 'com.kestrova.mobile.userdata',
  backup: 'com.kestrova.mobile.userbackup',
};

let store: SecureStore;
let secure: SecureStorageService;

beforeEach(() => {
  store = createMemorySecureStore();
  secure = new SecureStorageService(store);
});

async function fill() {
  await secure.setToken(token);
  await secure.setSensitiveUserData({ email: user.email });
  await secure.setUserBackup(user);
}

const readAll = () =>
  Promise.all([secure.getToken(), secure.getSensitiveUserData(), secure.getUserBackup()]);

test('each secret has its own entry', async () => {
  await fill();
  expect(await readAll()).toEqual([token, { email: user.email }, user]);

  await secure.removeSensitiveUserData();
  expect(await readAll()).toEqual([token, null, user]);

  expect(await secure.clearAll()).toBe(true);
  expect(await readAll()).toEqual([null, null, null]);
  expect(await secure.hasToken()).toBe(false);
});

test.each([
  { failures: 0, answer: token, requests: 1, waitedMs: 0 },
  { failures: 2, answer: token, requests: 3, waitedMs: 200 },
  { failures: 3, answer: null, requests: 3, waitedMs: 200 },
])('the token after $failures failed reads: $answer', async (expected) => {
  await fill();
  const read = store.get;
  let requests = 0;
  store.get = async (service) => {
    requests += 1;
    if (requests <= expected.failures) throw new Error('The key store is busy');
    return read(service);
  };
  const start = performance.now();
  expect(await secure.getToken()).toBe(expected.answer);
  expect(requests).toBe(expected.requests);
  // Timers may fire a millisecond early.
  expect(performance.now() - start).toBeGreaterThanOrEqual(expected.waitedMs - 5);
});

test('a missing token is not asked for again', async () => {
  const read = jest.spyOn(store, 'get');
  expect(await secure.getToken()).toBeNull();
  expect(read).toHaveBeenCalledTimes(1);
});

test.each(['', 'jana@example.org', 'null'])(
  'an entry that holds %j reads as null',
  async (secret) => {
    const lines = (['debug', 'info', 'warn', 'error'] as const).map((level) =>
      jest.spyOn(logger, level),
    );
    await store.set(services.userData, { name: 'sensitive_user_data', secret });
    await store.set(services.backup, { name: 'user_backup', secret });
    await store.set(services.token, { name: 'auth_token', secret: '' });
    expect(await readAll()).toEqual([null, null, null]);
    // The parser's message quotes what it could not read.
    const written = lines.flatMap((line) => line.mock.calls.flat());
    expect(written.map((value) => String(value)).join()).not.toContain('jana');
  },
);

test('a store that refuses one removal or every write is reported', async () => {
  await fill();
  const { remove } = store;
  store.remove = async (service) => {
    if (service === services.userData) throw new Error('The key store is busy');
    await remove(service);
  };
  expect(await secure.clearAll()).toBe(false);
  expect(await readAll()).toEqual([null, { email: user.email }, null]);

  store.set = () => Promise.reject(new Error('The key store is full'));
  expect(await secure.setToken(token)).toBe(false);
  expect(await secure.setUserBackup(user)).toBe(false);
});
