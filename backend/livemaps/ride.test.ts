/** @jest-environment node */
import { setTimeout as pause } from 'node:timers/promises';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { openLiveMapPage } from '../testing/liveMapPage';
import { newRow } from '../testing/newRow';
import { type Device, openDevice } from '../testing/openDevice';
import { createUser, password, signIn } from '../testing/signIn';
import { readRiders } from './readRiders';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

/** Gives the code, and what the coach does and sees. */
async function startMap() {
  const coach = await createUser(server, 'Jana');
  const event = newRow({ name: 'Cup', event_date: new Date().toISOString().slice(0, 10) });
  await (await signIn(server, coach)).sync({ events: [event] });
  const page = openLiveMapPage(server);
  await page.signIn(coach);
  return { code: (await page.start(event.id))!, end: () => page.send({ action: 'end' }) };
}

const readings = { distanceMetres: null, elapsedSeconds: null };

/** Northwards at five metres a second. */
const fixAt = (start: number, seconds: number) => ({
  latitude: 50.6 + (5 * seconds) / 111_195,
  longitude: 15,
  accuracy: 5,
  speed: 5,
  timestamp: start + seconds * 1000,
});

async function trailOn(liveMapId: string | number) {
  const [rider] = await readRiders(server.database, String(liveMapId));
  return (rider?.trail ?? []).map(({ captured_at }) => Date.parse(captured_at));
}

/** Until all that was begun has been answered. */
async function settled({
  buffer,
  broadcaster,
}: Pick<ReturnType<typeof timedBroadcaster>, 'buffer' | 'broadcaster'>) {
  await buffer.size();
  do await pause(1);
  while ((broadcaster as unknown as { flushing: boolean }).flushing);
}

/** The device's own broadcaster, on a clock of the test. */
function timedBroadcaster(device: Device, start: number) {
  const clock = { now: start, retries: new Map<() => void, number>() };
  const now = () => clock.now;
  const buffer = new device.LiveMapBuffer({ now });
  const scheduleRetry = (retry: () => void, delay: number) => {
    clock.retries.set(retry, clock.now + delay);
    return () => void clock.retries.delete(retry);
  };
  const broadcaster = new device.LiveMapBroadcaster({ buffer, now, scheduleRetry });
  return { clock, buffer, broadcaster };
}

test('each place of a ride is on the map once and in order, whatever the network did', async () => {
  const { code } = await startMap();
  const device = openDevice(server);
  await device.signIn((await createUser(server, 'Eva')).email);
  const minutes = 40;
  const start = Date.now() - minutes * 60_000;
  const phone = timedBroadcaster(device, start);
  const { clock, broadcaster } = phone;
  const errors = new Set<string | null>();
  broadcaster.subscribe(({ lastError }) => errors.add(lastError));
  const { liveMapId } = await broadcaster.join(code);

  for (let seconds = 0; seconds < minutes * 60; seconds++) {
    const minute = seconds / 60;
    clock.now = start + seconds * 1000;
    // The server counts by its own clock, for which all this takes a moment.
    if (seconds % 60 === 0) await server.database.deleteFrom('request_limits').execute();
    device.faults.isOffline = minute >= 10 && minute < 20;
    device.faults.losesAnswerTo =
      minute >= 25 && minute < 27 ? (path) => /positions/.test(path) : null;
    const due = [...clock.retries].filter(([, at]) => at <= clock.now);
    for (const [retry] of due) {
      clock.retries.delete(retry);
      retry();
    }
    broadcaster.submit(fixAt(start, seconds), readings);
    if (due.length > 0 || seconds % 10 === 0) await settled(phone);
  }

  expect(await trailOn(liveMapId)).toEqual(
    Array.from({ length: minutes * 6 }, (_, index) => start + index * 10_000),
  );
  expect([...errors]).toEqual([null, 'network']);
  expect(broadcaster.getState()).toMatchObject({ lastError: null, bufferedPoints: 0 });
});

test.each([
  ['the map ends', 'ended', ({ end }) => end()],
  ['the user signs out', null, ({ device }) => device.authService.logout()],
  ['the account is deleted', null, ({ device }) => device.authService.deleteAccount(password)],
  [
    'somebody else signs in after the session expired',
    null,
    async ({ device }) => {
      device.apiClient.setToken(null);
      await device.signIn((await createUser(server, 'Ida')).email);
    },
  ],
] satisfies [
  string,
  string | null,
  (given: { device: Device; end: () => Promise<unknown> }) => Promise<unknown>,
][])('when %s, the phone stops sending', async (_, lastError, act) => {
  const { code, end } = await startMap();
  const device = openDevice(server);
  await device.signIn((await createUser(server, 'Eva')).email);
  const { liveMapBroadcaster, liveMapBuffer } = device;
  const { liveMapId } = await liveMapBroadcaster.join(code);
  const phone = { broadcaster: liveMapBroadcaster, buffer: liveMapBuffer };
  const start = Date.now();
  liveMapBroadcaster.submit(fixAt(start, 0), readings);
  await settled(phone);
  expect(await trailOn(liveMapId)).toEqual([start]);

  await act({ device, end });
  liveMapBroadcaster.submit(fixAt(start, 10), readings);
  await settled(phone);
  expect(liveMapBroadcaster.getState()).toMatchObject({ session: null, lastError });
  expect(await liveMapBuffer.size()).toBe(0);
  expect(await trailOn(liveMapId)).not.toContain(start + 10_000);
});

test('whoever comes back after an expired session is still on the map', async () => {
  const { code } = await startMap();
  const device = openDevice(server);
  const { email } = await createUser(server, 'Eva');
  await device.signIn(email);
  await device.liveMapBroadcaster.join(code);
  device.apiClient.setToken(null);
  await device.signIn(email);
  expect(device.liveMapBroadcaster.isSending()).toBe(true);
});
