import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { syncManager } from '@/server/syncManager';
import { useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { INITIAL_CONSENT_SETTINGS } from '../model/consents';
import type { User } from '../model/user';
import { SetupWizardScreen } from './SetupWizardScreen';

const jana = makeUser({ needs_setup: true, birth_date: '2004-05-06' });
const granted = { ...INITIAL_CONSENT_SETTINGS.consents.health_data!, granted: true };
const consented = {
  ...INITIAL_CONSENT_SETTINGS,
  consents: { ...INITIAL_CONSENT_SETTINGS.consents, health_data: granted },
};
const onDismiss = jest.fn();

/** What the set-up has told the server. */
const told = () => server.heard().filter((call) => /setup|my-athlete|grant|sync/.test(call));
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const storedUser = () => storage.getUser();

async function open(changes: Partial<User> = {}) {
  const user = { ...jana, ...changes };
  await storage.setUser(user);
  appStore.getState().setAuthenticatedUser(user);
  server.answers['POST /user/setup/skip-step'] = ({ body }) => {
    const { user: known } = appStore.getState();
    const skipped = [...(known?.setup_skipped_steps ?? []), body.step_id];
    return { user: { ...known, setup_skipped_steps: skipped } };
  };
  server.answers['POST /user/setup/complete'] = () => ({
    user: { ...appStore.getState().user, needs_setup: false },
  });
  await renderInApp(<SetupWizardScreen onDismiss={onDismiss} />);
}

beforeEach(async () => {
  await startAnew();
  onDismiss.mockClear();
  useDialogs.setState([], true);
});
afterEach(() => syncManager.destroy());

test('who creates their own athlete is asked about health data next', async () => {
  await open({ name: 'Jana' });
  fireEvent.click(screen.getByText('Create New Athlete'));
  fireEvent.change(screen.getByLabelText('First name'), { target: { value: ' Jana ' } });
  press('Save');
  expect(useDialogs.getState()[0]?.message).toBe('First name and last name are required');
  fireEvent.change(screen.getByLabelText('Last name'), { target: { value: 'Horáková' } });
  press('Save');
  await screen.findByText('Health Data Processing');
  const [athlete] = appStore.getState().athletes;
  const { email, birth_date } = jana;
  expect(athlete).toMatchObject({ firstname: 'Jana', lastname: 'Horáková', email, birth_date });
  // The server must know the athlete before it can be told who that is.
  const marked = `PUT /athletes/${athlete?.id}/set-my-athlete`;
  expect(told()).toEqual(['POST /sync', marked]);
  expect((await storedUser())?.my_athlete_id).toBe(athlete?.id);

  server.answers['POST /consent/grant'] = () => new Refusal(422);
  press('Allow Health Data');
  await waitFor(() => expect(useDialogs.getState()[1]?.message).toMatch('Failed to grant consent'));
  expect(onDismiss).not.toHaveBeenCalled();

  server.answers['POST /consent/grant'] = () => ({ status: consented });
  fireEvent.click(await screen.findByRole('button', { name: 'Allow Health Data' }));
  await waitFor(() => expect(onDismiss).toHaveBeenCalledTimes(1));
  expect(server.heard('/user/setup')).toEqual(['POST /user/setup/complete']);
  expect((await storedUser())?.needs_setup).toBe(false);
});

test('who the user is holds also when the network fails at that moment', async () => {
  await open({ name: 'Jana Horáková' });
  fireEvent.click(screen.getByText('Create New Athlete'));
  act(() => appStore.getState().setIsOnline(false));
  press('Save');
  await screen.findByText('Health Data Processing');
  const [athlete] = appStore.getState().athletes;
  expect((await storedUser())?.my_athlete_id).toBe(athlete?.id);
  expect(await storage.getConnectionActions()).toMatchObject([
    { type: 'mark_as_me', athleteId: athlete?.id },
  ]);
});

test.each([
  { button: 'Skip for now', steps: ['health_consent'], next: true },
  { button: 'Skip', steps: ['health_consent', 'cycle_consent'], next: false },
])('"$button" skips $steps and completes nothing', async ({ button, steps, next }) => {
  const athlete = makeAthlete({ gender: 'female' });
  appStore.getState().setAthletes([athlete]);
  await open({ my_athlete_id: athlete.id });
  press(button);
  if (next) await screen.findByText('Menstrual Cycle Data Processing');
  else await waitFor(() => expect(onDismiss).toHaveBeenCalledTimes(1));
  const skipped = server.requests.flatMap(({ body }) => body.step_id ?? []);
  expect(skipped).toEqual(steps);
  await waitFor(async () => expect((await storedUser())?.setup_skipped_steps).toEqual(steps));
  expect(server.heard('complete')).toEqual([]);
  expect(onDismiss).toHaveBeenCalledTimes(next ? 0 : 1);
});

test.each([
  { when: 'everything was skipped before', setup_skipped_steps: ['create_athlete'] as const },
  { when: 'a synchronisation brings athletes', setup_skipped_steps: [] },
])('nothing is left to set up when $when', async ({ setup_skipped_steps }) => {
  await open({ setup_skipped_steps: [...setup_skipped_steps] });
  await act(async () => appStore.getState().setAthletes([makeAthlete()]));
  await waitFor(() => expect(onDismiss).toHaveBeenCalledTimes(1));
  expect(server.heard('/user/setup')).toEqual(['POST /user/setup/complete']);
});

test('a profile that a coach keeps can be asked for', async () => {
  server.answers['GET /my-connections/discover'] = () => new Refusal(422);
  await open();
  server.answers['GET /my-connections/discover'] = () => ({
    data: [{ id: 'a1', firstname: 'Jana', full_name: 'Jana Horáková' }, { id: 'a2' }],
  });
  fireEvent.click(await screen.findByRole('button', { name: 'Retry' }));
  fireEvent.click(await screen.findByText('2 profiles match your email'));
  screen.getByText('?');
  server.answers['POST /my-connections/request'] = () => new Refusal(404, { message: 'Taken' });
  fireEvent.click(screen.getByText('Jana Horáková'));
  await waitFor(() => expect(useDialogs.getState()[0]?.message).toBe('Taken'));
  delete server.answers['POST /my-connections/request'];
  // The rows can be pressed again once the refusal is told.
  await screen.findAllByText('Request Connection');
  fireEvent.click(screen.getByText('Jana Horáková'));
  await waitFor(() => expect(onDismiss).toHaveBeenCalledTimes(1));
  expect(server.requests.find(({ call }) => call.includes('request'))?.body).toEqual({
    athlete_id: 'a1',
  });
});

test('whoever was invited by a coach accepts it there, instead of beginning a second profile', async () => {
  const invitation = { id: 'c1', athlete_id: 'a1', status: 'pending', initiated_by: 'coach' };
  const athlete = { firstname: 'Jana', full_name: 'Jana Horáková', coach: { name: 'Petr' } };
  server.answers['GET /my-connections'] = () => ({ data: [{ ...invitation, athlete }] });
  await open();
  fireEvent.click(await screen.findByText('1 profile matches your email'));
  screen.getByText('Coach: Petr');
  fireEvent.click(screen.getByText('Accept'));
  await waitFor(() => expect(onDismiss).toHaveBeenCalledTimes(1));
  expect(server.heard('/my-connections/')).toContain('POST /my-connections/c1/accept');
  expect(appStore.getState().athleteConnections).toMatchObject([{ id: 'c1', status: 'accepted' }]);
});

test('the user’s own name goes with the tick, and what was typed stays', async () => {
  await open({ name: 'Jana Marie Horáková' });
  fireEvent.click(screen.getByText('Create New Athlete'));
  const tick = () => fireEvent.click(screen.getByRole('checkbox', { name: 'This is me' }));
  const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
  const names = () => [field('First name').value, field('Last name').value];
  expect(names()).toEqual(['Jana Marie', 'Horáková']);
  tick();
  expect(names()).toEqual(['', '']);
  fireEvent.change(field('First name'), { target: { value: 'Klára' } });
  tick();
  expect(names()).toEqual(['Klára', '']);
});

test('an athlete typed over the user’s own name is not the user, who may still say so', async () => {
  await open({ name: 'Martin Kolář' });
  fireEvent.click(screen.getByText('Create New Athlete'));
  const box = screen.getByRole('checkbox', { name: 'This is me' });
  const isTicked = () => box.getAttribute('aria-checked') === 'true';
  const type = (value: string) =>
    fireEvent.change(screen.getByLabelText('First name'), { target: { value } });
  type('Marti');
  expect(isTicked()).toBe(true);
  type('Anna');
  expect(isTicked()).toBe(false);
  fireEvent.click(box);
  type('Anna Marie');
  expect(isTicked()).toBe(true);
});
