import { act, fireEvent, screen } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import type { PendingHealthItem } from '../model/pendingHealth';
import { PendingHealthItems } from './PendingHealthItems';

const user = makeUser();
const own = makeAthlete({ user_id: user.id });
const item: PendingHealthItem = {
  id: 'heart',
  athleteId: own.id,
  type: 'resting_hr',
  value: 48.6,
  unit: 'bpm',
  measuredAt: '2026-01-10T05:30:00.000Z',
  source: 'health_connect',
  healthSourceId: 'heart',
};

async function openItems(athlete = own) {
  await startAnew();
  appStore.setState({ user, athletes: [athlete], hasHealthConsent: () => true });
  await storage.addPendingHealthItem(item);
  await storage.addPendingHealthItem({
    ...item,
    ...{ id: 'scales', healthSourceId: 'scales', type: 'weight', value: 350, unit: 'kg' },
  });
  await renderInApp(
    <InScreen>
      <PendingHealthItems athleteId={athlete.id} />
    </InScreen>,
  );
}

const press = (name: RegExp) =>
  act(async () => void fireEvent.click(screen.getByRole('button', { name })));

test('a value becomes a record with a yes; an impossible one stays', async () => {
  await openItems();
  await press(/^Confirm, Resting HR: 49 bpm/);
  await press(/^Confirm, Weight: 350.0 kg/);
  const { fitnessMetrics, pendingHealthItems } = appStore.getState();
  expect(fitnessMetrics).toMatchObject([{ metric_type: 'resting_hr', value: 48.6 }]);
  expect(pendingHealthItems).toMatchObject([{ id: 'scales' }]);
  await press(/^Dismiss, Weight/);
  expect(screen.queryByText('New Health Data')).toBeNull();
});

test('who edits an athlete without seeing their heart is not asked about it', async () => {
  const health_sharing_settings = { share_weight: true };
  const shared = { user_id: 'somebody', is_shared: true, shared_permission: 'edit' } as const;
  await openItems(makeAthlete({ ...shared, health_sharing_settings } as Partial<typeof own>));
  screen.getByText('Weight');
  expect(screen.queryByText('Resting HR')).toBeNull();
});
