import { waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { server, startAnew } from '@/server/auth/fakeServer';
import { makeAthlete, makeUser } from '@/testing/factories';
import { startApp } from './startApp';

const syncs = () => server.heard('POST /sync').length;

test('a start restores the session, also when a step fails, and then keeps in step', async () => {
  await startAnew();
  await storage.setUser(makeUser());
  await storage.setToken('token');
  await storage.setAthletes([makeAthlete()]);
  jest.spyOn(storage, 'repairDuplicates').mockRejectedValue(new Error('The disk is full'));

  const stop = await startApp();
  expect(useStore.getState()).toMatchObject({ user: makeUser(), athletes: [makeAthlete()] });
  await waitFor(() => expect(syncs()).toBe(1));

  await storage.addAthlete(makeAthlete({ id: 'new' }));
  await waitFor(() => expect(useStore.getState().pendingChangesCount).toBe(1));
  stop();
});
