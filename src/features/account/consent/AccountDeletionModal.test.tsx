import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeTeam, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import type { DeletionPreview } from '../model/deletionPreview';
import { AccountDeletionModal } from './AccountDeletionModal';

const press = (role: string, name: string | RegExp) =>
  act(async () => fireEvent.click(screen.getByRole(role, { name })));
const isChosen = (name: string | RegExp) =>
  screen.getByRole('radio', { name }).getAttribute('aria-checked') === 'true';

const sharedWith = (name: string): Partial<DeletionPreview> => ({
  needs_selection: [{ id: 'a1', firstname: 'Eva', shared_with: [{ user_id: name, name }] }],
  total_athletes: 1,
});

test('when the chosen heir is none any more, the user chooses among those who are', async () => {
  await startAnew();
  server.answers['GET /auth/account/deletion-preview'] = () => sharedWith('Petr');
  server.answers['DELETE /auth/account'] = () =>
    new Refusal(422, { errors: { ownership_transfers: ['Please choose again.'] } });
  await renderInApp(<AccountDeletionModal visible onCancel={() => {}} onDeleted={() => {}} />);
  await press('radio', 'Hand over to Petr');
  await press('checkbox', /I understand/);
  const password = screen.getByLabelText<HTMLInputElement>('Enter your password to confirm');
  fireEvent.change(password, { target: { value: 'snow and wind' } });
  server.answers['GET /auth/account/deletion-preview'] = () => sharedWith('Iva');
  await press('button', 'Delete');
  await screen.findByText('Please choose again.');
  expect([isChosen('Hand over to Iva'), isChosen(/Delete this athlete/)]).toEqual([false, true]);
  expect(password.value).toBe('snow and wind');
});

test('who is connected reads what the coach keeps, and not that all data goes', async () => {
  await startAnew();
  const athlete = { coach: { name: 'Jana' } };
  const connection = { id: 'c1', athlete_id: 'a1', initiated_by: 'coach', athlete } as const;
  appStore.setState({ athleteConnections: [{ ...connection, status: 'accepted' }] });
  await renderInApp(<AccountDeletionModal visible onCancel={() => {}} onDeleted={() => {}} />);
  await screen.findByText(/Jana keeps your profile/);
  expect(screen.queryByText(/all your data|all of its data/)).toBeNull();
});

test.each([
  { owner: 'me', times: 1 },
  { owner: 'somebody else', times: 0 },
])('a team of $owner goes with the account $times times', async ({ owner, times }) => {
  await startAnew();
  const user = makeUser();
  const team = makeTeam({ user_id: owner === 'me' ? user.id : 'other' });
  appStore.setState({ user, teams: [team] });
  server.answers['GET /auth/account/deletion-preview'] = () => sharedWith('Petr');
  await renderInApp(<AccountDeletionModal visible onCancel={() => {}} onDeleted={() => {}} />);
  expect(screen.queryAllByText(/^Your teams, events and equipment are deleted/)).toHaveLength(
    times,
  );
});
