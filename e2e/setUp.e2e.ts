import { journey } from './journey';

/** All slides lie beside each other, most of them out of sight. */
const isInView = (title: string) => {
  const headings = [...document.querySelectorAll('[role=heading]')];
  const place = headings.find(({ textContent }) => textContent === title)?.getBoundingClientRect();
  return place && place.left >= 0 && place.right <= innerWidth;
};

journey('a newcomer is introduced, sets up their own athlete and starts', async (kestrova) => {
  const device = await kestrova.openNewDevice();
  const { page } = device;
  // No browser has a health store.
  device.expectOnConsole(/Health service not available/);
  for (const title of ['Track Your Shots', 'Manage Athletes', 'Organize Events']) {
    await page.waitForFunction(isInView, title);
    await device.press('Next');
  }
  await device.press('Get Started');

  const user = await kestrova.createUser('Jana', true);
  await device.enterAccount(user);
  await device.press('Create New Athlete');
  await page.getByLabel('First name').fill('Jana');
  await page.getByLabel('Last name').fill('Horáková');
  await device.press('Save');
  await device.press('Allow Health Data');
  await device.see('Online', 'My Profile');

  await page.reload();
  await device.see('Online', 'My Profile');
  await device.openTab('settings');
  await device.press('Logout');
  await page.getByRole('dialog').getByRole('button', { name: 'Logout' }).click();
  await page.getByLabel('Email').waitFor();
});

journey('who skips the set-up is not asked again, and finds a profile later', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.enterAccount(await kestrova.createUser('Jana', true));
  await device.see('Create Your First Athlete');
  await device.press('Skip');
  await device.see('Online');
  await device.page.reload();
  await device.see('Online');
  await device.press('Connect your athlete profile to view your training data');
  await device.press('Create My Own Profile');
  await device.see('My Profile');
});
