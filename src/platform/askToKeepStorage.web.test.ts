import { askToKeepStorage } from './askToKeepStorage.web';

test('a browser that asks its user does so once, others are asked at each start', async () => {
  jest.useFakeTimers();
  const persist = jest.fn(async () => false);
  Object.assign(navigator, { storage: { persist } });
  await askToKeepStorage();
  await askToKeepStorage();
  expect(persist).toHaveBeenCalledTimes(2);

  persist.mockReturnValue(new Promise(() => {}));
  void askToKeepStorage();
  await jest.advanceTimersByTimeAsync(2000);
  await askToKeepStorage();
  expect(persist).toHaveBeenCalledTimes(3);
});
