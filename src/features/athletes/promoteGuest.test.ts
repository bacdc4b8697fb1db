import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import type { Athlete } from './model/athlete';
import { askToPromoteGuest } from './promoteGuest';

const guest = makeAthlete({ is_guest: true, guest_event_id: 'race', revision: 3, is_dirty: false });
const call = `POST /athletes/${guest.id}/promote`;
const regular = { is_guest: false, guest_event_id: null };

async function keep(athlete: Athlete) {
  await storage.setAthletes([athlete]);
  appStore.setState({ athletes: [athlete], isOnline: true, user: makeUser() });
}

async function promote() {
  const promotion = askToPromoteGuest(guest);
  const [question] = useDialogs.getState();
  if (question!.buttons[1]) answerDialog(question!, question!.buttons[1]);
  await promotion;
  return useDialogs.getState().map(({ title, message }) => message ?? title);
}

beforeEach(async () => {
  await startAnew();
  useDialogs.setState([], true);
});

test.each([{ data: { updated_at: '2026-01-05', synced_at: '2026-01-06' } }, {}])(
  'a guest is regular once the server has answered %j',
  async (answer) => {
    await keep(guest);
    server.answers[call] = () => answer;
    expect(await promote()).toEqual(['The athlete is now part of your roster.']);
    const promoted = { ...regular, ...answer.data, is_dirty: false };
    expect(appStore.getState().athletes).toMatchObject([promoted]);
    expect(await storage.getAthletes()).toMatchObject([promoted]);
    expect(await storage.getPendingChanges()).toEqual([]);
  },
);

test('an edit that still waits does not make a guest of the athlete again', async () => {
  await keep(guest);
  await storage.updateAthlete(guest.id, { notes: 'new skis' });
  await promote();
  expect(await storage.getPendingChanges()).toMatchObject([
    { id: guest.id, data: { ...regular, notes: 'new skis' } },
  ]);
  expect(await storage.getAthletes()).toMatchObject([{ ...regular, is_dirty: true }]);
});

test('a guest that the server has never seen is sent first', async () => {
  await keep({ ...guest, revision: undefined });
  await promote();
  expect(server.heard()).toEqual(['POST /sync', call]);
});

test('a refusal and a dead network leave the guest alone', async () => {
  await keep(guest);
  server.answers[call] = () => new Refusal(403, { message: 'Forbidden' });
  expect(await promote()).toEqual(['Forbidden']);
  useDialogs.setState([], true);
  appStore.setState({ isOnline: false });
  expect(await promote()).toEqual([expect.stringContaining('requires an internet connection')]);
  expect(server.heard('promote')).toEqual([call]);
  expect(await storage.getAthletes()).toMatchObject([{ is_guest: true }]);
});
