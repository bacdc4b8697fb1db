import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeTeam, makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { PendingChangesWarningBanner } from './PendingChangesWarningBanner';

test('says whose shots were refused, and only the day once the athlete is out of sight', async () => {
  const athlete = makeAthlete();
  const refusedShootings = [{ athleteId: athlete.id, date: '2026-01-10' }];
  appStore.setState({ user: makeUser(), athletes: [athlete], refusedShootings });
  await renderInApp(<PendingChangesWarningBanner onSyncPress={jest.fn()} />);
  const text = () => screen.getByRole('alert').textContent;
  expect(text()).toContain('Klára Nováková, Jan 10, 2026');
  expect(screen.queryByRole('button', { name: 'Sync Now' })).toBeNull();
  act(() => appStore.setState({ athletes: [] }));
  expect(text()).not.toContain('Klára');
  expect(text()).toContain('Jan 10, 2026');
  fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }));
  await waitFor(() => expect(screen.queryByRole('alert')).toBeNull());
});

test('warns of many waiting changes, and of those that no longer fit until they are back in the queue', async () => {
  const { setPendingChangesCount } = appStore.getState();
  const sync = jest.fn();
  appStore.setState({ user: makeUser() });
  setPendingChangesCount(799);
  await renderInApp(<PendingChangesWarningBanner onSyncPress={sync} />);
  expect(screen.queryByRole('alert')).toBeNull();

  act(() => setPendingChangesCount(800));
  expect(screen.getByRole('alert').textContent).toContain('800 changes waiting');
  fireEvent.click(screen.getByRole('button', { name: 'Sync Now' }));
  expect(sync).toHaveBeenCalledTimes(1);
  act(() => appStore.setState({ isOnline: false }));
  expect(screen.queryByRole('button')).toBeNull();

  await act(async () => {
    for (let id = 0; id <= 1000; id += 1) await storage.addTeam(makeTeam({ id: `${id}` }));
  });
  expect(screen.getByRole('alert').textContent).toContain('1 of them is set aside');
  // A synchronisation makes room.
  await act(async () => {
    await storage.removePendingChanges(await storage.getPendingChanges());
    await storage.reconcilePendingChanges();
  });
  act(() => setPendingChangesCount(0));
  expect(screen.queryByRole('alert')).toBeNull();
});
