import assert from 'node:assert/strict';
import type { Device } from './device';
import { journey } from './journey';

const dark = 'rgb(26, 26, 26)';
const light = 'rgb(255, 255, 255)';

/** Of the screen, behind everything that lies on it. */
async function seeBackground({ page }: Device, color: string): Promise<void> {
  const isColored = (wanted: string) =>
    document
      .elementsFromPoint(2, 2)
      .map((element) => getComputedStyle(element).backgroundColor)
      .find((shown) => shown !== 'rgba(0, 0, 0, 0)') === wanted;
  await page.waitForFunction(isColored, color);
}

journey('a first start is dark, and can be told to follow the system', async (kestrova) => {
  const device = await kestrova.openDevice({ colorScheme: 'light' });
  const { page } = device;
  await device.see('Login');
  await seeBackground(device, dark);

  await device.setStoredValue('@kestrova:theme_mode', 'system');
  await seeBackground(device, light);
  await page.emulateMedia({ colorScheme: 'dark' });
  await seeBackground(device, dark);
  await page.emulateMedia({ colorScheme: 'light' });
  await seeBackground(device, light);
});

journey('a phone gives the form its whole width, a tablet a panel', async (kestrova) => {
  const shareOfWidth = async (width: number, height: number) => {
    const { page } = await kestrova.openDevice({ viewport: { width, height } });
    const field = await page.getByLabel('Email').boundingBox();
    return field!.width / width;
  };
  assert.ok((await shareOfWidth(390, 844)) > 0.9);
  assert.ok((await shareOfWidth(1180, 820)) < 0.5);
});

journey("the app speaks the browser's language", async (kestrova) => {
  const words = {
    'en-GB': 'Login',
    'cs-CZ': 'Přihlásit se',
    'de-AT': 'Anmelden',
    'pl-PL': 'Zaloguj się',
    'fr-CH': 'Se connecter',
  };
  await Promise.all(
    Object.entries(words).map(async ([locale, word]) => {
      const device = await kestrova.openDevice({ locale });
      await device.see(word);
    }),
  );
});
