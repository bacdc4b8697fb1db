import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

const entry = (id: string, entry_date: string, title: string, fields = {}) => ({
  id,
  entry_date,
  title,
  athlete_id: 'ida',
  entry_type: 'training',
  visibility: 'coach',
  ...fields,
});
const activity = (diary_entry_id: string, distance_km: number, fields = {}) => ({
  id: `of ${diary_entry_id}`,
  diary_entry_id,
  activity_type: 'skiing',
  distance_km,
  duration_minutes: 60,
  ...fields,
});
const season = {
  diary_entries: [
    entry('skate', '2026-02-03', 'Skating'),
    entry('cup', '2026-02-14', 'City Cup', { entry_type: 'race' }),
    entry('rest', '2026-01-20', 'Sauna', { entry_type: 'rest_day' }),
  ],
  diary_activities: [
    activity('skate', 12.5, { notes: 'Šlo to skvěle up the hill' }),
    activity('cup', 10, { duration_minutes: 35 }),
  ],
};

/** Jana with her athlete Ida and a season in the diary, on a device of the API's and one with the app. */
async function openDiary(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await phone.sync(season);
  const device = await kestrova.openDevice();
  await device.signIn(user);
  await openFeed(device);
  return { phone, device };
}

async function openFeed(device: Device): Promise<void> {
  await device.openTab('athletes');
  await device.openTab('athletes');
  await device.rowOf('Ida Malá').click();
  await device.press('Diary');
}

const rowOf = ({ page }: Device, name: string) =>
  page.getByRole('button', { name: new RegExp(`^(Training|Race|Rest Day) [^,]*, ${name}(,|$)`) });

async function deleteEntry(device: Device, title: string): Promise<void> {
  const { page } = device;
  await page.getByRole('button', { name: new RegExp(`^More actions: .*, ${title}$`) }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  const question = page.getByRole('dialog', { name: 'Delete Entry' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await rowOf(device, title).waitFor({ state: 'detached' });
}

journey(
  'a season is read by months, types and words, with a network and without',
  async (kestrova) => {
    const { phone, device } = await openDiary(kestrova);
    const { page } = device;
    await device.see('February 2026', '22.5 km · 1h 35m · 2 sessions', 'January 2026');
    await page.getByRole('tab', { name: 'Race' }).click();
    await device.see('10.0 km · 35m · 1 session');
    await device.seeNoMore('Skating');
    await page.getByRole('tab', { name: 'Note' }).click();
    await device.press('Clear filters');

    await device.showView('Calendar');
    await device.see('Activity Heatmap', 'Volume');
    await device.press('Settings');
    await page.getByRole('dialog').getByRole('switch', { name: 'Volume' }).click();
    await device.press('Done');
    await device.seeNoMore('Volume');
    while (!(await page.getByText('February 2026', { exact: true }).last().isVisible())) {
      await device.press('Previous month');
    }
    await page.getByRole('button', { name: /14 Feb.*1 entry/ }).click();
    await device.press('City Cup');
    await page.goBack();
    await device.showView('Feed');

    // What another device wrote in the meantime is found at once, and can be opened.
    await phone.sync({
      diary_entries: [entry('hike', '2025-12-01', 'Hike', { goals: 'The hill!' })],
    });
    const search = page.getByPlaceholder('Search diary entries...');
    await search.fill('HILL');
    await device.see('Šlo to skvěle up the', '1 Dec 2025');
    // As slowly as a hand in a glove.
    await page.getByRole('button', { name: /^Hike/ }).first().click({ delay: 400 });
    await device.see('Reflections', 'The hill!');
    await page.goBack();
    await device.see('December 2025');

    device.expectOnConsole(/Failed to load entries/, /\[ApiClient\] Request failed/);
    await device.loseNetwork();
    await page.reload();
    await openFeed(device);
    await device.see('Bulk delete and export need a connection', '22.5 km · 1h 35m · 2 sessions');
    await search.fill('skvěle');
    await device.see('Searching entries on this device.');
    await page.getByRole('button', { name: /^Skating/ }).waitFor();
    await search.fill('');

    await deleteEntry(device, 'Skating');
    await device.see('10.0 km · 35m · 1 session');
    await page.reload();
    await openFeed(device);
    await device.see('City Cup');
    assert.equal(await rowOf(device, 'Skating').count(), 0);
    await device.findNetwork();
    await device.send();
    await openFeed(device);
    await device.see('City Cup');
    assert.equal(await rowOf(device, 'Skating').count(), 0);
    const { diary_entries = [] } = (await phone.sync()).changes;
    assert.ok(diary_entries.find(({ id }) => id === 'skate')!.deleted_at);
  },
);

journey('entries are exported and deleted together', async (kestrova) => {
  const { phone, device } = await openDiary(kestrova);
  const { page } = device;
  await rowOf(device, 'City Cup').waitFor();
  await page.waitForTimeout(300);
  await rowOf(device, 'City Cup').click({ delay: 700 });
  await device.see('selected: 1');
  await page.keyboard.press('Escape');
  await device.seeNoMore('selected: 1');
  await rowOf(device, 'City Cup').click({ delay: 700 });
  await page.getByRole('checkbox', { name: /Sauna/ }).click();
  const download = page.waitForEvent('download');
  await device.press('Export');
  const table = readFileSync(await (await download).path(), 'utf8');
  assert.match(table, /City Cup/);
  assert.doesNotMatch(table, /Skating/);
  await page.getByRole('dialog', { name: 'Success' }).getByRole('button').click();

  const bar = page.getByTestId('diary-selection-bar');
  await bar.getByRole('button', { name: 'Delete' }).click();
  const question = page.getByRole('dialog', { name: 'Delete Entries' });
  await question.getByText('Delete 2 selected entries?').waitFor();
  await question.getByRole('button', { name: 'Delete' }).click();
  await device.see('2 entries deleted');
  await page.getByRole('dialog', { name: 'Success' }).getByRole('button').click();
  await device.see('12.5 km · 1h · 1 session');
  await device.seeNoMore('January 2026');
  const { diary_entries = [] } = (await phone.sync()).changes;
  assert.deepEqual(diary_entries.map(({ id }) => id).sort(), ['cup', 'rest']);
});

journey('a new entry counts in its month, and a reader can only read', async (kestrova) => {
  const { device } = await openDiary(kestrova);
  const { page } = device;
  await device.press('Create new diary entry');
  const press = (name: string) =>
    page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
  await press('Running');
  await page.getByTestId('wizard-distance').fill('8');
  for (const name of ['Next', 'Next', 'Create Entry']) await press(name);
  await device.see('8.0 km · 1 session');

  const petr = await kestrova.createUser('Petr');
  await shareItem(kestrova.server, 'athlete', 'ida', petr, 'view');
  const reader = await kestrova.openDevice();
  await reader.signIn(petr);
  await openFeed(reader);
  await reader.see('City Cup', 'Running');
  assert.equal(await reader.page.getByRole('button', { name: /^More actions/ }).count(), 0);
  assert.equal(
    await reader.page.getByRole('button', { name: 'Create new diary entry' }).count(),
    0,
  );
});

journey('feed and statistics stay as they were left', async (kestrova) => {
  const { device } = await openDiary(kestrova);
  const { page } = device;
  const search = page.getByPlaceholder('Search diary entries...');
  await search.fill('hill');
  await device.showView('Stats');
  await device.see('Period Comparison');
  await device.showView('Feed');
  assert.equal(await search.inputValue(), 'hill');
  await device.showView('Stats');
  await page.getByRole('button', { name: 'Create new diary entry' }).click();
  await device.see('What did you do?');
});
