/** @jest-environment node */
import { makeAthlete, makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { openDevice } from '../testing/openDevice';
import { connectAthlete } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('what an athlete withholds leaves her coach’s device, and comes back with his edit', async () => {
    const [jana, eva] = [await createUser(server, 'Jana'), await createUser(server, 'Eva')];
    const [phone, own] = [openDevice(server), await signIn(server, eva)];
    await phone.signIn(jana.email);
    const athlete = makeAthlete();
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    await connectAthlete(server, athlete.id, eva);
    const ofAthlete = { athlete_id: athlete.id, visibility: 'coach' as const };
    const { user_id: _, activities: __, ...hers } = makeDiaryEntry({ ...ofAthlete, id: 'hers' });
    const run = makeDiaryActivity({ id: 'run', diary_entry_id: 'hers' });
    const camp = { id: 'camp', name: 'Camp' };
    await own.sync({
      diary_entries: [{ ...hers }],
      diary_activities: [{ ...run }],
      events: [camp],
      event_athletes: [{ id: 'entered', event_id: camp.id, athlete_id: athlete.id }],
    });
    await phone.storage.addDiaryEntry(makeDiaryEntry({ ...ofAthlete, id: 'his', title: 'Test' }));
    await phone.sync();
    const onPhone = () => phone.state.diaryEntries.map(({ id, title }) => `${id} ${title}`).sort();
    expect(onPhone()).toEqual([`hers ${hers.title}`, 'his Test']);
    expect(phone.state.events).toMatchObject([camp]);

    await phone.storage.updateDiaryEntry('hers', { title: 'Hills' });
    const objection = { types: ['coach_sharing'] };
    await own.call('POST /consent/objection', objection);
    for (let runs = 0; runs < 2; runs++) await phone.sync();
    expect(onPhone()).toEqual(['his Test']);
    expect(phone.state.diaryActivities).toEqual([]);
    expect(phone.state.events).toEqual([]);
    expect(phone.state.eventAthletes).toEqual([]);
    expect(await phone.pending()).toMatchObject([{ keptFor: 'processing_restricted' }]);

    await own.call('DELETE /consent/objection', objection);
    for (let runs = 0; runs < 2; runs++) await phone.sync();
    expect(onPhone()).toEqual(['hers Hills', 'his Test']);
    expect(phone.state.diaryActivities).toMatchObject([{ id: 'run' }]);
    expect(phone.state.events).toMatchObject([camp]);
    expect(await phone.pending()).toEqual([]);
  });
});
