import { StorageMutex } from './storageMutex';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a waiter takes over after thirty seconds; the late release then admits nobody', async () => {
  const lock = new StorageMutex();
  const entered: string[] = [];
  const enter = async (name: string) => {
    const release = await lock.acquire();
    entered.push(name);
    return release;
  };
  const stuck = await enter('stuck');
  const second = enter('second');
  await jest.advanceTimersByTimeAsync(10_000);
  const third = enter('third');
  await jest.advanceTimersByTimeAsync(20_000);
  expect(entered).toEqual(['stuck', 'second']);

  stuck();
  await jest.advanceTimersByTimeAsync(1);
  expect(entered).toEqual(['stuck', 'second']);

  (await second)();
  (await third)();
  expect(entered).toEqual(['stuck', 'second', 'third']);
  expect(jest.getTimerCount()).toBe(0);
});

test('a failure reaches the caller and frees the lock', async () => {
  const lock = new StorageMutex();
  const fail = lock.withLock(() => Promise.reject(new Error('full')));
  const next = lock.withLock(async () => 'in');
  await expect(fail).rejects.toThrow('full');
  expect(await next).toBe('in');
});
