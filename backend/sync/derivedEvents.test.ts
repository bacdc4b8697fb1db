/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { signInTwo } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('an event seen through athletes names them, and says so when they change', async () => {
    const { phone: coach, other } = await signInTwo(server);
    const [eva, jan, ota] = [newRow(), newRow(), newRow()];
    const event = newRow({ name: 'Sprint' });
    const entry = newRow({ event_id: event.id, athlete_id: eva.id, notes: 'for the coaches' });
    const session = newRow({ event_id: event.id, athlete_id: jan.id });
    await coach.sync({
      events: [event],
      athletes: [eva, jan, ota],
      event_athletes: [entry, newRow({ event_id: event.id, athlete_id: ota.id })],
      shooting_sessions: [session],
    });
    await shareItem(server, 'athlete', eva.id, other, 'edit');
    await shareItem(server, 'athlete', jan.id, other);

    const device = openDevice(server);
    await device.signIn(other.email);
    const seen = async () => {
      await device.sync();
      return device.state.events.map(({ derived_athlete_ids: ids }) => ids);
    };
    expect(await seen()).toEqual([[eva.id, jan.id].sort()]);
    expect(device.state.events).toMatchObject([
      { is_derived: true, is_shared: true, shared_permission: null },
    ]);
    expect(device.state.eventAthletes).toMatchObject([{ id: entry.id, notes: null }]);

    await coach.sync({ shooting_sessions: [{ ...session, event_id: null }] });
    expect(await seen()).toEqual([[eva.id]]);
    await coach.sync({ shooting_sessions: [session] });
    expect(await seen()).toEqual([[eva.id, jan.id].sort()]);
    await server.database.deleteFrom('shares').where('item_id', '=', eva.id).execute();
    expect(await seen()).toEqual([[jan.id]]);
    expect(device.state.eventAthletes).toEqual([]);

    await shareItem(server, 'event', event.id, other);
    await shareItem(server, 'athlete', eva.id, other);
    expect(await seen()).toEqual([[]]);
    expect(device.state.eventAthletes).toContainEqual(
      expect.objectContaining({ id: entry.id, notes: 'for the coaches' }),
    );
  });

  test('a refused edit of an entry doesn’t bring its notes to light', async () => {
    const { phone: coach, other, laptop } = await signInTwo(server);
    const [athlete, event] = [newRow(), newRow()];
    const entry = newRow({ event_id: event.id, athlete_id: athlete.id, notes: 'for the coaches' });
    await coach.sync({ events: [event], athletes: [athlete], event_athletes: [entry] });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    await laptop.sync();
    const { conflicts } = await laptop.sync({ event_athletes: [{ ...entry, notes: null }] });
    expect(conflicts).toMatchObject([{ reason: 'event_readonly', server: { notes: null } }]);
  });
});
