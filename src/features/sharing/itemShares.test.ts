import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { dropDialogs, useDialogs } from '@/shared/dialogs';
import { makeEvent, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { shareWith } from './itemShares';

const race = { type: 'event', itemId: 'race', itemName: 'Sprint' } as const;
const call = 'POST /events/race/share';

beforeEach(async () => {
  await startAnew();
  dropDialogs();
  await storage.setEvents([makeEvent({ id: 'race', revision: 3 })]);
  appStore.setState({ isOnline: true, isAuthenticated: true, user: makeUser() });
});

const told = () => useDialogs.getState().map(({ message }) => message);

test('the address goes out without the blanks around it', async () => {
  let sent: unknown;
  server.answers[call] = ({ body }) => {
    sent = body;
    return { data: { shared_with_name: 'Petr' } };
  };
  const recipient = await shareWith(race, ' Petr@example.org ', 'edit');
  expect(recipient).toEqual({ email: 'Petr@example.org', name: 'Petr' });
  expect(sent).toEqual({ email: 'Petr@example.org', permission: 'edit' });
  expect(told()).toEqual([expect.stringMatching('Invitation sent to Petr@example.org')]);
});

test('what the server has never seen is sent first', async () => {
  await storage.setEvents([makeEvent({ id: 'race', revision: undefined })]);
  let wasSent = false;
  server.answers[call] = () => {
    wasSent = server.heard('/sync').length > 0;
    return { data: null };
  };
  await shareWith(race, 'petr@example.org', 'view');
  expect(wasSent).toBe(true);
});

test.each([
  { typed: ' ', message: 'Please enter an email address' },
  { typed: 'petr@example', message: 'Please enter a valid email address' },
  { typed: 'petr@exa mple.org', message: 'Please enter a valid email address' },
  { typed: 'petr@x@example.org', message: 'Please enter a valid email address' },
  {
    typed: 'petr@example.org',
    isOnline: false,
    message: 'This feature requires an internet connection',
  },
])('says at once: $message ($typed)', async ({ typed, isOnline = true, message }) => {
  appStore.setState({ isOnline });
  expect(await shareWith(race, typed, 'view')).toBeNull();
  expect(told()).toEqual([message]);
  expect(server.heard('/share')).toEqual([]);
});

test("the server's reason reaches the user", async () => {
  server.answers[call] = () => new Refusal(422, { message: 'That is the owner' });
  expect(await shareWith(race, 'jana@example.org', 'view')).toBeNull();
  expect(told()).toEqual(['That is the owner']);
});
