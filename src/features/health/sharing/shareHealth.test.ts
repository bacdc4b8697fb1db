import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { syncManager } from '@/server/syncManager';
import { makeAthlete, makeUser } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { sharePhases } from '../cycle/commands';
import { shareHealth } from './shareHealth';

afterEach(() => syncManager.destroy());

test('what is no longer shared goes up within seconds, though a sync has just run', async () => {
  jest.useFakeTimers();
  await startAnew();
  storage.listeners.changeQueued = () => void syncManager.notifyMutation();
  useStore.getState().setUser(makeUser());
  await syncManager.initialize();
  await storage.addAthlete(makeAthlete({ id: 'me' }));
  const syncs = async () => {
    await jest.advanceTimersByTimeAsync(2000);
    return server.heard('/sync').length;
  };
  expect(await syncs()).toBe(1);
  await shareHealth('me', ['share_sleep'], false);
  expect(await syncs()).toBe(2);
  await sharePhases('me', false);
  expect(await syncs()).toBe(3);
});
