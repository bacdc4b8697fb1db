import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { readPdf } from '../backend/testing/readPdf';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { storeUnchecked } from '../backend/testing/storeUnchecked';
import { bout, dayBefore } from './bouts';
import type { Device } from './device';
import { journey } from './journey';
import { Range } from './range';

async function openStats(device: Device): Promise<void> {
  await device.openTab('athletes');
  await device.openTab('athletes');
  await device.rowOf('Ida').click();
  await device.press('View Stats');
}

const chip = ({ page }: Device, name: string) =>
  page
    .getByRole('tab', { name, exact: true })
    .or(page.getByRole('checkbox', { name, exact: true }))
    .click();

const figures = ({ page }: Device) => page.getByTestId('stats-figures');

journey('what was just shot is in the statistics once the filter lets it in', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const laptop = await signIn(kestrova.server, user);
  await laptop.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  const device = await kestrova.openDevice({ hasTouch: true });
  await device.signIn(user);
  await openStats(device);
  await device.see('No shooting sessions yet');
  assert(await device.page.getByRole('button', { name: 'Export PDF' }).isDisabled());

  await device.loseNetwork();
  await device.press('Go Back');
  await device.press('Add: New Shooting');
  await device.press('Start timer');
  await new Range(device.page).shoot([50, 50], [54, 48], [47, 55], [58, 61], [5, 5]);
  await device.press('Stop timer');
  await device.page.getByTestId('recorder-back').click();
  await device.press('View Stats');
  await device.see('Nothing recorded under this filter', '1 shooting is hidden by it.');
  await device.press('Show Training too');
  await figures(device).getByText('80%').waitFor();
  await device.see('Race + Training · Both · 6 Months');
});

journey('a viewer narrows the figures, and takes them along as a PDF', async (kestrova) => {
  const phone = await signIn(kestrova.server, await kestrova.createUser('Jana'));
  const board = [{ target_number: 1, hits: [true, true, false, false, false] }];
  await phone.sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Žluťoučká-Żółć' }],
    shooting_sessions: [
      bout('first', {}, [5]),
      bout('second', { session_date: dayBefore(3) }, [4, 5]),
      bout('standing', { stance: 'standing', dry_fire_results: board }),
      bout('training', { type: 'training' }, [1, 2, 3, 4, 5]),
      bout('older', { session_date: dayBefore(600) }),
      bout('undated', {}),
    ],
  });
  // An older client could send one without a day.
  await storeUnchecked(kestrova.server, bout('undated', { session_date: null }));
  const coach = await kestrova.createUser('Petr');
  await shareItem(kestrova.server, 'athlete', 'ida', coach, 'view');
  const device = await kestrova.openDevice();
  await device.signIn(coach);
  await openStats(device);
  const seeFigures = (...texts: string[]) =>
    Promise.all(texts.map((text) => figures(device).getByText(text, { exact: true }).waitFor()));
  await seeFigures('60%', '2.0', '3', '15');
  await chip(device, 'Prone');
  await seeFigures('70%', '1.5', '2', '10');
  await chip(device, 'All');
  await seeFigures('80%', '1.0', '3', '15');
  await device.press('Shot Analysis');
  await device.press('5th Shot: 33%, 1/3');
  await device.see('3 shots');

  const download = device.page.waitForEvent('download');
  await device.press('Export PDF');
  const text = readPdf(readFileSync(await (await download).path())).join(' ');
  assert.match(text, /Ida Žluťoučká-Żółć/);
  assert.match(text, /80/);

  await chip(device, 'Standing');
  await chip(device, 'Training');
  await chip(device, 'Race');
  await device.see('Nothing recorded under this filter');
  await device.press('Show both stances');
  await seeFigures('0%', '5.0');
});
