import assert from 'node:assert/strict';
import { toDateString } from '@/shared/days';
import { signIn } from '../backend/testing/signIn';
import { bundleForPage } from './bundleForPage';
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

journey(
  'a press shows at once, on a button that has no look of its own for it',
  async (kestrova) => {
    const { page } = await kestrova.openDevice();
    const button = page.getByRole('button', { name: 'Login' });
    const opacity = () => button.evaluate((element) => getComputedStyle(element).opacity);
    await button.hover();
    assert.equal(await opacity(), '1');
    await page.mouse.down();
    assert.equal(await opacity(), '0.7');
    await page.mouse.move(1, 1);
    await page.mouse.up();
  },
);

journey('all words can be read, dark and light', async (kestrova) => {
  const jana = await kestrova.createUser('Jana');
  const today = toDateString(new Date());
  const athlete = { id: 'ida', firstname: 'Ida', lastname: 'Malá' };
  const session = { id: 'hard', session_type: 'endurance_interval', intensity: 6 };
  await (await signIn(kestrova.server, jana)).sync({
    athletes: [athlete],
    events: [{ id: 'cup', name: 'Cup', event_type: 'competition', event_date: today }],
    athlete_availabilities: [{ id: 'ill', athlete_id: 'ida', state: 'ill', starts_on: today }],
    training_plans: [
      {
        ...{ id: 'plan', athlete_id: 'ida', name: 'Winter', type: 'build', status: 'active' },
        ...{ start_date: today, end_date: today, is_template: false },
        weeks: [
          {
            ...{ id: 'week', training_plan_id: 'plan', week_number: 1 },
            planned_sessions: [1, 2, 3, 4, 5, 6, 7].map((day_of_week) => ({
              ...{ ...session, id: `hard ${day_of_week}`, day_of_week },
            })),
          },
        ],
      },
    ],
  });
  const device = await kestrova.openDevice({ colorScheme: 'light' });
  const { page } = device;
  await device.signIn(jana);
  await device.setStoredValue('@kestrova:theme_mode', 'system');
  await page.evaluate(await bundleForPage("import './e2e/wordsPage'"));
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({ colorScheme });
    await device.openTab('home');
    await device.see('Cup');
    assert.deepEqual(await page.evaluate('paleWords()'), []);
    await device.openAthlete('Ida Malá');
    await device.see('Winter');
    assert.deepEqual(await page.evaluate('paleWords()'), []);
    await page.getByRole('button', { name: 'Winter' }).first().click();
    await device.see('Week 1 of 1');
    assert.deepEqual(await page.evaluate('paleWords()'), []);
  }
});

/** As browsers do that enlarge nothing else. */
function doubleLetters(): void {
  const rules = [...document.styleSheets].flatMap((sheet) => [...sheet.cssRules]);
  // It grows by what stands inside others.
  for (const rule of rules) {
    if ('cssRules' in rule) rules.push(...(rule.cssRules as CSSRuleList));
    if (!(rule instanceof CSSStyleRule)) continue;
    for (const size of ['font-size', 'line-height']) {
      const points = /^([\d.]+)px$/.exec(rule.style.getPropertyValue(size))?.[1];
      if (points) rule.style.setProperty(size, `${2 * Number(points)}px`);
    }
  }
}

journey('letters twice as large leave the results of a race whole', async (kestrova) => {
  const jana = await kestrova.createUser('Jana');
  const today = toDateString(new Date());
  const finish = { event_id: 'cup', athlete_id: 'ida', finish_time_ms: 1_537_000, rank: 1 };
  await (await signIn(kestrova.server, jana)).sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Lüdenscheidt-Hohenberg' }],
    events: [{ id: 'cup', name: 'Cup', event_type: 'competition', event_date: today }],
    event_athletes: [{ id: 'entry', bib_number: '102', is_finished: true, ...finish }],
  });
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(jana);
  await device.openTab('calendar');
  await device.press('Cup');
  const time = page.getByText('25:37.0', { exact: true }).first();
  const { height } = (await time.boundingBox())!;
  await page.evaluate(doubleLetters);
  const place = (await time.boundingBox())!;
  assert.ok(place.x + place.width < 390);
  // Still in one line.
  assert.ok(place.height < 3 * height);
});
