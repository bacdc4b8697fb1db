import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { toggleIsMe } from './ownProfile';

const klara = makeAthlete({ id: 'klara', revision: 1 });
const petr = makeAthlete({ id: 'petr', revision: 1, is_me: true });

beforeEach(async () => {
  await startAnew();
  useDialogs.setState([], true);
  await storage.setAthletes([klara, petr]);
  appStore.setState({ athletes: [klara, petr], user: makeUser({ my_athlete_id: 'petr' }) });
});

async function marks() {
  const marked = (athletes: { id: string; is_me?: boolean }[]) =>
    athletes.filter(({ is_me }) => is_me).map(({ id }) => id);
  const { athletes, user } = appStore.getState();
  expect(marked(await storage.getAthletes())).toEqual(marked(athletes));
  return [...marked(athletes), user?.my_athlete_id];
}

test('the mark goes from one athlete to the other', async () => {
  await toggleIsMe(klara);
  expect(server.heard()).toEqual(['PUT /athletes/klara/set-my-athlete']);
  expect(await marks()).toEqual(['klara', 'klara']);
});

test('the mark is taken away after a question', async () => {
  const clearing = toggleIsMe(petr);
  const [question] = useDialogs.getState();
  expect(server.heard()).toEqual([]);
  answerDialog(question!, question!.buttons[1]!);
  await clearing;
  expect(server.heard()).toEqual(['DELETE /user/my-athlete']);
  expect(await marks()).toEqual([null]);
});

test('a refusal changes nothing and is told', async () => {
  server.answers['PUT /athletes/klara/set-my-athlete'] = () => new Refusal(403);
  await toggleIsMe(klara);
  expect(await marks()).toEqual(['petr', 'petr']);
  expect(useDialogs.getState()).toMatchObject([{ message: 'Failed to set athlete as me' }]);
});
