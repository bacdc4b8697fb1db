import { waitFor } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeDiaryEntry, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import type { AthleteConnection } from '../model/athleteConnection';
import { acceptInvitation, askToRemove } from './connectionActions';

const invitation: AthleteConnection = {
  id: 'c1',
  athlete_id: 'a1',
  user_id: '7',
  status: 'pending',
  initiated_by: 'coach',
};

async function agree(): Promise<void> {
  const dialog = await waitFor(() => useDialogs.getState()[0]!);
  answerDialog(dialog, dialog.buttons.at(-1)!);
}

test('the athlete comes with the connection, and goes with it', async () => {
  await startAnew();
  appStore.getState().setUser(makeUser());
  await acceptInvitation(invitation);
  await waitFor(() => expect(server.heard('POST /sync')).toHaveLength(1));
  useDialogs.setState([], true);
  await Promise.all([askToRemove({ ...invitation, status: 'accepted' }), agree()]);
  await waitFor(() => expect(server.heard('POST /sync')).toHaveLength(2));
  expect(server.heard('my-connections/c1')).toHaveLength(2);
});

test("whoever would lose their own profile's place at home can still say no", async () => {
  await startAnew();
  useDialogs.setState([], true);
  const user = makeUser({ my_athlete_id: 'own' });
  const diaryEntries = [makeDiaryEntry({ athlete_id: 'own' })];
  const athletes = [makeAthlete({ id: 'own' })];
  appStore.setState({ user, athletes, diaryEntries, athleteConnections: [] });
  const accepting = acceptInvitation(invitation);
  const dialog = await waitFor(() => useDialogs.getState()[0]!);
  answerDialog(dialog, dialog.buttons[0]!);
  await accepting;
  expect(server.heard('my-connections')).toEqual([]);
});

test('an invitation that was taken back says so, and leaves the list', async () => {
  await startAnew();
  useDialogs.setState([], true);
  appStore.setState({ user: makeUser(), athleteConnections: [invitation] });
  server.answers['POST /my-connections/c1/accept'] = () =>
    new Refusal(404, { message: 'Taken back' });
  await acceptInvitation(invitation);
  expect(useDialogs.getState()[0]?.message).toBe('Taken back');
  expect(appStore.getState().athleteConnections).toEqual([]);
});
