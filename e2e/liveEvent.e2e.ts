import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { newRow } from '../backend/testing/newRow';
import { signIn } from '../backend/testing/signIn';
import { giveCamera, holdToCamera } from './camera';
import { journey } from './journey';
import { connectPanel, placePanels } from './panels';

giveCamera();

const square = { name: 'LED_BLE_9', family: 'ipixel', width: 32, height: 32 } as const;
const start = { latitude: 50.7, longitude: 10.72, accuracy: 5 };

const openTool = async (page: Page) => {
  for (const name of [/^Tools/, /^Live event/]) await page.getByRole('button', { name }).click();
};

/** The rows of the panel that have light in them. */
const litRows = (page: Page) =>
  page.evaluate(() => window.panels[0]!.panel.drawn().filter((row) => row.includes('#')).length);
const seeRows = (page: Page, rows: number) =>
  page.waitForFunction(
    (count) => window.panels[0]!.panel.drawn().filter((row) => row.includes('#')).length === count,
    rows,
  );

journey('a panel by the track shows a word, then a run', async (kestrova) => {
  const device = await kestrova.openDevice({ permissions: ['geolocation'], geolocation: start });
  const { page, context } = device;
  await placePanels(page, square);
  await device.signIn(await kestrova.createUser('Jana'));
  await connectPanel(page, square.name);
  await device.openTab('home');
  await openTool(page);
  await device.see('Connected: LED_BLE_9 (32x32)');

  await device.showView('Message');
  await page.getByLabel('Message', { exact: true }).fill('Hop Éva');
  await device.press('Show on the panel');
  await device.see('Sent to the panel.');
  assert.equal(await litRows(page), 14);
  await device.press('Clear the panel');
  await seeRows(page, 0);

  await device.showView('Track');
  for (const text of ['Distance', 'None']) await page.getByText(text, { exact: true }).click();
  await page.getByRole('button', { name: 'Start', exact: true }).click();
  await seeRows(page, 14);
  await device.see('Tracking');
  // Chromium has no position for a moment while it is given another.
  device.expectOnConsole(/\[GpsDistanceSource\] Position error/);
  // About a hundred metres to the north, in steps that a rider makes.
  for (let step = 1; step <= 5; step += 1) {
    await context.setGeolocation({ ...start, latitude: start.latitude + step * 0.0002 });
    await page.waitForTimeout(1100);
  }
  await page.getByText(/^(8|9|10|11)\d m$/).waitFor();

  // The panel loses its power while another screen is open.
  await page.evaluate(() => window.panels[0]!.panel.lose());
  await device.see('No LED panel connected');
  await device.press('Go Back');
  await device.pressInDialog('Stay');
  await device.press('Stop');
  await page.getByText(/^Last run: 00:0\d$/).waitFor();
  await device.press('Go Back');
  await device.see('Video Analyzer');
});

journey('a rider is on the live map while sharing, and not after that', async (kestrova) => {
  const [coach, rider] = [await kestrova.createUser('Jana'), await kestrova.createUser('Eva')];
  const event = newRow({ name: 'Club Cup', event_date: new Date().toISOString().slice(0, 10) });
  await (await signIn(kestrova.server, coach)).sync({ events: [event] });
  const venue = await kestrova.openDevice({ viewport: { width: 1280, height: 800 } });
  await venue.hasAllFiles();
  await venue.page.goto('/api/live-maps');
  await venue.enterAccount(coach);
  await venue.press('Start the live map');
  const code = await venue.page.getByText(/^ks:live:/).textContent();

  const device = await kestrova.openDevice({ permissions: ['geolocation'], geolocation: start });
  const { page } = device;
  await device.signIn(rider);
  await openTool(page);
  await holdToCamera(device, code!);
  await page.getByText('Scan the event code').click();
  await device.press('Open the panel tool');
  await device.see('Club Cup — you appear as Eva');
  await device.press('Start sharing my position');
  await device.see('Sharing your live position');
  await venue.see('Eva');

  await device.openTab('calendar');
  await device.openTab('home');
  await device.see('Sharing your live position');
  await page.getByRole('button', { name: 'Stop sharing' }).first().click();
  await device.see('Start sharing my position');
  await device.press('Leave the live map');
  await device.see('Not connected to a live map');
  await venue.seeNoMore('Eva');
});
