import assert from 'node:assert/strict';
import { after } from 'node:test';
import { addDays, toDateString } from '@/shared/days';
import { signIn } from '../backend/testing/signIn';
import { connectHealth, resyncHealth } from './connectHealth';
import type { Device } from './device';
import { feverFile, type HealthFile, healthFile } from './healthRecords';
import { journey, type Kestrova } from './journey';
import { setServerClock } from './serverClock';

/** An athlete with an account, and her device of the API's. */
async function createAthlete(kestrova: Kestrova, name: string) {
  const account = await kestrova.createUser(name);
  const phone = await signIn(kestrova.server, account);
  await phone.sync({ athletes: [{ id: name, firstname: name, lastname: 'Malá' }] });
  await phone.call(`PUT /athletes/${name}/set-my-athlete`, {});
  return { account, phone };
}

async function importFile(device: Device, file: HealthFile): Promise<void> {
  await connectHealth(device, file);
  await resyncHealth(device);
  await device.pressInDialog('Done');
}

async function openMorning(device: Device, name: string): Promise<void> {
  await device.openAthlete(name);
  await device.page.getByRole('button', { name: 'Daily Health', exact: true }).click();
  await device.see('Why');
}

/** "Today: 8.0 h, 22:00 → 06:00", and those before. */
const nightsOn = ({ page }: Device) => page.getByRole('button', { name: /^(Today|\w+ \d+): .* h/ });

const seenNights = async (device: Device) => {
  const names = await nightsOn(device).evaluateAll((rows) =>
    rows.map((row) => row.getAttribute('aria-label')!),
  );
  return names.map((name) => name.split(' h')[0]);
};

journey(
  'what an athlete knows better than the watch stands, here and elsewhere',
  async (kestrova) => {
    const { account } = await createAthlete(kestrova, 'Ida');
    const device = await kestrova.openDevice({ hasTouch: true });
    const { page } = device;
    await device.signIn(account);
    await importFile(device, healthFile(5));

    await openMorning(device, 'Ida');
    await device.see('2 of 4 signals', '8 h of sleep');
    const chart = page.getByRole('slider', { name: 'Sleep, last 7 days' });
    // Tonight's bar. In its middle the next press, as quick as here, would be the bounce of a glove.
    const { width } = (await chart.boundingBox())!;
    await chart.tap({ position: { x: width - 10, y: 40 } });
    assert.match((await chart.getAttribute('aria-valuetext'))!, /8\.0 h/);

    await device.press('Daily Check-In');
    await device.pressInDialog('Mood 5/5', 'Save');
    const checkIn = { name: /^Daily Check-In: .*Mood 5\/5/ };
    await page.getByRole('button', checkIn).waitFor();

    await nightsOn(device).first().click();
    await page
      .getByRole('dialog')
      .getByLabel(/^Hours/)
      .fill('6.5');
    await device.pressInDialog('Save');
    await device.see('Only 6.5 h of sleep');
    // The night of three days ago was that of a week ago.
    const dayOf = (ago: number) => `${addDays(new Date(), -ago).getDate()}`;
    await nightsOn(device).nth(3).click();
    await page.getByRole('dialog').getByRole('button', { name: /^Date/ }).click();
    const calendar = page.getByRole('dialog').last().getByRole('listbox');
    for (const key of ['ArrowLeft', 'ArrowLeft', 'ArrowLeft', 'ArrowLeft', 'Enter']) {
      await calendar.press(key);
    }
    await device.pressInDialog('Save');
    await page.getByRole('button', { name: new RegExp(`^\\w+ ${dayOf(7)}: 8`) }).waitFor();
    const nights = await seenNights(device);
    assert.deepEqual(
      nights.map((night) => night!.replace(/^\w+ (?=\d)/, '')),
      ['Today: 6.5', ...[1, 2, 4, 7].map((ago) => `${dayOf(ago)}: 8.0`)],
    );
    await device.send();

    const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
    await tablet.signIn(account);
    for (const each of [device, tablet]) {
      if (each === tablet) await importFile(each, healthFile(5));
      else {
        await each.openTab('settings');
        await each.press('Health Connect');
        await resyncHealth(each);
        await each.pressInDialog('Done');
      }
      await openMorning(each, 'Ida');
      await each.page.getByRole('button', checkIn).waitFor();
      assert.deepEqual(await seenNights(each), nights);
    }
  },
);

/** Each later than the one before, as the server's clock wants it. */
const places = ['Asia/Tokyo', 'Europe/Prague', 'America/Los_Angeles'];
after(() => {
  delete process.env.TZ;
});

journey('at seven in the morning today is today, wherever that is', async (kestrova) => {
  const tomorrow = toDateString(addDays(new Date(), 1));
  for (const timezoneId of places) {
    // Of the journeys of this file it has to stay the last.
    process.env.TZ = timezoneId;
    const time = new Date(`${tomorrow}T07:00:00`);
    setServerClock(time);
    const name = timezoneId.split('/')[1]!;
    const { account, phone } = await createAthlete(kestrova, name);
    const device = await kestrova.openDevice({ timezoneId });
    const { page } = device;
    await page.clock.install({ time });
    await page.reload();
    await device.signIn(account);
    await importFile(device, feverFile());
    await openMorning(device, name);

    await page.getByRole('button', { name: /^Weight: / }).click();
    await page
      .getByRole('dialog')
      .getByLabel(/^Value/)
      .fill('60.5');
    await device.pressInDialog('Save');
    await page.getByRole('button', { name: /^Weight: 60\.5/ }).waitFor();
    const latestOf = async (chart: string) => {
      const slider = page.getByRole('slider', { name: chart });
      await slider.press('ArrowLeft');
      return slider.getAttribute('aria-valuetext');
    };
    const today = `${time.getDate()} ${time.toLocaleDateString('en-GB', { month: 'short' })}`;
    assert.match((await latestOf('Weight'))!, new RegExp(`^${today}: .*60\\.5`));
    assert.match((await latestOf('HRV Trends'))!, new RegExp(`^${today}: .*45`));
    assert.match((await latestOf('Sleep, last 7 days'))!, /8\.0 h/);

    await device.press('Mark as Ill');
    await device.see('Marked as ill from today');
    await device.send();
    const { changes } = await phone.sync();
    assert.deepEqual(
      changes.athlete_availabilities?.map(({ state, starts_on }) => [state, starts_on]),
      [['ill', tomorrow]],
    );
  }
});
