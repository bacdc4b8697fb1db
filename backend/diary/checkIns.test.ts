/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { WellnessValues } from '@/features/diary/model/dailyWellness';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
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

let phone: Device;
let tablet: Device;
beforeEach(async () => {
  const { email } = await createUser(server, 'Ida');
  [phone, tablet] = [openDevice(server), openDevice(server)];
  await phone.signIn(email);
  await phone.sync();
  await phone.createFirstAthlete({ firstname: 'Ida', lastname: 'Berg', isMe: true });
  await phone.sync();
  await tablet.signIn(email);
  await tablet.sync();
});

/** Titles are in the language of the device. */
async function checkIn(
  device: Device,
  values: Partial<WellnessValues> & Pick<Partial<DiaryEntry>, 'title' | 'content' | 'entry_time'>,
) {
  const { athletes, user } = device.state;
  const id = randomUUID();
  await device.storage.addDiaryEntry({
    ...makeDiaryEntry({ id, athlete_id: athletes[0]!.id, user_id: user!.id }),
    ...{ entry_date: '2026-01-05', entry_type: 'daily_check_in', mood: null, energy_level: null },
    ...{ revision: undefined, is_dirty: true },
    ...values,
  });
  return id;
}

test('check-ins of one day from two devices are one, and what differs is a question', async () => {
  const first = await checkIn(phone, {
    ...{ title: 'Daily Check-In', entry_time: '07:10', content: 'Slept badly' },
    ...{ mood: 4, energy_level: 2 },
  });
  const second = await checkIn(tablet, {
    title: 'Tagesform',
    entry_time: '20:30',
    mood: 5,
    sleep_hours: 7,
  });
  await tablet.storage.updateDiaryEntry(second, { muscle_soreness: 3 });
  await phone.sync();
  await phone.apiClient.createDiaryEntryComment(first, 'Rest today');
  const { conflicts = [] } = await tablet.sync();
  expect(conflicts).toMatchObject([{ type: 'diary_entry', fields: ['mood'], server: { mood: 4 } }]);
  // Also after another synchronisation.
  expect((await tablet.sync()).conflicts).toMatchObject([{ fields: ['mood'] }]);
  await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_local');
  // Written before the phone hears that its entry is in the other one.
  await phone.storage.updateDiaryEntry(first, { stress_level: 1 });
  for (const device of [phone, tablet, phone]) {
    expect(await device.sync()).toMatchObject({ success: true, conflicts: [] });
    expect(await device.pending()).toEqual([]);
  }
  for (const { state } of [phone, tablet]) {
    expect(state.diaryEntries).toMatchObject([
      {
        ...{ mood: 5, energy_level: 2, sleep_hours: 7, stress_level: 1, muscle_soreness: 3 },
        content: 'Slept badly',
      },
    ]);
  }
  const comments = await phone.apiClient.getDiaryEntryComments(phone.state.diaryEntries[0]!.id);
  expect(comments).toMatchObject({ data: [{ body: 'Rest today' }] });
});
