import assert from 'node:assert/strict';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';
import { Range } from './range';

const today = () => new Date().toISOString().slice(0, 10);
const athlete = (firstname: string) => ({ id: firstname, firstname, lastname: 'Malá' });
const entry = (athlete_id: string) => ({ id: `in ${athlete_id}`, event_id: 'race', athlete_id });

/** Jana's race, in which Petr has entered an athlete of his own. */
async function shareRace(kestrova: Kestrova) {
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const laptop = await signIn(kestrova.server, jana);
  await laptop.sync({
    events: [{ id: 'race', name: 'City Race', event_date: today(), event_type: 'competition' }],
    athletes: [athlete('Klára'), athlete('Ida')],
    event_athletes: [entry('Klára'), entry('Ida')],
  });
  await shareItem(kestrova.server, 'event', 'race', petr, 'edit');
  const other = await signIn(kestrova.server, petr);
  await other.sync({ athletes: [athlete('Eva')], event_athletes: [entry('Eva')] });
  return { jana, petr, laptop };
}

async function openBoards(device: Device): Promise<void> {
  await device.openTab('calendar');
  await device.openTab('calendar');
  await device.page
    .getByRole('button', { name: /^City Race,/ })
    .filter({ visible: true })
    .click();
  await device.press('Zeroing →');
  await device.page.getByRole('button', { name: 'Add Group' }).first().waitFor();
}

const tile = ({ page }: Device, place: string, athletes: string) =>
  page.getByRole('button', { name: `${place}, ${athletes}`, exact: true });

/** In the open picker; ends when it is stored. */
async function tick(device: Device, ...names: string[]): Promise<void> {
  for (const name of names) await device.page.getByRole('checkbox', { name }).click();
  await device.press('Save');
  await device.page.getByRole('dialog').waitFor({ state: 'detached' });
}

journey('a coach gives everyone a lane, and records from there', async (kestrova) => {
  const { jana, laptop } = await shareRace(kestrova);
  const device = await kestrova.openDevice({ hasTouch: true });
  const { page } = device;
  await device.signIn(jana);
  await openBoards(device);
  await device.see('No zeroing groups yet');
  await device.press('Add Group');
  await page.getByLabel('Group Name').fill('Lanes 1–5');
  await device.press('Rows +');
  await device.press('Save');

  await tile(device, 'Wave 2, Target 1', 'Tap to assign').click();
  await tick(device, 'Klára', 'Ida');
  // To another lane.
  await tile(device, 'Wave 2, Target 1', 'Klára Malá, Ida Malá').click();
  await tick(device, 'Ida');
  await tile(device, 'Wave 1, Target 5', 'Tap to assign').click();
  await tick(device, 'Ida');

  const shrink = async (answer: string) => {
    await device.press('Edit Lanes');
    await device.press('Rows −');
    await device.press('Save');
    const question = page
      .getByRole('dialog')
      .filter({ hasText: '1 athlete will lose their place' });
    await question.getByRole('button', { name: answer }).last().click();
  };
  await shrink('Cancel');
  await page.getByRole('button', { name: 'Close' }).click();
  await device.press('Discard');
  await tile(device, 'Wave 2, Target 1', 'Klára Malá').waitFor();
  await shrink('Save');
  await tile(device, 'Target 1', 'Tap to assign').waitFor();

  await tile(device, 'Target 5', 'Ida Malá').click();
  await page.getByTestId('recorder-target').waitFor();
  const range = new Range(page);
  await range.shoot([50, 50], [54, 48]);
  await range.saveState.getByText('✓').waitFor();
  await page.getByTestId('recorder-back').click();
  await tile(device, 'Target 5', 'Ida Malá').waitFor();
  await device.send();
  const { changes } = await laptop.sync();
  const [session] = changes.shooting_sessions!;
  assert.deepEqual(
    [session!.athlete_id, session!.event_id, session!.type],
    ['Ida', 'race', 'zeroing'],
  );
  const lanes = changes.zeroing_cells!.filter((cell) => !cell.deleted_at);
  assert.deepEqual(
    lanes.map((cell) => [cell.row, cell.column, cell.athlete_ids]),
    [[0, 4, ['Ida']]],
  );
});

journey('two coaches fill one board at once, and nobody loses a lane', async (kestrova) => {
  const { jana, petr, laptop } = await shareRace(kestrova);
  await laptop.sync({
    zeroing_groups: [{ id: 'board', event_id: 'race', name: 'Lanes', rows: 1, columns: 5 }],
  });
  const phone = await kestrova.openDevice();
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await Promise.all([phone.signIn(jana), tablet.signIn(petr)]);
  await Promise.all([openBoards(phone), openBoards(tablet)]);

  await tablet.loseNetwork();
  await tile(tablet, 'Target 1', 'Tap to assign').click();
  await tick(tablet, 'Eva');
  await tile(phone, 'Target 1', 'Tap to assign').click();
  await tick(phone, 'Klára');
  await phone.send();
  await tablet.findNetwork();
  await tablet.unsentChanges.waitFor({ state: 'hidden' });

  await phone.refresh();
  await openBoards(phone);
  await phone.press('Assign Athletes: Target 1');
  await tick(phone, 'Klára', 'Ida');
  const both = /^Target 1, (Ida Malá, Eva Malá|Eva Malá, Ida Malá)$/;
  await phone.page.getByRole('button', { name: both }).waitFor();
  await phone.send();
  await tablet.refresh();
  await openBoards(tablet);
  await tablet.page.getByRole('button', { name: both }).waitFor();

  laptop.forget();
  const { changes } = await laptop.sync();
  const standing = changes.zeroing_cells!.flatMap((cell) => cell.athlete_ids as string[]);
  assert.deepEqual(new Set(standing), new Set(['Eva', 'Ida']));
});
