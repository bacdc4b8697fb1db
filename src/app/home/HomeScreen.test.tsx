import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { i18n } from '@/i18n';
import { toDateString } from '@/shared/days';
import {
  makeAthlete,
  makeAthleteAvailability,
  makeDailySleep,
  makeDiaryActivity,
  makeDiaryEntry,
  makeEvent,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
  makeUser,
} from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { HomeScreen } from './HomeScreen';

// Thursday; the records of the factories are of Saturday.
const thursday = new Date(2026, 0, 8, 12);
const klara = makeAthlete();

const isKlara = makeUser({ my_athlete_id: klara.id });

const openHome = () =>
  renderInApp(
    <ToastProvider>
      <NavigationContainer>
        <HomeScreen />
      </NavigationContainer>
    </ToastProvider>,
  );

beforeEach(async () => {
  await startAnew();
  jest.useFakeTimers({ now: thursday, advanceTimers: true });
  appStore.getState().setAuthenticatedUser(makeUser());
  appStore.getState().setInitialSyncComplete(true);
});
afterEach(() => jest.useRealTimers());

test('a new device shows no empty squad before its first sync has brought one', async () => {
  appStore.getState().setInitialSyncComplete(false);
  await openHome();
  expect(screen.queryByRole('button', { name: /^Athletes/ })).toBeNull();
  act(() => appStore.getState().addAthlete(klara));
  expect(screen.getByRole('button', { name: /^Athletes/ }).textContent).toContain('1');
});

test('the days go on while the screen is open', async () => {
  appStore.getState().setEvents([makeEvent()]);
  await openHome();
  expect(screen.getByText('in 2 days')).toBeTruthy();
  const goTo = (day: number) => {
    jest.setSystemTime(new Date(2026, 0, day, 0, 0, 30));
    act(() => jest.advanceTimersByTime(60_000));
  };
  goTo(10);
  expect(screen.getByText('Today')).toBeTruthy();
  goTo(12);
  expect(screen.getByText('2 days ago')).toBeTruthy();
  goTo(13);
  expect(screen.queryByText('Winter cup, sprint')).toBeNull();
});

test.each([
  { refusal: null, text: 'home.syncComplete' as const },
  { refusal: new Refusal(403), text: 'home.syncFailed' as const },
])('a refresh says for two seconds: $text', async ({ refusal, text }) => {
  if (refusal) server.answers['POST /sync'] = () => refusal;
  const ending = i18n.t(text);
  await openHome();
  fireEvent.click(screen.getByRole('button', { name: 'Refresh' }));
  expect(await screen.findByText(ending)).toBeTruthy();
  act(() => jest.advanceTimersByTime(2000));
  expect(screen.queryByText(ending)).toBeNull();
});

test('a refresh calls nothing up to date while a change waits for its user', async () => {
  await storage.setAthletes([klara]);
  await storage.updateAthlete(klara.id, { notes: 'Left knee' });
  const serverVersion = { ...klara, notes: 'Right knee' };
  const conflict = { type: 'athlete', id: klara.id, reason: 'newer_on_server' };
  server.answers['POST /sync'] = () => ({
    synced_at: new Date().toISOString(),
    conflicts: [{ ...conflict, server_version: serverVersion }],
    server_changes: { athletes: [], shooting_sessions: [] },
  });
  await openHome();
  fireEvent.click(screen.getByRole('button', { name: 'Refresh' }));
  await screen.findByText('Syncing data...');
  await waitFor(() => expect(screen.queryByText('Syncing data...')).toBeNull());
  expect(screen.queryByText('Everything is up to date')).toBeNull();
});

test('the week counts what the server knew, and what is logged from then on', async () => {
  appStore.setState({ user: isKlara, athletes: [klara] });
  const call = `GET /diary-entries?athlete_id=${klara.id}&start_date=2026-01-05&end_date=2026-01-11`;
  const activities = [makeDiaryActivity({ duration_minutes: 95 })];
  server.answers[call] = () => ({ data: [makeDiaryEntry({ activities })] });
  await openHome();
  expect(await screen.findByText('1h 35m')).toBeTruthy();

  const { addDiaryEntry, deleteDiaryEntry } = appStore.getState();
  act(() => addDiaryEntry(makeDiaryEntry({ id: 'evening', duration_minutes: 25 })));
  expect(screen.getByText('2h')).toBeTruthy();
  act(() => deleteDiaryEntry(makeDiaryEntry().id));
  expect(screen.getByText('25m')).toBeTruthy();
  expect(server.heard('/diary-entries')).toHaveLength(1);
});

test('who is ill today is not told to train', async () => {
  const day = toDateString(thursday);
  const nights = [makeDailySleep({ athlete_id: klara.id, date: day, sleep_hours: 8 })];
  const hills = makePlannedSession({ day_of_week: 4, title: 'Hills' });
  const run = makePlannedSession({ id: 'run', day_of_week: 4, title: 'Morning run' });
  const weeks = [makeTrainingWeek({ plannedSessions: [hills, run] })];
  appStore.setState({
    user: isKlara,
    athletes: [klara],
    trainingPlans: [makeTrainingPlan({ athlete_id: klara.id, weeks })],
    planCompletions: [makePlanCompletion({ planned_session_id: run.id })],
    dailySleeps: nights,
    areRecordsLoaded: true,
  });
  appStore.getState().updateConsent('health_data', true);
  await openHome();
  const advice = /training|intensity/;
  expect(screen.getByRole('button', { name: /^My Profile/ }).textContent).toMatch(advice);
  // Among today's sessions, and among what comes next.
  expect(screen.getAllByText('Hills')).toHaveLength(2);
  const illness = makeAthleteAvailability({ athlete_id: klara.id, state: 'ill', starts_on: day });
  act(() => appStore.setState({ athleteAvailabilities: [illness] }));
  expect(screen.getByRole('button', { name: /^My Profile/ }).textContent).not.toMatch(advice);
  expect(screen.queryByText('Hills')).toBeNull();
  // What was done before stays.
  expect(screen.getByText('Morning run')).toBeTruthy();
});

test('a week that the device holds is not asked for', async () => {
  appStore.setState({ user: isKlara, athletes: [klara] });
  appStore.getState().setDiaryEntries([makeDiaryEntry({ activities: [makeDiaryActivity()] })]);
  await openHome();
  expect(screen.getByText('1h 15m')).toBeTruthy();
  expect(server.heard('/diary-entries')).toEqual([]);
});

test.each([
  { initiated_by: 'coach', status: 'pending', isTold: true },
  { initiated_by: 'coach', status: 'accepted', isTold: false },
  { initiated_by: 'athlete', status: 'pending', isTold: false },
] as const)('who has a profile already hears of an invitation to another: %j', async (given) => {
  const { isTold, ...connection } = given;
  const athleteConnections = [{ id: 'c1', athlete_id: 'coached', ...connection }];
  appStore.setState({ user: isKlara, athletes: [klara], athleteConnections });
  await openHome();
  expect(screen.queryAllByText('1 athlete profile found')).toHaveLength(isTold ? 1 : 0);
});
