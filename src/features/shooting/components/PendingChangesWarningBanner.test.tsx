import { act, fireEvent, screen } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { makeAthlete } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { PendingChangesWarningBanner } from './PendingChangesWarningBanner';

test('says whose shots were refused, and only the day once the athlete is out of sight', async () => {
  const athlete = makeAthlete();
  useStore.setState({ athletes: [athlete] });
  useStore.getState().addRefusedShooting({ athleteId: athlete.id, date: '2026-01-10' });
  await renderInApp(<PendingChangesWarningBanner onSyncPress={jest.fn()} />);
  const text = () => screen.getByRole('alert').textContent;
  expect(text()).toContain('Klára Nováková, Jan 10, 2026');
  expect(screen.queryByRole('button')).toBeNull();
  act(() => useStore.setState({ athletes: [] }));
  expect(text()).not.toContain('Klára');
  expect(text()).toContain('Jan 10, 2026');
  act(() => useStore.setState({ refusedShootings: [] }));
});

test('warns of many waiting changes, and of lost ones until the app is closed', async () => {
  const { setPendingChangesCount, setPendingChangesDataLoss } = useStore.getState();
  const sync = jest.fn();
  setPendingChangesCount(799);
  await renderInApp(<PendingChangesWarningBanner onSyncPress={sync} />);
  expect(screen.queryByRole('alert')).toBeNull();

  act(() => setPendingChangesCount(800));
  expect(screen.getByRole('alert').textContent).toContain('800 changes waiting');
  fireEvent.click(screen.getByRole('button', { name: 'Sync Now' }));
  expect(sync).toHaveBeenCalledTimes(1);
  act(() => useStore.setState({ isOnline: false }));
  expect(screen.queryByRole('button')).toBeNull();

  act(() => setPendingChangesDataLoss(1));
  act(() => setPendingChangesCount(0));
  expect(screen.getByRole('alert').textContent).toContain('1 change could not be saved');
});
