import assert from 'node:assert/strict';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { becomesTrue } from './becomesTrue';
import { journey } from './journey';

const scripts = '_expo/static/js/web';

const hasTitle = (page: Page, title: string) =>
  page.waitForFunction((expected) => document.title === expected, title);

journey('opened once, the app opens and shows every screen without a network', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.signIn(await kestrova.createUser('Jana'));
  await device.addAthlete('Klára', 'Nováková');
  await device.loseNetwork();
  await device.page.reload();

  await device.openAthlete('Klára Nováková');
  await device.press('Start Shooting');
  await device.page.getByTestId('recorder-target').waitFor();
  await device.page.getByTestId('recorder-back').click();
  await device.openTab('settings');
  // It asks the server for the consents.
  device.expectOnConsole(/\[PrivacySettingsScreen\]/, /\[ApiClient\] Request failed/);
  await device.press('Privacy & Data');
  await device.see('Privacy Policy');

  const names = readdirSync(join(kestrova.clientDir, scripts)).filter((name) => /\.js$/.test(name));
  assert.ok(names.length > 10);
  await device.page.evaluate(
    (paths) => Promise.all(paths.map((path) => fetch(path))),
    names.map((name) => `/${scripts}/${name}`),
  );
  // None of the app's pages: the club has it.
  await assert.rejects(device.page.goto('/terms'), /ERR_INTERNET_DISCONNECTED/);
});

journey('the tabs of a tablet stay where they are when the network goes', async (kestrova) => {
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await tablet.signIn(await kestrova.createUser('Jana'));
  const tab = tablet.page.getByTestId('tab-athletes');
  const before = await tab.boundingBox();
  await tablet.loseNetwork();
  await tablet.see('You are offline');
  assert.deepEqual(await tab.boundingBox(), before);
});

journey('a language is chosen without a network', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.hasAllFiles();
  await device.context.setOffline(true);
  await device.press('Register');
  await device.page.getByRole('radio', { name: 'Deutsch' }).click();
  await device.see('Registrieren');
});

journey('a new version takes over once no other page is open', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.hasAllFiles();
  const { page } = device;
  await kestrova.publishClient('Newer');
  await page.reload();
  await becomesTrue(page, async () => {
    const registration = await navigator.serviceWorker.getRegistration();
    return Boolean(registration?.waiting);
  });

  await device.openApp();
  await device.see('Register');
  assert.equal(await device.page.title(), 'Kestrova');
  await device.page.close();
  // The browser takes a moment to see that it is gone.
  await becomesTrue(page, async () => {
    const { held = [] } = await navigator.locks.query();
    return held.filter(({ mode }) => mode === 'shared').length === 1;
  });
  // A start waits half a second for the page before it. On a busy machine that is too short, and the next one
  // takes the new version.
  for (let start = 0; start < 5 && (await page.title()) !== 'Newer'; start += 1) {
    await page.reload();
    await page.getByText('Register').first().waitFor();
  }
  assert.equal(await page.title(), 'Newer');
});

journey('a refused version fetches the new one, and other pages follow', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.signIn(await kestrova.createUser('Jana'));
  await device.hasAllFiles();
  const other = device.page;
  await device.openApp();
  const { page, context } = device;
  await device.see('Online');
  await kestrova.publishClient('Newer');

  device.expectOnConsole(
    /below minimum|426|could not be loaded|\[SyncService\]|ERR_INTERNET_DISCONNECTED/,
  );
  await context.route('**/api/sync', (route) => route.fulfill({ status: 426, json: {} }));
  await device.refresh();
  await context.setOffline(true);
  await device.press('Update Now');
  await device.see('Check the connection and try again.');
  await context.setOffline(false);
  await device.press('Update Now');
  await hasTitle(page, 'Newer');

  assert.equal(await other.title(), 'Kestrova');
  // Pages in a test browser never lose the focus.
  await other.evaluate(() => void window.dispatchEvent(new Event('focus')));
  await hasTitle(other, 'Newer');
});

journey('a screen that could not be loaded is tried again', async (kestrova) => {
  const device = await kestrova.openDevice({ serviceWorkers: 'block' });
  await device.signIn(await kestrova.createUser('Jana'));
  const { page, context } = device;
  device.expectOnConsole(/Service Worker/, /could not be loaded/, /ERR_FAILED/, /404/);
  await context.route('**/SettingsScreen-*', (route) => route.abort());
  await device.openTab('settings');
  await device.see('This screen could not be loaded');
  await context.unrouteAll();
  await device.press('Try Again');
  await device.see('Privacy & Data');

  // The server has only a newer version's files.
  await kestrova.publishClient('Newer');
  const isGone = { status: 404 };
  await context.route('**/PrivacySettingsScreen-*', (route) => route.fulfill(isGone));
  await context.route('**/index-*', (route) =>
    route.request().method() === 'HEAD' ? route.fulfill(isGone) : route.continue(),
  );
  await device.press('Privacy & Data');
  await device.press('Try Again');
  await hasTitle(page, 'Newer');
});
