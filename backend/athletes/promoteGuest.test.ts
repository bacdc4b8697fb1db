/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { freshDatabase } from '../testing/freshDatabase';
import { createUser, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');

test('a guest becomes a regular athlete by the owner’s will, and no late edit undoes it', async () => {
  const server = await database.startServer();
  const coach = await createUser(server, 'Jana');
  const phone = await signIn(server, coach);
  const laptop = await signIn(server, await createUser(server, 'Petr'));
  const event = { id: randomUUID() };
  const guest = { id: randomUUID(), is_guest: true, guest_event_id: event.id };
  await phone.sync({ events: [event], athletes: [guest] });
  const path = `POST /athletes/${guest.id}/promote`;
  expect((await laptop.call(path)).status).toBe(403);
  expect((await phone.call('POST /athletes/nobody/promote')).status).toBe(404);
  const { data } = (await phone.call(path)).body;
  expect(data).toMatchObject({ updated_at: expect.any(String), synced_at: expect.any(String) });

  await phone.sync({ athletes: [{ ...guest, notes: 'edited before' }] });
  phone.forget();
  expect((await phone.sync()).changes.athletes).toMatchObject([
    { is_guest: false, guest_event_id: null, notes: 'edited before' },
  ]);
});
