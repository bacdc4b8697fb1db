import { makeUser } from '@/testing/factories';
import { createMemoryKeyValueStore, withFaults } from '@/testing/memoryKeyValueStore';
import { createMemorySecureStore } from '@/testing/memorySecureStore';
import { openTestStorage } from '@/testing/openTestStorage';
import { STORAGE_KEYS } from './keys';

const user = makeUser();

test("the address lies in the secure store only, and comes back with the user's record", async () => {
  const rows = createMemoryKeyValueStore();
  const secrets = createMemorySecureStore();
  await openTestStorage(rows, secrets).setUser(user);
  expect(await rows.getItem(STORAGE_KEYS.USER)).toBe(JSON.stringify({ ...user, email: '***' }));
  expect(await openTestStorage(rows, secrets).getUser()).toEqual(user);
  expect(await openTestStorage(rows).getUser()).toEqual({ ...user, email: '***' });
});

test('a reinstalled app finds its user again, also when it can not store the record', async () => {
  const secrets = createMemorySecureStore();
  await openTestStorage(undefined, secrets).setUser(user);
  const rows = createMemoryKeyValueStore();
  const full = withFaults(rows, {
    beforeWrite: () => {
      throw new Error('disk is full');
    },
  });
  expect(await openTestStorage(full, secrets).getUser()).toEqual(user);
  expect(await openTestStorage(rows, secrets).getUser()).toEqual(user);
  expect(await rows.getItem(STORAGE_KEYS.USER)).not.toContain(user.email);
});

test('a secure store that fails costs the address and the token, not the record', async () => {
  const fail = async () => {
    throw new Error('locked');
  };
  const secrets = { ...createMemorySecureStore(), get: fail, set: fail };
  const storage = openTestStorage(undefined, secrets);
  await storage.setToken('secret');
  await storage.setUser(user);
  expect(await storage.getUser()).toEqual({ ...user, email: '***' });
  expect(await storage.getToken()).toBeNull();
});

test('a removed user leaves nothing that a later start could restore', async () => {
  const storage = openTestStorage();
  await storage.setUser(user);
  await storage.removeUser();
  expect(await storage.getUser()).toBeNull();
});

test('the device gets one id, whoever asks first', async () => {
  const rows = createMemoryKeyValueStore();
  await rows.setItem(STORAGE_KEYS.DEVICE_ID, '');
  const storage = openTestStorage(rows);
  const [first, second] = await Promise.all([
    storage.getOrCreateDeviceId(),
    storage.getOrCreateDeviceId(),
  ]);
  expect(first).toMatch(/^[0-9a-f-]{36}$/);
  expect(second).toBe(first);
  expect(await openTestStorage(rows).getOrCreateDeviceId()).toBe(first);
});
