import assert from 'node:assert/strict';
import type { Device } from './device';
import { listen, soundsOf } from './heardSounds';
import { journey, type Kestrova } from './journey';

/** The page's clock stands still at this time, until the journey moves it. */
async function openClock(kestrova: Kestrova, time: string): Promise<Device> {
  const user = await kestrova.createUser('Jana');
  const device = await kestrova.openDevice();
  await device.signIn(user);
  await listen(device);
  const { page } = device;
  await page.clock.install({ time: new Date(`2026-12-24T${time}`) });
  await page.reload();
  // The server's answers don't come by this clock.
  await device.loseNetwork();
  await device.press('Tools');
  await device.press('Clock');
  await device.press('Settings');
  await page.clock.pauseAt(new Date(`2026-12-24T${time}`).getTime() + 60_000);
  return device;
}

const BEEP = 2100;

journey('for an hour each interval sounds once, and on its second', async (kestrova) => {
  const device = await openClock(kestrova, '10:00:10');
  const { page } = device;
  await device.pressInDialog('Interval: 30s', 'Close');
  const begin = await page.evaluate(() => Date.now());
  await page.clock.runFor('01:00:00');

  const heard = (await soundsOf(device)).filter(({ at }) => at >= begin);
  const beeps = heard.filter(({ hertz }) => hertz === BEEP).map(({ at }) => at);
  const first = Math.ceil(begin / 30_000) * 30_000;
  const boundaries = Array.from({ length: 120 }, (_, index) => first + index * 30_000);
  // They are sent off a moment before.
  assert.deepEqual(
    beeps.map((at) => at + 100),
    boundaries,
  );
  // A long one and five ticks lead to each.
  assert.equal(heard.length, 120 * 7);
});

journey('a start after midnight is counted down to', async (kestrova) => {
  const device = await openClock(kestrova, '23:49:00');
  const { page } = device;
  await device.pressInDialog('Set');
  await page.keyboard.type('0010');
  await device.pressInDialog('OK');
  await device.see('00:10:00');
  await device.pressInDialog('Close');
  await page.clock.runFor(1000);
  await device.see('Start in', '00:19:59', '23:50:01');
  await device.press('Go Back');
  await device.pressInDialog('Stay');

  await page.clock.runFor('00:20:00');
  await device.see('00:00:01', '00:10:01');
  const heard = await soundsOf(device);
  assert.deepEqual(
    heard.map(({ at, hertz }) => [new Date(at + 100).toTimeString().slice(3, 8), hertz === BEEP]),
    [...['55', '56', '57', '58', '59'].map((second) => [`09:${second}`, false]), ['10:00', true]],
  );
});
