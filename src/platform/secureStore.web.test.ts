/** @jest-environment node */
import { secureStore } from './secureStore.web';

const mockRows = new Map<string, unknown>();

// Neither Node nor Jest's browser has IndexedDB.
jest.mock('idb-keyval', () => ({
  createStore: () => undefined,
  get: async (name: string) => mockRows.get(name),
  set: async (name: string, value: unknown) => void mockRows.set(name, value),
  update: async (name: string, change: (value: unknown) => unknown) =>
    void mockRows.set(name, change(mockRows.get(name))),
  del: async (name: string) => void mockRows.delete(name),
}));

test('the browser keeps cipher text only, under a key that no script can read', async () => {
  const token = { name: 'auth_token', secret: '17|kXq0vR' };
  const backup = { name: 'user_backup', secret: '{"email":"jana@example.org"}' };
  // Both writes find no key yet.
  await Promise.all([secureStore.set('token', token), secureStore.set('backup', backup)]);

  expect((mockRows.get('key') as CryptoKey).extractable).toBe(false);
  for (const service of ['token', 'backup']) {
    const { data } = mockRows.get(service) as { data: ArrayBuffer };
    expect(Buffer.from(data).toString('latin1')).not.toMatch(/auth_token|kXq0vR|jana/);
  }

  expect(await secureStore.get('token')).toEqual(token);
  expect(await secureStore.get('backup')).toEqual(backup);
  await secureStore.remove('token');
  expect(await secureStore.get('token')).toBeNull();
});
