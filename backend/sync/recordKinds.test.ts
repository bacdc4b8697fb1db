/** @jest-environment node */

import { freshDatabase } from '../testing/freshDatabase';
import {
  addOneOf as add,
  type Kind,
  allKinds as kinds,
  oneOfEachKind as records,
} from '../testing/oneOfEachKind';
import { type Device, openDevice } from '../testing/openDevice';
import { createUser } from '../testing/signIn';

const athleteId = records.athletes.id;
const database = freshDatabase('SQLite');

const idsIn = (list: object) =>
  Array.isArray(list) ? list.map(({ id }) => id) : Object.keys(list);

/** What the screens show. */
function shownKinds({ state, storeField }: Device): Kind[] {
  return kinds.filter((kind) => {
    const id = kind === 'cycleSettings' ? athleteId : records[kind].id;
    const field = kind === 'cycleSettings' ? kind : storeField(kind);
    return idsIn(state[field]).includes(id);
  });
}

async function restart(device: Device): Promise<void> {
  device.appStore.setState(device.appStore.getInitialState(), true);
  await device.storage.forgetValues();
  await device.authService.initialize();
  await device.loadLongLists();
}

test('each kind of record reaches another device, survives a restart, and goes when deleted', async () => {
  const server = await database.startServer();
  const { email } = await createUser(server, 'Jana');
  const [phone, tablet] = [openDevice(server), openDevice(server)];
  for (const device of [phone, tablet]) await device.signIn(email);

  for (const kind of kinds) await add(phone, kind);
  expect(shownKinds(phone)).toEqual(kinds);
  expect(await phone.sync()).toEqual({ success: true, conflicts: [] });
  await tablet.sync();
  expect(shownKinds(tablet)).toEqual(kinds);
  await restart(tablet);
  expect(shownKinds(tablet)).toEqual(kinds);

  // Children first, so that none goes with its parent.
  for (const kind of [...kinds].reverse()) {
    if (kind === 'cycleSettings') continue;
    await phone.storage.deleteRecord(kind, records[kind].id);
    expect(await phone.sync()).toEqual({ success: true, conflicts: [] });
    await tablet.sync();
    for (const device of [phone, tablet]) expect(shownKinds(device)).not.toContain(kind);
  }
  await restart(tablet);
  expect(shownKinds(tablet)).toEqual([]);
});
