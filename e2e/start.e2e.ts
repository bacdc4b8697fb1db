import assert from 'node:assert/strict';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

async function openSquad(kestrova: Kestrova): Promise<Device> {
  const device = await kestrova.openDevice();
  await device.signIn(await kestrova.createUser('Jana'));
  await device.addAthlete('Klára', 'Nováková');
  await device.send();
  return device;
}

const versions = '**/api/app/version';
const updateRequired = {
  minimum_version: '99.0.0',
  update_url: 'https://store.example/kestrova',
  apk_url: null,
};
const answer = {
  ...updateRequired,
  latest_version: '99.0.0',
  force_update: true,
  update_available: true,
  message: null,
  release_notes: null,
};

journey('a start shows the squad, with a network and without', async (kestrova) => {
  const device = await openSquad(kestrova);
  await device.page.reload();
  await device.openTab('athletes');
  await device.see('Klára Nováková');

  // From a mail, after the address was confirmed.
  await device.page.goto('/email/verify');
  await device.see('Online');

  await device.loseNetwork();
  await device.page.reload();
  await device.openTab('athletes');
  await device.see('Klára Nováková', 'You are offline');
});

journey('a slow server holds nobody up', async (kestrova) => {
  const device = await openSquad(kestrova);
  let answer = () => {};
  const asked = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await device.context.route('**/api/**', async (route) => {
    await asked;
    await route.continue().catch(() => {});
  });
  await device.page.reload();
  await device.openTab('athletes');
  // It has not answered once.
  await device.see('Klára Nováková');
  answer();
  await device.context.unrouteAll({ behavior: 'ignoreErrors' });
});

journey('a version that is no longer served must be updated', async (kestrova) => {
  const device = await openSquad(kestrova);
  const { page, context } = device;
  device.expectOnConsole(/Force update|startup sync|below minimum|426|\[SyncService\]/);
  const dialog = page.getByRole('dialog', { name: 'Update' });

  // In the middle of work any request may tell it.
  await context.route('**/api/sync', (route) =>
    route.fulfill({ status: 426, json: { message: 'Please update.', ...updateRequired } }),
  );
  await device.refresh();
  await dialog.getByText('Please update.').waitFor();
  await page.keyboard.press('Escape');
  await dialog.waitFor();

  await context.route(versions, (route) => route.fulfill({ json: answer }));
  await page.reload();
  await dialog.getByText('99.0.0').first().waitFor();

  await context.unrouteAll();
  await device.setStoredValue('@version_check_cache');
  await device.see('Online');
  await dialog.waitFor({ state: 'detached' });
});

journey('the tabs lie below, or at the left of a wide screen', async (kestrova) => {
  const device = await openSquad(kestrova);
  const { page } = device;
  await device.openTab('athletes');
  const placeOf = async (name: string) => (await page.getByTestId(`tab-${name}`).boundingBox())!;
  const [home, settings] = [await placeOf('home'), await placeOf('settings')];
  assert.ok(home.y === settings.y && home.y > 700);

  await page.setViewportSize({ width: 1180, height: 820 });
  await page.waitForFunction(
    () => document.querySelector('[role=tablist]')?.getBoundingClientRect().width === 64,
  );
  const [first, last] = [await placeOf('home'), await placeOf('settings')];
  assert.ok(first.x === last.x && first.y < last.y);
  // The screen is the one that was open.
  await device.see('Klára Nováková');

  // The home tab lies behind it, out of the keyboard's reach.
  await page.getByTestId('tab-settings').focus();
  await page.keyboard.press('Tab');
  const next = page.locator(':focus');
  assert.equal(await next.getAttribute('aria-label'), 'Refresh');
});

journey('a screen that fails says so, and the app goes on and reports it', async (kestrova) => {
  const device = await openSquad(kestrova);
  device.expectOnConsole(/./);
  const broken = [{ id: 'a', firstname: 'Klára', lastname: 'Nováková', birth_date: 2004 }];
  await device.setStoredValue('@kestrova:athletes', JSON.stringify(broken));
  await device.see('This screen stopped working');
  await device.press('Try Again');
  await device.see('This screen stopped working');

  await device.setStoredValue('@kestrova:athletes', '[]');
  await device.see('Online');
  const [report] = await kestrova.errorReports();
  assert.equal(report?.severity, 'critical');
  assert.match(report.context ?? '', /component_crash/);
});
