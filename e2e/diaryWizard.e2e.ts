import assert from 'node:assert/strict';
import { addDays, toDateString } from '@/shared/days';
import { connectAthlete } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { closeTab } from './closeTab';
import { journey, type Kestrova } from './journey';

/** Ida on her home tab, and her coach Jana. */
async function openAsAthlete(kestrova: Kestrova) {
  const jana = await kestrova.createUser('Jana');
  const coach = await signIn(kestrova.server, jana);
  await coach.sync({
    athletes: [
      { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
      { id: 'eva', firstname: 'Eva', lastname: 'Nová' },
    ],
    shooting_sessions: [
      { id: 'morning', athlete_id: 'ida', session_date: toDateString(new Date()) },
    ],
  });
  const ida = await kestrova.createUser('Ida');
  await connectAthlete(kestrova.server, 'ida', ida);
  const device = await kestrova.openDevice();
  await device.signIn(ida);
  return { device, coach, jana };
}

journey('five presses log an hour of running, for athlete and coach to see', async (kestrova) => {
  const { device, jana } = await openAsAthlete(kestrova);
  await device.press('Log Activity: Running');
  await device.pressInDialog('1h', 'Next', 'Next', 'Create Entry');
  await device.see('Activity saved!', 'Your diary entry has been created.');
  await device.pressInDialog('OK');
  await device.see('This week', '1h');

  const coach = await kestrova.openDevice();
  await coach.signIn(jana);
  await coach.openAthlete('Ida Malá');
  await coach.see('This month', '1h');
  await coach.openAthlete('Eva Nová');
  await coach.see('No diary entries this month');
});

journey('three activities survive a closing hand and a refusal', async (kestrova) => {
  const { device, coach } = await openAsAthlete(kestrova);
  const { page, context } = device;
  await device.press('Log Activity');
  await device.pressInDialog('Skiing');
  await page.getByTestId('wizard-distance').fill('12,5');
  await device.pressInDialog('1h', '+ Add Another', 'Shooting', '30m');
  await page.getByTestId('diary-session-option-morning').click();
  await device.pressInDialog('+ Add Another');
  await device.see('2 activities added');

  await device.pressInDialog('Close');
  await device.see('Unsaved Changes');
  await device.pressInDialog('Cancel', 'Strength Training', '45m');
  // The second tap comes when the next step is there.
  const next = page.getByRole('dialog').getByRole('button', { name: 'Next' });
  await next.click({ clickCount: 2, delay: 60 });
  await page.getByTestId('wizard-weather-snow').click();
  await page.getByTestId('wizard-temperature').fill('-3,5');
  await device.pressInDialog('Next');
  await device.see('3 activities added');
  await page.getByTestId('wizard-notes').fill('Fast snow');

  const refusal = { status: 422, json: { message: 'Not like this' } };
  await context.route('**/api/diary-entries', (route) => route.fulfill(refusal));
  device.expectOnConsole(/422/, /\[QuickEntryCard\]/);
  await device.pressInDialog('Create Entry');
  await device.see('Not like this');
  await context.unroute('**/api/diary-entries');
  await device.pressInDialog('OK', 'Create Entry');
  await device.see('Activity saved!');
  await device.pressInDialog('See Entry');
  await device.see('Activities (3)', 'Fast snow');
  await device.press('Go Back');
  await device.see('Log Activity');

  coach.forget();
  const { diary_entries, diary_activities, diary_entry_shooting_sessions } = (await coach.sync())
    .changes;
  assert.deepEqual(
    diary_entries?.map(({ title, weather, temperature }) => [title, weather, temperature]),
    [['Skiing', 'snow', -3.5]],
  );
  assert.deepEqual(
    diary_activities
      ?.sort((a, b) => Number(a.sort_order) - Number(b.sort_order))
      .map(({ activity_type, duration_minutes }) => [activity_type, duration_minutes]),
    [
      ['skiing', 60],
      ['shooting', 30],
      ['strength', 45],
    ],
  );
  assert.equal(diary_entry_shooting_sessions?.length, 1);
});

journey('what is logged without a network counts already, and waits for it', async (kestrova) => {
  const { device, coach } = await openAsAthlete(kestrova);
  await device.loseNetwork();
  await device.press('Log Activity');
  await device.pressInDialog('Running', '1h', 'Next', 'Next', 'Create Entry');
  await device.see('Saved locally - will sync when online');
  await device.pressInDialog('OK');
  await device.see('This week', '1h');
  await device.openTab('settings');
  await device.unsentChanges.waitFor();
  await device.findNetwork();
  await device.unsentChanges.waitFor({ state: 'hidden' });

  const { changes } = await coach.sync();
  assert.deepEqual(
    changes.diary_entries?.map(({ entry_type, athlete_id }) => [entry_type, athlete_id]),
    [['training', 'ida']],
  );
});

journey('a half-written entry outlives the tab that the phone closes', async (kestrova) => {
  const { device, coach } = await openAsAthlete(kestrova);
  const { page } = device;
  await device.press('Log Activity');
  await device.pressInDialog('Skiing');
  await page.getByTestId('wizard-distance').fill('12,5');
  await closeTab(page);
  await device.press('Log Activity');
  await device.see('Enter the details');
  assert.equal(await page.getByTestId('wizard-distance').inputValue(), '12.5');
  // A phone's way back leads to the types, and the same one brings it all again.
  await page.keyboard.press('Escape');
  await device.see('What did you do?');
  await device.pressInDialog('Skiing');
  assert.equal(await page.getByTestId('wizard-distance').inputValue(), '12.5');
  await device.pressInDialog('Close', 'Discard');
  await device.press('Log Activity');
  await device.see('What did you do?');

  // A day is nothing to lose: the full form takes it.
  const openFormForYesterday = async () => {
    await page.getByRole('dialog').getByRole('button', { name: /^Date/ }).click();
    await page.getByRole('listbox').press('ArrowLeft');
    await device.pressInDialog('OK', 'Open full form');
  };
  await openFormForYesterday();
  await page.getByTestId('diary-form-title').fill('Long ski');
  await closeTab(page);
  await device.press('Finish the entry: Yesterday, Ida Malá');
  await page.waitForFunction(
    () => document.querySelector<HTMLInputElement>('[data-testid=diary-form-title]')?.value,
  );
  await page.getByTestId('diary-form-save').click();
  await device.see('Log Activity');
  await device.seeNoMore('Finish the entry: Yesterday');
  const { changes } = await coach.sync();
  assert.deepEqual(
    changes.diary_entries?.map(({ title, entry_date }) => [title, entry_date]),
    [['Long ski', toDateString(addDays(new Date(), -1))]],
  );

  // What was entered before goes along.
  await device.press('Log Activity');
  await device.pressInDialog('Running', '1h', '+ Add Another', 'Open full form');
  await page.getByRole('button', { name: /^Activities/ }).click();
  await device.see('Remove');
  await page.getByTestId('diary-form-save').click();
  await device.see('Log Activity');
  const { diary_activities } = (await coach.sync()).changes;
  assert.partialDeepStrictEqual(diary_activities, [
    { activity_type: 'running', duration_minutes: 60 },
  ]);
});
