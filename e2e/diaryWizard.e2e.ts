import type { Device } from './device';
import { journey, type Kestrova } from './journey';

/** An athlete with a diary of their own, on the home tab. */
async function openAsAthlete(kestrova: Kestrova) {
  const device = await kestrova.openDevice();
  // No browser has a health store.
  device.expectOnConsole(/Health service not available/);
  const user = await kestrova.createUser('Jana', true);
  await device.enterAccount(user);
  await device.press('Create New Athlete');
  await device.page.getByLabel('First name').fill('Jana');
  await device.page.getByLabel('Last name').fill('Horáková');
  await device.press('Save');
  await device.press('Allow Health Data');
  await device.see('Online', 'My Profile');
  return { device, user };
}

const press = ({ page }: Device, ...names: string[]) =>
  names.reduce(async (before, name) => {
    await before;
    // The latest dialog lies above the others.
    await page.getByRole('dialog').last().getByRole('button', { name, exact: true }).click();
  }, Promise.resolve());

journey(
  'six presses log an hour of running, and the home tab counts it at once',
  async (kestrova) => {
    const { device, user } = await openAsAthlete(kestrova);
    await device.press('Log Activity');
    await press(device, 'Running', '1h', 'Next', 'Next', 'Create Entry');
    await device.see('Activity saved!', 'Your diary entry has been created.');
    await press(device, 'OK');
    await device.see('This week', '1h');

    const other = await kestrova.openDevice();
    await other.signIn(user);
    await other.see('This week', '1h');
  },
);

journey(
  'an entry with three activities survives a closing hand and a refusal',
  async (kestrova) => {
    const { device, user } = await openAsAthlete(kestrova);
    const { page, context } = device;
    await device.press('Log Activity');
    await press(device, 'Skiing');
    await page.getByTestId('wizard-distance').fill('12,5');
    await press(device, '1h', '+ Add Another', 'Shooting', '30m', '+ Add Another');
    await device.see('2 activities added');

    await press(device, 'Close');
    await device.see('Unsaved Changes');
    await press(device, 'Cancel', 'Strength Training', '45m');
    await press(device, 'Next');
    await page.getByTestId('wizard-weather-snow').click();
    await page.getByTestId('wizard-temperature').fill('-3,5');
    await press(device, 'Next');
    await device.see('3 activities added');
    await page.getByTestId('wizard-notes').fill('Fast snow');

    const refusal = { status: 422, json: { message: 'Not like this' } };
    await context.route('**/api/diary-entries', (route) => route.fulfill(refusal));
    device.expectOnConsole(/422/, /\[QuickEntryCard\]/);
    await press(device, 'Create Entry');
    await device.see('Not like this');
    await context.unroute('**/api/diary-entries');
    await press(device, 'OK', 'Create Entry');
    await device.see('Activity saved!');
    await press(device, 'See Entry');
    await device.see('Edit Entry');
    await page.getByText('Fast snow').waitFor();

    const other = await kestrova.openDevice();
    await other.signIn(user);
    await other.see('2h 15m', '12.5 km');
  },
);

journey('what is logged without a network waits for it, and counts already', async (kestrova) => {
  const { device, user } = await openAsAthlete(kestrova);
  await device.loseNetwork();
  await device.press('Log Activity');
  await press(device, 'Rest', 'Next', 'Create Entry');
  await device.see('Saved locally - will sync when online');
  await press(device, 'OK');
  await device.see('This week');
  await device.findNetwork();
  await device.openTab('settings');
  await device.unsentChanges.waitFor({ state: 'hidden' });

  const other = await kestrova.openDevice();
  await other.signIn(user);
  await other.see('This week');
});
