import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { addDays, toDateString } from '@/shared/days';
import { connectAthlete, shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';
import { openScreen } from './openScreen';

const daysAgo = (ago: number) => addDays(new Date(), -ago);
const written = (date: Date) =>
  date.toLocaleDateString('en-GB', { day: 'numeric', month: 'short' });

async function openCycle(device: Device): Promise<void> {
  await device.openAthlete('Eva');
  await device.press('Daily Health');
  await device.press('Cycle Tracking');
}

/** The day that a form holds, moved by so many. */
async function moveDay({ page }: Device, field: string, by: number): Promise<void> {
  await page
    .getByRole('dialog')
    .getByRole('button', { name: new RegExp(`^${field}`) })
    .click();
  const calendar = page.getByRole('dialog').last().getByRole('listbox');
  const key = by < 0 ? 'ArrowLeft' : 'ArrowRight';
  for (let step = 0; step < Math.abs(by); step += 1) await calendar.press(key);
  await calendar.press('Enter');
}

async function logStart(device: Device, ago: number): Promise<void> {
  await device.press('Log Period');
  await moveDay(device, 'Period Start', -ago);
  await device.pressInDialog('Save');
}

async function logTemperature(device: Device, ago: number, typed: string): Promise<void> {
  await device.press('Add BBT Reading');
  await moveDay(device, 'Date', -ago);
  await device.page
    .getByRole('dialog')
    .getByLabel(/^Temperature/)
    .fill(typed);
  await device.pressInDialog('Save');
}

/** "Day 2 36.40°C", of the days with a temperature. */
async function drawnOn(page: Page): Promise<string[]> {
  const chart = page.getByRole('slider', { name: 'Temperature Chart' });
  const count = Number(await chart.getAttribute('aria-valuemax'));
  for (let day = 0; day < count; day += 1) await chart.press('ArrowLeft');
  const days: string[] = [];
  for (let day = 0; day < count; day += 1) {
    days.push((await chart.getAttribute('aria-valuetext'))!);
    await chart.press('ArrowRight');
  }
  return days.flatMap((text) => {
    const [, day, temperature] = /^(Day \d+).*: (\S+°C)/.exec(text) ?? [];
    return day ? `${day} ${temperature}` : [];
  });
}

interface Known {
  day: number;
  /** Newest first, without the open one. */
  lengths: number[];
  /** Days until the next period. */
  left: number;
  drawn: string[];
}

async function seeCycle(device: Device, { day, lengths, left, drawn }: Known): Promise<void> {
  const { page } = device;
  await device.see(`${left} days until next period`);
  await page.getByText(written(daysAgo(-left)), { exact: true }).waitFor();
  await page.getByText(`Day ${day}`, { exact: true }).waitFor();
  assert.deepEqual(await drawnOn(page), drawn);
  await device.press('See Full History');
  await device.see(`${lengths.length + 1} cycles`);
  const rows = await page
    .getByRole('button', { name: /day cycle|Active/ })
    .filter({ visible: true })
    .evaluateAll((buttons) => buttons.map((button) => button.getAttribute('aria-label')!));
  assert.deepEqual(
    // The number and its word stay on one line.
    rows.map((row) => /\d+ day cycle|Active/.exec(row.replaceAll('\u00a0', ' '))?.[0]),
    ['Active', ...lengths.map((length) => `${length} day cycle`)],
  );
  await page.goBack();
}

journey(
  'an athlete’s cycle is right after each step, without a network and on her tablet',
  async (kestrova) => {
    const user = await kestrova.createUser('Eva');
    const api = await signIn(kestrova.server, user);
    await api.sync({ athletes: [{ id: 'eva', firstname: 'Eva', gender: 'female' }] });
    await api.call('PUT /athletes/eva/set-my-athlete', {});
    const phone = await kestrova.openDevice({ viewport: { width: 360, height: 780 } });
    await phone.signIn(user);
    const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
    await tablet.signIn(user);
    const seeEverywhere = async (known: Known) => {
      await seeCycle(phone, known);
      await phone.send();
      await tablet.refresh();
      await openCycle(tablet);
      await seeCycle(tablet, known);
      await openCycle(phone);
    };

    await openCycle(phone);
    await phone.press('Start Tracking');
    await moveDay(phone, 'Period Start', -60);
    await phone.pressInDialog('Save');
    // Nobody knows the phase so long after.
    await phone.see('Day 61');
    await phone.loseNetwork();
    await logStart(phone, 31);
    await logStart(phone, 3);
    await phone.see('Menstrual Phase');
    await logTemperature(phone, 0, '36,6');
    await logTemperature(phone, 4, '36.4');
    await seeCycle(phone, { day: 4, lengths: [28, 29], left: 26, drawn: ['Day 4 36.60°C'] });
    await phone.findNetwork();
    await seeEverywhere({ day: 4, lengths: [28, 29], left: 26, drawn: ['Day 4 36.60°C'] });

    const newest = phone.page.getByRole('button', { name: /^\d+ \w+, Active/ });
    await newest.click();
    await moveDay(phone, 'Period Start', -2);
    await phone.pressInDialog('Save');
    const corrected = {
      ...{ day: 6, lengths: [26, 29], left: 23 },
      drawn: ['Day 2 36.40°C', 'Day 6 36.60°C'],
    };
    await seeEverywhere(corrected);

    await logStart(phone, 1);
    await seeEverywhere({ day: 2, lengths: [4, 26, 29], left: 19, drawn: ['Day 2 36.60°C'] });
    await newest.click();
    await phone.pressInDialog('Delete', 'Delete');
    await seeEverywhere(corrected);
  },
);

/** All that lies on the device. */
const storedOn = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string>((resolve) => {
        const opening = indexedDB.open('kestrova');
        opening.onsuccess = () => {
          const rows = opening.result.transaction('rows').objectStore('rows').getAll();
          rows.onsuccess = () => resolve(JSON.stringify(rows.result));
        };
      }),
  );

journey('a coach sees the colours of her phases while she shares them', async (kestrova) => {
  const { server } = kestrova;
  const [jana, petr, eva] = [
    await kestrova.createUser('Jana'),
    await kestrova.createUser('Petr'),
    await kestrova.createUser('Eva'),
  ];
  const athlete = { id: 'eva', firstname: 'Eva', gender: 'female' };
  await (await signIn(server, jana)).sync({ athletes: [athlete] });
  await connectAthlete(server, 'eva', eva);
  await shareItem(server, 'athlete', 'eva', petr, 'edit');
  const own = await signIn(server, eva);
  await own.sync();
  await own.sync({
    athletes: [{ ...athlete, health_sharing_settings: { share_training_load: true } }],
    female_cycles: [{ id: 'her cycle', athlete_id: 'eva', start_date: toDateString(daysAgo(20)) }],
    diary_entries: Array.from({ length: 30 }, (_, ago) => ({
      ...{ id: `day ${ago}`, athlete_id: 'eva', entry_date: toDateString(daysAgo(ago)) },
      ...{ entry_type: 'training', visibility: 'coach' },
    })),
    diary_activities: Array.from({ length: 30 }, (_, ago) => ({
      ...{ id: `run ${ago}`, diary_entry_id: `day ${ago}` },
      ...{ activity_type: 'running', duration_minutes: 60, intensity: 5 },
    })),
  });

  const phone = await kestrova.openDevice();
  await phone.signIn(eva);
  await openCycle(phone);
  const share = phone.page.getByRole('switch', { name: 'Share Phase Colors with Coach' });
  const coaches: Device[] = [];
  for (const coach of [jana, petr]) {
    const device = await kestrova.openDevice();
    await device.signIn(coach);
    coaches.push(device);
  }
  /** Whether their charts have colours, and their devices her cycle. */
  const check = async (isShared: boolean) => {
    for (const device of coaches) {
      const { page } = device;
      await device.refresh();
      await device.openAthlete('Eva');
      await openScreen(page, 'Daily', { athleteId: 'eva' });
      await page.getByRole('heading', { name: 'Daily Health' }).waitFor();
      assert.equal(await page.getByRole('button', { name: /Cycle Tracking/ }).count(), 0);
      await page.goBack();
      await device.press('Diary');
      await device.showView('Stats');
      await device.see('Performance Management', 'Fitness');
      const colours = page.getByRole('button', { name: 'Phase Colors on Charts' }).first();
      await colours.waitFor({ state: isShared ? 'visible' : 'detached' });
      while ((await storedOn(page)).includes('her cycle') !== isShared) {
        await page.waitForTimeout(100);
      }
    }
  };
  await check(false);
  for (const isShared of [true, false]) {
    await share.click();
    await phone.see(isShared ? 'Everybody with access to your profile sees' : 'Coaches cannot see');
    await phone.send();
    await phone.openTab('athletes');
    await check(isShared);
  }
});
