import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { strFromU8, unzipSync } from 'fflate';
import type { Page } from 'playwright-core';
import { readPdf } from '../backend/testing/readPdf';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';

const lateInTheEvening = new Date('2026-01-10T23:50:00+01:00');

async function openStopwatch(device: Device): Promise<void> {
  await device.press('Tools');
  await device.press('Stopwatch');
  await button(device.page, 'Start').or(button(device.page, 'Pause')).waitFor();
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const total = (page: Page) => page.getByRole('timer').textContent();

/** The times of the laps, newest first. */
const laps = (page: Page) => page.getByTestId('lap-time').allTextContents();

journey('laps count on over a reload and midnight, and are exported', async (kestrova) => {
  const device = await kestrova.openDevice({ timezoneId: 'Europe/Prague' });
  const { page } = device;
  await device.signIn(await kestrova.createUser('Jana'));
  await page.clock.install({ time: lateInTheEvening });
  await openStopwatch(device);
  await page.clock.pauseAt(new Date(lateInTheEvening.getTime() + 60_000));

  await button(page, 'Start').click();
  await page.clock.runFor(43_000);
  await button(page, 'Lap').click();
  await page.clock.runFor(40_100);
  // A glove that takes its time: what counts is when the finger came down.
  await button(page, 'Lap').hover();
  await page.mouse.down();
  await page.clock.runFor(700);
  await page.mouse.up();
  assert.deepEqual(await laps(page), ['0:40.1', '0:43.0']);
  assert.equal(await total(page), '1:23.8');

  await page.clock.resume();
  await page.clock.fastForward('01:00:00');
  await page.reload();
  await openStopwatch(device);
  assert.match((await total(page))!, /^1:01:\d\d\.\d$/);
  await button(page, 'Pause').click();
  const paused = (await total(page))!;
  await button(page, 'Reset').click();
  // The browser's own way back closes the question alone. Playwright would wait for another page.
  void page.goBack({ timeout: 1000 }).catch(() => {});
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  assert.equal(await total(page), paused);
  await button(page, 'Add Note, Lap 2').click();
  await page.getByLabel('Note', { exact: true }).fill('=uphill');
  await button(page, 'Save').click();
  await button(page, 'Edit Note, Lap 2').waitFor();

  const files: Record<string, Uint8Array> = {};
  for (const format of ['CSV', 'XLSX', 'PDF']) {
    await button(page, 'Export').click();
    const download = page.waitForEvent('download');
    await button(page, format).click();
    files[format] = await readFile(await (await download).path());
    await button(page, format).waitFor({ state: 'detached' });
  }
  const [head, first, second] = Buffer.from(files.CSV!).toString('utf8').split('\r\n');
  assert.deepEqual(
    [head, first, second],
    ['\uFEFF#,Lap (s),Total (s),Note', '1,43,43,', "2,40.1,83.1,'=uphill"],
  );
  const sheet = unzipSync(files.XLSX!);
  assert.match(strFromU8(sheet['xl/sharedStrings.xml']!), />=uphill</);
  assert.match(readPdf(files.PDF!)[0]!, new RegExp(`Total ${paused}.*0:40\\.1.*=uphill`));
});

journey('a session comes into the diary once, though the first try failed', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const athlete = { id: randomUUID(), firstname: 'Klára', lastname: 'Nováková' };
  const other = await signIn(kestrova.server, user);
  await other.sync({ athletes: [athlete] });
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(user);
  await openStopwatch(device);
  await button(page, 'Start').click();
  await button(page, 'Lap').click();
  await page.getByTestId('lap-time').waitFor();

  await button(page, 'Save to diary').click();
  await page.getByRole('tab', { name: 'Roller Skiing' }).click();
  device.expectOnConsole(/disk is full|Save failed/i);
  await device.fillDisk();
  await button(page, 'Save').click();
  await device.see('Error');
  await button(page, 'OK').click();
  await device.emptyDisk();
  await button(page, 'Save').click();
  await device.see('Saved to diary');
  await device.pressInDialog('View entry');
  await device.see('Stopwatch session', 'Roller Skiing');

  const { changes } = await other.sync();
  assert.deepEqual(
    [changes.diary_entries, changes.diary_activities].map((rows) => rows?.length),
    [1, 1],
  );

  await device.signOut();
  await device.signIn(await kestrova.createUser('Petr'));
  await openStopwatch(device);
  // His diary has no such entry, and so the button says nothing of one.
  await button(page, 'Save to diary').waitFor();
});

journey('two tabs have one stopwatch', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.signIn(await kestrova.createUser('Jana'));
  await openStopwatch(device);
  const first = device.page;
  await button(first, 'Start').click();
  await button(first, 'Lap').click();

  await device.openApp();
  await openStopwatch(device);
  await button(device.page, 'Lap').click();
  await device.page.getByTestId('lap-time').nth(1).waitFor();

  await button(first, 'Continue here').click();
  await first.getByTestId('lap-time').nth(1).waitFor();
  await button(first, 'Lap').click();
  await first.getByTestId('lap-time').nth(2).waitFor();
});
