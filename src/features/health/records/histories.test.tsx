import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import type { ComponentType } from 'react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { toDateString } from '@/shared/days';
import { useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeDailySleep, makeFitnessMetric, makeUser } from '@/testing/factories';
import { setTimeZone } from '@/testing/inTimeZones';
import { renderInApp } from '@/testing/render';
import { FitnessMetricsScreen } from './FitnessMetricsScreen';
import { SleepHistoryScreen } from './SleepHistoryScreen';

const Stack = createNativeStackNavigator<{ History: object }>();

async function open(Screen: ComponentType, athlete: Partial<Athlete> = {}) {
  useDialogs.setState([], true);
  appStore.setState(appStore.getInitialState(), true);
  appStore.getState().updateConsent('health_data', true);
  appStore.setState({ user: makeUser(), areRecordsLoaded: true });
  await storage.setAthletes([makeAthlete(athlete)]);
  const night = (day: number, sleep_hours: number) =>
    makeDailySleep({ id: `n${day}`, date: `2026-01-0${day}`, sleep_hours });
  await storage.setDailySleeps([night(4, 7.8), night(5, 8.3), night(6, 7), night(7, 7.6)]);
  const weight = (day: number, value: number) =>
    makeFitnessMetric({
      id: `w${day}`,
      metric_type: 'weight',
      unit: 'kg',
      measured_at: `2026-01-0${day}T06:00:00.000Z`,
      value,
    });
  await storage.setFitnessMetrics([weight(4, 72), weight(5, 72.5), weight(6, 72.46)]);
  const params = { athleteId: makeAthlete().id };
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="History" component={Screen} initialParams={params} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

afterEach(() => setTimeZone(undefined));

const press = (button: HTMLElement) => act(async () => void fireEvent.click(button));
const arrows = () => screen.queryAllByText(/^[↑→↓]$/).map(({ textContent }) => textContent);

test('nights are compared with the ones before, as a person would', async () => {
  await open(SleepHistoryScreen);
  // From the newest on: +0.6, −1.3, and +0.5, which is a little more to a computer.
  expect(arrows()).toEqual(['↑', '↓', '→']);
});

test('a change that rounds to nothing has no sign', async () => {
  await open(FitnessMetricsScreen);
  expect(screen.getAllByText(/^[+-]?0\.\d$/).map(({ textContent }) => textContent)).toEqual([
    '0.0',
    '+0.5',
  ]);
});

test.each([
  { who: 'a coach', my_athlete_id: null, text: /^To see an athlete’s health data/ },
  { who: 'the athlete', my_athlete_id: makeAthlete().id, text: /process your health data/ },
])('$who is told what the missing consent is for', async ({ my_athlete_id, text }) => {
  await open(SleepHistoryScreen);
  await act(async () => {
    appStore.setState({ user: makeUser({ my_athlete_id }) });
    appStore.getState().updateConsent('health_data', false);
  });
  expect(screen.getByText(text)).toBeTruthy();
});

test('whoever forgot the watch types the steps', async () => {
  await open(FitnessMetricsScreen);
  await press(screen.getByText('Steps'));
  await press(screen.getAllByRole('button', { name: /^Add/ })[0]!);
  const form = screen.getByRole('dialog');
  fireEvent.change(within(form).getByLabelText(/^Value/), { target: { value: '8000' } });
  await press(within(form).getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect((await storage.getFitnessMetrics()).at(-1)).toMatchObject({
    ...{ metric_type: 'steps', value: 8000, unit: 'steps' },
  });
});

test('what scale and watch say of one day is listed once, and whatever was typed', async () => {
  await open(FitnessMetricsScreen);
  const weight = (hour: number, value: number, source: 'manual' | 'health_connect') =>
    makeFitnessMetric({
      ...{ id: `h${hour}`, metric_type: 'weight', unit: 'kg', value, source },
      measured_at: new Date(2026, 0, 8, hour).toISOString(),
    });
  await act(() =>
    storage.setFitnessMetrics([
      weight(6, 71.1, 'manual'),
      weight(7, 71.2, 'health_connect'),
      weight(8, 71.3, 'health_connect'),
    ]),
  );
  const rows = screen.getAllByRole('button', { name: /2026/ });
  expect(rows.map((row) => row.textContent?.slice(0, 4))).toEqual(['71.3', '71.1']);
});

test('a value that was imported in Canada is of the same day in Japan, also in its form', async () => {
  setTimeZone('Asia/Tokyo');
  await open(FitnessMetricsScreen);
  const measured = makeFitnessMetric({
    health_source_id: 'resting_hr_2026-01-08',
    measured_at: '2026-01-08T20:00:00.000Z',
  });
  await act(() => storage.setFitnessMetrics([measured]));
  await press(screen.getByText('Resting HR'));
  const pressRow = () => press(screen.getByRole('button', { name: /8 Jan 2026|Jan 8, 2026/ }));
  await pressRow();
  const form = screen.getByRole('dialog');
  expect(within(form).getByLabelText(/^Date/).textContent).toMatch(/8/);
  fireEvent.change(within(form).getByLabelText(/^Value/), { target: { value: '50' } });
  await press(within(form).getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(await storage.getFitnessMetrics()).toMatchObject([{ value: 50, source: 'manual' }]);
  await pressRow();
});

test.each([
  { typed: '7,5', saved: 7.5 },
  { typed: '8h', saved: 8 },
  { typed: '7:30', saved: 7.5 },
  { typed: '7:75', saved: null },
  { typed: '25', saved: null },
  { typed: '-1', saved: null },
  { typed: 'long', saved: null },
])('"$typed" hours of sleep are saved as $saved', async ({ typed, saved }) => {
  await open(SleepHistoryScreen);
  await press(screen.getByRole('button', { name: /7 Jan 2026|Jan 7, 2026/ }));
  const form = screen.getByRole('dialog');
  fireEvent.change(within(form).getByLabelText(/^Hours/), { target: { value: typed } });
  await press(within(form).getByRole('button', { name: 'Save' }));
  if (saved === null) {
    expect(useDialogs.getState()).toMatchObject([
      { message: 'Please enter valid sleep hours (0-24)' },
    ]);
    expect(within(form).getByLabelText<HTMLInputElement>(/^Hours/).value).toBe(typed);
  } else await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const night = (await storage.getDailySleeps()).find(({ id }) => id === 'n7');
  expect(night?.sleep_hours).toBe(saved ?? 7.6);
});

test('a new night asks before it takes the place of another one, measured or typed', async () => {
  await open(SleepHistoryScreen);
  const date = toDateString(new Date());
  const measured = makeDailySleep({ id: 'today', date, sleep_hours: 8, source: 'health_connect' });
  await act(() => storage.setDailySleeps([measured]));
  await press(screen.getByRole('button', { name: 'Add Sleep' }));
  const form = screen.getByRole('dialog');
  fireEvent.change(within(form).getByLabelText(/^Hours/), { target: { value: '6' } });
  await press(within(form).getByRole('button', { name: 'Save' }));
  expect(useDialogs.getState()).toMatchObject([
    { message: expect.stringMatching(/^This replaces/) },
  ]);
  expect(await storage.getDailySleeps()).toMatchObject([{ sleep_hours: 8 }]);
});

test('what somebody recorded before the athlete shared nothing can only be read', async () => {
  const others = { user_id: 'owner', is_shared: true, shared_permission: 'edit' } as const;
  await open(SleepHistoryScreen, { ...others, has_account: true, has_full_access: false });
  expect(arrows()).toHaveLength(3);
  expect(screen.queryByRole('button', { name: /2026|Add/ })).toBeNull();
});
