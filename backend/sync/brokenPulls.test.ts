/** @jest-environment node */

import { makeAthlete, makeDiaryEntry } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser } from '../testing/signIn';
import { answerParts } from './changedRows';

const done = { success: true, conflicts: [] };
const usualParts = { ...answerParts };

describe.each(engines)('on %s, a first pull that breaks off', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let tablet: Device;
  let phone: Device;
  let email: string;
  /** How often the phone was told of a record, by its id. */
  let told: Map<string, number>;

  beforeAll(async () => {
    server = await database.startServer();
  });

  const entryOf = (athlete_id: string, id: string) =>
    makeDiaryEntry({ id, athlete_id, content: 'x'.repeat(500), is_dirty: true });

  /** Their entries arrive in this order, three in each part. */
  beforeEach(async () => {
    Object.assign(answerParts, { bytes: 3000, smallBytes: 3000 });
    ({ email } = await createUser(server, 'Jana'));
    tablet = await openSignedIn();
    for (const name of ['a', 'b', 'c', 'd']) {
      await tablet.storage.addAthlete(makeAthlete({ id: own(name), firstname: name }));
      for (const number of [1, 2, 3, 4, 5, 6]) {
        await tablet.storage.addDiaryEntry(entryOf(own(name), own(`${name}${number}`)));
      }
    }
    expect(await tablet.sync()).toEqual(done);
    phone = openDevice(server);
    // Each sign-in synchronises by itself.
    phone.faults.losesAnswerTo = (path) => path === '/sync';
    await phone.signIn(email);
    await phone.sync();
    phone.faults.losesAnswerTo = null;
    told = new Map();
    const { send } = phone.http;
    phone.http.send = async (url, request) => {
      const answer = await send(url, request);
      if (!url.endsWith('/sync')) return answer;
      const { server_changes } = await answer.clone().json();
      for (const { id } of [...server_changes.athletes, ...(server_changes.diary_entries ?? [])]) {
        told.set(id, (told.get(id) ?? 0) + 1);
      }
      return answer;
    };
  });
  afterEach(() => {
    Object.assign(answerParts, usualParts);
  });

  /** Each test has records of its own. */
  const own = (id: string) => `${id} of ${email}`;

  async function openSignedIn() {
    const device = openDevice(server);
    await device.signIn(email);
    return device;
  }

  async function breakOffAfter(answers: number) {
    let left = answers;
    phone.faults.losesAnswerTo = (path) => path === '/sync' && --left < 0;
    expect(await phone.sync()).toEqual({ success: false, conflicts: [] });
    phone.faults.losesAnswerTo = null;
  }

  const contentsOf = async ({ storage }: Device) => {
    const athletes = (await storage.getAthletes()).map(({ id, notes }) => `${id}: ${notes}`);
    const entries = (await storage.getDiaryEntries()).map(({ id, title }) => `${id}: ${title}`);
    return [...athletes, ...entries].sort();
  };

  async function expectAllOnPhone() {
    const fresh = await openSignedIn();
    expect(await fresh.sync()).toEqual(done);
    expect(await contentsOf(phone)).toEqual(await contentsOf(fresh));
  }

  test('goes on behind what is here, again and again', async () => {
    for (const answers of [3, 2, 3]) await breakOffAfter(answers);
    expect(await phone.storage.getLastSync()).toBeNull();
    expect(await phone.sync()).toEqual(done);
    expect(told.size).toBe(4 + 24);
    expect([...told.values()].filter((times) => times > 1)).toEqual([]);
    await expectAllOnPhone();
    told.clear();
    expect(await phone.sync()).toEqual(done);
    expect(told.size).toBe(0);
  });

  test('misses nothing that changed between the runs, on either side of that place', async () => {
    const petr = await createUser(server, 'Petr');
    const other = openDevice(server);
    await other.signIn(petr.email);
    for (const name of ['0 lost', '0 new']) {
      await other.storage.addAthlete(makeAthlete({ id: own(name) }));
      await other.storage.addDiaryEntry(entryOf(own(name), own(`${name} entry`)));
    }
    await other.sync();
    const jana = { id: tablet.state.user!.id };
    await shareItem(server, 'athlete', own('0 lost'), jana);
    await breakOffAfter(5);
    expect(await phone.storage.getAthletes()).toHaveLength(5);
    expect(told.has(own('a3')) && !told.has(own('c1'))).toBe(true);

    await server.database.deleteFrom('shares').where('user_id', '=', jana.id).execute();
    await shareItem(server, 'athlete', own('0 new'), jana);
    await tablet.sync();
    for (const name of ['a', 'd']) {
      await tablet.storage.updateAthlete(own(name), { notes: 'edited' });
      await tablet.storage.updateDiaryEntry(own(`${name}1`), { title: 'edited' });
      await tablet.storage.deleteRecord('diaryEntries', own(`${name}2`));
      await tablet.storage.addDiaryEntry(entryOf(own(name), own(`${name}0`)));
    }
    await tablet.storage.deleteRecord('athletes', own('b'));
    await tablet.storage.addAthlete(makeAthlete({ id: own('aa') }));
    await tablet.storage.addDiaryEntry(entryOf(own('aa'), own('aa1')));
    expect(await tablet.sync()).toEqual(done);
    await phone.storage.updateDiaryEntry(own('a3'), { title: 'from the phone' });

    expect(await phone.sync()).toEqual(done);
    await expectAllOnPhone();
    const contents = await contentsOf(phone);
    expect(contents).toContain(`${own('a3')}: from the phone`);
    expect(contents).toContain(`${own('a1')}: edited`);
    expect(contents).toHaveLength(5 + 19 + 1);
  });

  test('leaves what was deleted elsewhere and edited here to the user', async () => {
    expect(await phone.sync()).toEqual(done);
    for (const { id } of await tablet.storage.getDiaryEntries()) {
      await tablet.storage.updateDiaryEntry(id, { title: 'edited' });
    }
    await tablet.storage.deleteRecord('diaryEntries', own('d1'));
    await tablet.sync();
    await breakOffAfter(2);
    await phone.storage.updateDiaryEntry(own('d1'), { title: 'from the phone' });

    const { conflicts } = await phone.sync();
    expect(conflicts).toMatchObject([{ id: own('d1'), reason: 'deleted' }]);
    expect(await contentsOf(phone)).toContain(`${own('d1')}: from the phone`);
    await phone.syncService.resolveConflict(conflicts[0]!, 'keep_server');
    expect(await phone.sync()).toEqual(done);
    await expectAllOnPhone();
  });

  test('begins anew when the device has lost a list meanwhile', async () => {
    await breakOffAfter(5);
    const { send } = phone.http;
    phone.http.send = async (url, request) => {
      phone.http.send = send;
      await phone.keyValueStore.setItem('@kestrova:athletes', '[{');
      await phone.storage.forgetValues();
      return send(url, request);
    };
    await phone.sync();
    expect(await phone.storage.getLastSync()).toBeNull();
    expect(await phone.sync()).toEqual(done);
    await expectAllOnPhone();
  });
});
