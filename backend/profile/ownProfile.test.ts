/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { SyncConflict } from '@/shared/syncConflict';
import { makeDiaryEntry } from '@/testing/factories';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { createUser } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

let devices: Device[];
let email: string;
beforeEach(async () => {
  ({ email } = await createUser(server, 'Ida'));
  devices = [openDevice(server), openDevice(server)];
  for (const device of devices) {
    await device.signIn(email);
    await device.sync();
  }
});

/** Gives the id of the profile. */
async function makeProfile(device: Device, firstname = 'Ida'): Promise<string> {
  await device.createFirstAthlete({ firstname, lastname: 'Berg', isMe: true });
  return device.state.user!.my_athlete_id!;
}

async function write(device: Device, athlete_id: string, title: string): Promise<void> {
  const user_id = device.state.user!.id;
  const entry = makeDiaryEntry({ id: randomUUID(), revision: undefined, athlete_id, title });
  await device.storage.addDiaryEntry({ ...entry, user_id, is_dirty: true });
}

function setNetwork(device: Device, isOnline: boolean): void {
  device.faults.isOffline = !isOnline;
  device.state.setIsOnline(isOnline);
}

async function syncAll() {
  const conflicts: SyncConflict[] = [];
  for (const device of [...devices, ...devices]) {
    conflicts.push(...((await device.sync()).conflicts ?? []));
    await device.syncConnections();
    await device.sync();
  }
  return conflicts;
}

test.each([
  { network: 'without a network', isOnline: false },
  { network: 'at once', isOnline: true },
])(
  'a profile that two devices make $network is one, with all that was recorded in it',
  async ({ isOnline }) => {
    for (const device of devices) setNetwork(device, isOnline);
    const ids = await Promise.all(devices.map((device) => makeProfile(device)));
    await write(devices[0]!, ids[0]!, 'On the phone');
    await write(devices[1]!, ids[1]!, 'On the tablet');
    for (const device of devices) setNetwork(device, true);
    expect(await syncAll()).toEqual([]);
    for (const device of devices) {
      const { athletes, user, diaryEntries } = device.state;
      expect(await device.pending()).toEqual([]);
      expect(athletes).toMatchObject([{ firstname: 'Ida', id: user!.my_athlete_id }]);
      expect(diaryEntries.map(({ title }) => title).sort()).toEqual([
        'On the phone',
        'On the tablet',
      ]);
    }
  },
);

test('two names of it are a question, and the next profile after a delete is another one', async () => {
  const [phone, tablet] = devices as [Device, Device];
  for (const device of devices) setNetwork(device, false);
  const id = await makeProfile(phone, 'Ida');
  await makeProfile(tablet, 'Ida Marie');
  for (const device of devices) setNetwork(device, true);
  await phone.sync();
  const { conflicts = [] } = await tablet.sync();
  expect(conflicts).toMatchObject([{ type: 'athlete', id, fields: ['firstname'] }]);
  await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_local');
  expect(await syncAll()).toEqual([]);
  for (const { state } of devices)
    expect(state.athletes).toMatchObject([{ firstname: 'Ida Marie' }]);

  await phone.storage.deleteAthlete(id);
  await syncAll();
  const nextId = await makeProfile(phone);
  expect(nextId).not.toBe(id);
  expect(await syncAll()).toEqual([]);
  for (const { state } of devices) expect(state.athletes).toMatchObject([{ id: nextId }]);
});
