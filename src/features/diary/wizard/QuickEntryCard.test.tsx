import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { addDays, toDateString } from '@/shared/days';
import { makeAthlete, makeDiaryActivity, makeDiaryEntry, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '@/ui/components/DialogHost';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { QuickEntryCard } from './QuickEntryCard';

const user = makeUser();
const own = { user_id: user.id, is_shared: false };
const athletes = [
  makeAthlete({ id: 'ida', firstname: 'Ida', ...own }),
  makeAthlete({ id: 'ota', firstname: 'Ota', ...own }),
  makeAthlete({
    id: 'eva',
    firstname: 'Eva',
    user_id: 'another coach',
    is_shared: true,
    shared_permission: 'view',
  }),
];

const press = (name: string | RegExp) =>
  act(async () => {
    fireEvent.click(screen.getByRole('button', { name }));
  });

test('a coach logs for an athlete of their own, and a failed save keeps what was entered', async () => {
  await startAnew();
  appStore.setState({ user, athletes, isOnline: false });
  const created = jest.fn();
  await renderInApp(
    <ToastProvider>
      <QuickEntryCard openForm={jest.fn()} onEntryCreated={created} />
      <DialogHost />
    </ToastProvider>,
  );
  await press('Quick Log');
  expect(screen.queryByText('Eva')).toBeNull();
  await press('Wizard');
  await screen.findByText('Please select an athlete first');
  await press('OK');

  await press('Ota');
  await press('Running');
  await press('Save');
  await screen.findByText('Enter duration or distance');
  await press('OK');
  fireEvent.change(screen.getByLabelText('Distance'), { target: { value: '5,5' } });

  jest.spyOn(storage, 'change').mockRejectedValueOnce(new Error('Disk full'));
  await press('Save');
  await screen.findByText('Failed to save');
  await press('OK');
  expect(created).not.toHaveBeenCalled();
  await act(async () => {
    const button = screen.getByRole('button', { name: 'Save' });
    fireEvent.click(button);
    fireEvent.click(button);
  });
  await waitFor(() => expect(created).toHaveBeenCalledTimes(1));
  expect(await storage.getDiaryEntries()).toMatchObject([
    { athlete_id: 'ota', title: 'Running', entry_type: 'training', distance_km: 5.5 },
  ]);
  expect(await storage.getDiaryActivities()).toMatchObject([{ distance_km: 5.5, intensity: 5 }]);
});

test('a workout of another day comes from the history with its heart rate', async () => {
  await startAnew();
  appStore.setState({
    user: { ...user, my_athlete_id: 'ida' },
    athletes: athletes.slice(0, 1),
    isOnline: false,
    // As long as the ski tour, but another one.
    diaryEntries: [makeDiaryEntry({ athlete_id: 'ida' })],
    diaryActivities: [makeDiaryActivity({ activity_type: 'skiing', duration_minutes: 30 })],
  });
  appStore.getState().updateConsent('health_data', true);
  const health_connected_at = new Date().toISOString();
  await storage.updateHealthSettings({ health_enabled: true, health_connected_at });
  const workout = (id: string, daysAgo: number, title: string) => {
    const at = (minute: number) =>
      new Date(addDays(new Date(), -daysAgo).setHours(9, minute, 0, 0)).toISOString();
    const span = { startTime: at(0), endTime: at(30), metadata: { id, dataOrigin: 'watch' } };
    const samples = [0, 5, 10, 15, 20, 25].map((minute) => ({
      time: at(minute),
      beatsPerMinute: 140,
    }));
    return [
      { recordType: 'ExerciseSession', title, ...span },
      { recordType: 'HeartRate', samples, ...span },
    ];
  };
  fillHealthStore([...workout('new', 0, 'Morning jogging'), ...workout('old', 40, 'Ski tour')]);
  await renderInApp(
    <InScreen>
      <ToastProvider>
        <QuickEntryCard openForm={jest.fn()} />
        <DialogHost />
      </ToastProvider>
    </InScreen>,
  );
  await press('Quick Log');
  await screen.findByText('Morning jogging');
  await press('Import from Health');
  await screen.findByText('Ski tour');
  expect(screen.queryByText('Possible Duplicate')).toBeNull();
  await press(/Ski tour/);
  await waitFor(() => expect(screen.queryByText('Morning jogging')).toBeNull());
  await press('Save');
  const [day, time] = [toDateString(addDays(new Date(), -40)), '09:00'];
  await waitFor(async () =>
    expect(await storage.getDiaryEntries()).toMatchObject([{ entry_date: day, entry_time: time }]),
  );
  await waitFor(async () =>
    expect(await storage.getDiaryActivities()).toMatchObject([
      {
        activity_type: 'skiing',
        duration_minutes: 30,
        heart_rate_avg: 140,
        health_source_id: 'old',
      },
    ]),
  );
});
