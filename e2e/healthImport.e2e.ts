import assert from 'node:assert/strict';
import { addDays, toDateString } from '@/shared/days';
import { connectHealth, resyncHealth } from './connectHealth';
import { createOwnAthlete } from './createOwnAthlete';
import { healthFile } from './healthRecords';
import { journey } from './journey';
import { openScreen } from './openScreen';

const days = 90;

journey('a season comes from the watch once, and what was deleted stays away', async (kestrova) => {
  const { ida, phone, rowsOf } = await createOwnAthlete(kestrova);
  const device = await kestrova.openDevice();
  await device.signIn(ida);
  await connectHealth(device, healthFile(days), 'Weight');
  await device.press('Import Historical Data');
  await device.pressInDialog('Start Import');
  await device.see('Import Complete');
  await device.pressInDialog('Done', 'Done');
  await device.send();

  const nights = await rowsOf('daily_sleeps');
  assert.equal(nights.length, days);
  assert.deepEqual(new Set(nights.map(({ sleep_hours }) => sleep_hours)), new Set([8]));
  const metrics = await rowsOf('fitness_metrics');
  const values = new Set(metrics.map(({ metric_type, value }) => `${metric_type} ${value}`));
  assert.deepEqual(values, new Set(['resting_hr 48', 'steps 9000']));
  assert.equal(metrics.length, 2 * days);

  const recent = nights.find(({ date }) => date === toDateString(addDays(new Date(), -3)))!;
  await phone.sync({ daily_sleeps: [{ id: recent.id, deleted: true }] });
  await device.refresh();
  const tablet = await kestrova.openDevice();
  await tablet.signIn(ida);
  await connectHealth(tablet, healthFile(days), 'Weight');
  await resyncHealth(tablet);
  await tablet.pressInDialog('Done');
  await tablet.send();
  await device.openTab('settings');
  await device.press('Health Connect');
  await resyncHealth(device);
  assert.equal((await rowsOf('daily_sleeps')).length, days - 1);
  assert.equal((await rowsOf('fitness_metrics')).length, 2 * days);

  // Without any permission left the way to connect is back.
  await device.press('Manage in Health App');
  const permissions = device.page.getByRole('dialog').last();
  const given = permissions.getByRole('checkbox', { checked: true });
  await given.first().waitFor();
  while ((await given.count()) > 0) await given.first().click();
  await device.pressInDialog('Allow');
  await device.see('Connect Health');
});

journey('an import that a sign-out cuts off leaves nothing to the next user', async (kestrova) => {
  const { ida } = await createOwnAthlete(kestrova);
  const petr = await kestrova.createUser('Petr');
  const device = await kestrova.openDevice();
  await device.signIn(ida);
  await connectHealth(device, healthFile(700));
  await device.pressInDialog('Done');
  // The file is gone with the sign-out.
  device.expectOnConsole(/no permission to read/);
  await device.press('Logout');
  // By what has come until then.
  const logout = { name: /^(Logout|Log out and discard)$/ };
  await device.page.getByRole('dialog').last().getByRole('button', logout).click();
  await device.signIn(petr);
  // What was under way would have come by now.
  await device.page.waitForTimeout(3000);
  assert.equal(await device.page.evaluate(countImported), 0);
});

journey('a workout goes into the diary by each of its forms', async (kestrova) => {
  const { ida, rowsOf } = await createOwnAthlete(kestrova);
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(ida);
  await connectHealth(device, healthFile(1));
  await device.pressInDialog('Done');

  await device.openTab('home');
  await device.press('Log Activity');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Running.*8/ })
    .click();
  await device.pressInDialog('Next', 'Next', 'Create Entry');
  await device.see('Activity saved!');
  await device.pressInDialog('OK');

  await openScreen(page, 'DiaryQuickEntry', { athleteId: 'ida' });
  await device.press('Import: Abendrunde Langlauf');
  await device.pressInDialog('Import');
  await device.see('Imported from Health');
  await device.press('Save');
  await device.seeNoMore('Full Form');

  await openScreen(page, 'DiaryEntryForm', { athleteId: 'ida', date: toDateString(new Date()) });
  await device.press('Activities');
  assert.equal(await page.getByText('Abendrunde Langlauf').filter({ visible: true }).count(), 0);
  await device.press('Import: Strength Training');
  await device.pressInDialog('Import');
  await page.getByTestId('diary-form-save').click();
  await page.getByTestId('diary-form-title').waitFor({ state: 'detached' });
  await device.send();

  const activities = await rowsOf('diary_activities');
  const imported = activities.map(
    ({ activity_type, duration_minutes, heart_rate_max }) =>
      `${activity_type} ${duration_minutes} ${heart_rate_max}`,
  );
  assert.deepEqual(imported.sort(), ['running 45 179', 'skiing 60 179', 'strength 60 179']);
  const [run] = (await rowsOf('diary_entries')).filter(({ title }) => title === 'Running');
  assert.equal(run?.entry_time, '09:00');
});

journey('the wizard marks the workout that somebody has typed in that day', async (kestrova) => {
  const { ida, phone } = await createOwnAthlete(kestrova);
  const typed = (id: string, daysAgo: number, activity_type: string) => ({
    diary_entries: [
      { id, athlete_id: 'ida', entry_date: toDateString(addDays(new Date(), -daysAgo)) },
    ],
    diary_activities: [{ id, diary_entry_id: id, activity_type, duration_minutes: 62 }],
  });
  await phone.sync(typed('today', 0, 'skiing'));
  await phone.sync(typed('yesterday', 1, 'strength'));
  const device = await kestrova.openDevice();
  await device.signIn(ida);
  await connectHealth(device, healthFile(1));
  await device.pressInDialog('Done');
  await device.openTab('home');
  await device.press('Log Activity');
  const offered = device.page.getByRole('dialog').getByRole('button', { name: /·/ });
  await offered.nth(2).waitFor();
  const marked = offered.filter({ hasText: 'Possible Duplicate' });
  assert.match((await marked.allInnerTexts()).join(), /^Abendrunde Langlauf[^,]*$/);
});

/** Lists on the device that hold something from the health store. */
function countImported(): Promise<number> {
  return new Promise((resolve) => {
    const opening = indexedDB.open('kestrova');
    opening.onsuccess = () => {
      const reading = opening.result.transaction('rows').objectStore('rows').getAll();
      reading.onsuccess = () =>
        resolve(reading.result.filter((row) => `${row}`.includes('health_connect')).length);
    };
  });
}
