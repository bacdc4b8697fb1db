import assert from 'node:assert/strict';
import { addDays, toDateString } from '@/shared/days';
import { connectHealth, resyncHealth } from './connectHealth';
import { createOwnAthlete } from './createOwnAthlete';
import type { Device } from './device';
import { healthFile } from './healthRecords';
import { journey } from './journey';
import { openScreen } from './openScreen';

const { format } = new Intl.DateTimeFormat('en-GB', { dateStyle: 'medium' });
const dayBefore = (days: number) => addDays(new Date(), -days);

/** Opens the record of that day in the list that is shown. */
const openRecord = ({ page }: Device, daysAgo: number) =>
  page
    .getByRole('button', { name: format(dayBefore(daysAgo)) })
    .filter({ visible: true })
    .click();

/** In the open form: the day before or the next one. */
async function pickDay(device: Device, key: 'ArrowLeft' | 'ArrowRight'): Promise<void> {
  await device.page.getByRole('button', { name: /^Date, / }).click();
  await device.page.getByRole('listbox').press(key);
  await device.pressInDialog('OK');
}

/** Ends when the form has closed: the record is stored then. */
async function saveForm({ page }: Device): Promise<void> {
  const form = page.getByRole('dialog');
  await form.getByRole('button', { name: 'Save' }).click();
  await form.waitFor({ state: 'detached' });
}

journey('corrected nights and values outlast every import, on all devices', async (kestrova) => {
  const { ida, rowsOf } = await createOwnAthlete(kestrova);
  const file = healthFile(6);
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(ida);
  await connectHealth(device, file);
  await resyncHealth(device);
  await device.pressInDialog('Done');
  await device.send();

  await openScreen(page, 'SleepHistory', { athleteId: 'ida' });
  await device.see('6 sleep entries');
  await openRecord(device, 0);
  await page.getByLabel('Hours').fill('6,5');
  await saveForm(device);
  await device.see('6.5 h');

  // It takes the place of the night before.
  await openRecord(device, 2);
  await pickDay(device, 'ArrowLeft');
  await saveForm(device);
  await device.see('5 sleep entries');

  // What somebody typed would not come back.
  await openRecord(device, 1);
  await pickDay(device, 'ArrowRight');
  await device.pressInDialog('Save');
  await device.see('This replaces the night that was entered for');
  await device.pressInDialog('Cancel', 'Close', 'Discard Changes');

  await openRecord(device, 5);
  await device.pressInDialog('Delete', 'Delete');
  await device.see('4 sleep entries');

  await openScreen(page, 'FitnessMetrics', { athleteId: 'ida', initialMetricType: 'weight' });
  await device.see('6 measurements');
  await openRecord(device, 1);
  await page.getByLabel('Value').fill('19');
  await device.pressInDialog('Save');
  await device.see('Weight must be between 20 and 300 kg');
  await device.pressInDialog('OK');
  await page.getByLabel('Value').fill('62');
  await saveForm(device);
  await device.press('Add Metric');
  await page.getByLabel('Value').fill('63');
  await saveForm(device);
  // The list has one weight a day; the imported one of today lies below.
  await device.see('63.0 kg', '6 measurements');

  const nights = [
    [0, 6.5],
    [1, 8],
    [3, 8],
    [4, 8],
  ].map(([daysAgo, hours]) => `${toDateString(dayBefore(daysAgo!))} ${hours}`);
  const seeAll = async () => {
    const sleeps = await rowsOf('daily_sleeps');
    assert.deepEqual(sleeps.map((row) => `${row.date} ${row.sleep_hours}`).sort(), nights.sort());
    const metrics = await rowsOf('fitness_metrics');
    const weights = metrics.filter(({ metric_type }) => metric_type === 'weight');
    assert.deepEqual(
      weights.map(({ value }) => value).sort(),
      [61.5, 61.5, 61.5, 61.5, 61.5, 62, 63],
    );
  };
  await device.openTab('settings');
  await device.press('Health Connect');
  await resyncHealth(device);
  await device.pressInDialog('Done');
  await device.send();
  await seeAll();

  const second = await kestrova.openDevice();
  await second.signIn(ida);
  await connectHealth(second, file);
  await resyncHealth(second);
  await second.pressInDialog('Done');
  await second.send();
  await seeAll();
});
