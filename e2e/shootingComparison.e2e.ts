import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { readPdf } from '../backend/testing/readPdf';
import { signIn } from '../backend/testing/signIn';
import { bout, dayBefore } from './bouts';
import { journey } from './journey';

journey('a coach picks shootings in their list and sees them side by side', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  const board = [{ target_number: 1, hits: [true, true, false, false, false] }];
  await phone.sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    shooting_sessions: [
      bout('race', { session_date: dayBefore(3) }, [5]),
      bout('training', { type: 'training' }, [4, 5]),
      bout('board', { type: 'zeroing', session_date: dayBefore(20), dry_fire_results: board }),
      bout('before', { session_date: dayBefore(250) }),
    ],
  });
  const device = await kestrova.openDevice({ hasTouch: true });
  const { page } = device;
  await device.signIn(user);
  await device.openAthlete('Ida Malá');
  await device.press('Shootings, 4');
  await device.loseNetwork();

  await device.press('Select Shootings');
  await device.see('0 selected');
  for (const name of [/^Training session/, /^Race session, 1 miss/]) {
    await page.getByRole('checkbox', { name }).click();
  }
  await device.see('2 selected');
  await device.press('View Stats');
  // 9 of 15 hit, after 5 of 5.
  const figures = page.getByTestId('stats-figures');
  for (const text of ['60%', '-40%', '2', '+100%', '3', '15']) {
    await figures.getByText(text, { exact: true }).waitFor();
  }
  await device.see('Selected Shootings (2)');
  await device.press('5th Shot: 0%, 0/2');
  await device.see('Shot Heatmap (5th Shot)');

  const preview = page.getByRole('button', { name: 'Race session, 80% accuracy' });
  await preview.click();
  await page.getByTestId('recorder-back').click();
  await preview.click({ delay: 700 });
  const question = page.getByRole('dialog', { name: 'Remove from Comparison' });
  await question.getByRole('button', { name: 'Remove' }).click();
  await device.see('Selected Shootings (1)');
  await device.press('Add More Shootings');
  const picker = page.getByRole('dialog', { name: 'Add More Shootings' });
  await picker.getByRole('button', { name: /Zeroing.*40%.*3\/5/s }).click();
  await device.see('Selected Shootings (2)');

  await device.findNetwork();
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Export PDF' }).filter({ visible: true }).click();
  const text = readPdf(readFileSync(await (await download).path())).join(' ');
  assert.match(text, /Ida Malá.*60%/);
  // Only those that are picked now.
  assert.match(
    text,
    /Event \d+ [A-Z]\w+ \d+ Training 3\/5 · 60% \d+ [A-Z]\w+ \d+ Zeroing 2\/5 · 40%$/,
  );

  await device.press('Go Back');
  await device.see('2 selected');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Race session, 1 miss/ }).waitFor();
});

journey('a coach compares two athletes', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({
    athletes: [
      { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
      { id: 'ola', firstname: 'Ola', lastname: 'Berg' },
    ],
    shooting_sessions: [
      bout('first', {}, [5]),
      bout('second', { type: 'training', stance: 'standing' }),
      bout('other', { athlete_id: 'ola' }, [1, 2]),
    ],
  });
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(user);
  await device.openAthlete('Ida Malá');
  await device.press('View Stats');
  await device.press('Compare Athletes');
  await device.press('Select Athlete');
  const picker = page.getByRole('dialog', { name: 'Select Athlete' });
  await picker
    .getByRole('button', { name: 'Ida Malá' })
    .and(page.locator(':disabled, [aria-disabled=true]'))
    .waitFor();
  await picker.getByRole('button', { name: 'Ola Berg' }).click();
  for (const name of [
    'Overall Accuracy: 90.0%, 60.0%',
    'Standing Accuracy: 100.0%, –',
    'Total Shots: 10, 5',
  ]) {
    await page.getByLabel(name).waitFor();
  }
});
