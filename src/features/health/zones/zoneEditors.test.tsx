import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { addDays, toDateString } from '@/shared/days';
import { useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeDiaryActivity, makeDiaryEntry, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '@/ui/components/DialogHost';
import { HRZoneSettingsModal } from './HRZoneSettingsModal';
import { HRZoneSettingsScreen } from './HRZoneSettingsScreen';

const Stack = createNativeStackNavigator<{ Diary: undefined; HRZoneSettings: object }>();

const now = new Date();
const today = toDateString(now);
/** 30 years old: 187 beats at most. */
const ida = makeAthlete({ birth_date: `${now.getFullYear() - 30}-01-01` });
const zones = {
  max_hr_source: 'manual',
  manual_max_hr: 200,
  zone1_max: 120,
  zone2_max: 140,
  zone3_max: 160,
  zone4_max: 180,
} as const;

beforeEach(async () => {
  await startAnew();
  useDialogs.setState([], true);
});

async function openModal(athlete = ida, canEdit = true) {
  const onClose = jest.fn();
  appStore.setState({ areRecordsLoaded: true, user: makeUser() });
  await act(() => storage.setAthletes([athlete]));
  await renderInApp(
    <>
      <InScreen>
        <HRZoneSettingsModal athleteId={athlete.id} canEdit={canEdit} onClose={onClose} />
      </InScreen>
      <DialogHost />
    </>,
  );
  return onClose;
}

const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const type = (name: string, value: string) => fireEvent.change(field(name), { target: { value } });
const limits = () =>
  ['Recovery', 'Endurance', 'Tempo', 'Threshold'].map((name) => field(`${name}, bpm`).value);
const stored = () => appStore.getState().athletes[0]!.hr_zone_settings;

test('whoever never set zones can keep those of their age; the days before keep their threshold', async () => {
  const onClose = await openModal();
  expect(limits()).toEqual(['112', '131', '150', '168']);
  press('Save');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(stored()).toMatchObject({
    max_hr_source: 'age',
    zone4_max: 168,
    effective_from: today,
    zone_history: [{ until: today, threshold_hr: 168.3 }],
  });
});

test('only a maximum that somebody can have moves the zones', async () => {
  await openModal(makeAthlete({ hr_zone_settings: zones }));
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  type('Maximum Heart Rate, bpm', '18');
  press(/^Recalculate/);
  await screen.findByText(/between 100 and 250/);
  expect(limits()).toEqual(['120', '140', '160', '180']);
  press('OK');
  type('Maximum Heart Rate, bpm', '190');
  press(/^Recalculate/);
  expect(limits()).toEqual(['114', '133', '152', '171']);
});

test('a limit beyond the bar is dropped, and a reset asks before it takes the zones back', async () => {
  await openModal({ ...ida, hr_zone_settings: zones });
  type('Tempo, bpm', '221');
  fireEvent.blur(field('Tempo, bpm'));
  expect(limits()).toEqual(['120', '140', '160', '180']);
  press('Reset to defaults');
  await screen.findByText('Reset to Defaults?');
  press('Reset');
  await waitFor(() => expect(limits()).toEqual(['112', '131', '150', '168']));
});

test('a reader sees the zones and changes nothing', async () => {
  await openModal({ ...ida, hr_zone_settings: zones }, false);
  screen.getByText('View only');
  screen.getByText('160 – 180 bpm');
  expect(screen.queryAllByRole('slider')).toEqual([]);
  expect(screen.getAllByRole('button').map((button) => button.ariaLabel)).toEqual(['Close']);
});

test('what the trainings show is offered as the maximum, and saved when the user takes it', async () => {
  const days = Array.from({ length: 8 }, (_, index) => toDateString(addDays(now, -index)));
  appStore.setState({ areRecordsLoaded: true, user: makeUser() });
  await act(async () => {
    await storage.setAthletes([ida]);
    await storage.setDiaryEntries(
      days.map((day) => makeDiaryEntry({ id: day, athlete_id: ida.id, entry_date: day })),
    );
    await storage.setDiaryActivities(
      days.map((day, index) =>
        makeDiaryActivity({ id: `of ${day}`, diary_entry_id: day, heart_rate_max: 193 + index }),
      ),
    );
  });
  const navigation = createNavigationContainerRef<{ HRZoneSettings: object }>();
  await renderInApp(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Diary">{() => <Text>Diary</Text>}</Stack.Screen>
        <Stack.Screen name="HRZoneSettings" component={HRZoneSettingsScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  act(() => navigation.navigate('HRZoneSettings', { athleteId: ida.id }));
  press('Use 200 bpm');
  expect(screen.getAllByRole('radio', { checked: false })).toHaveLength(2);
  press('Save');
  await waitFor(() =>
    expect(stored()).toMatchObject({ ...zones, max_hr_source: 'measured', effective_from: today }),
  );
});
