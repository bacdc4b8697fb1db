import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { addDays, toDateString } from '@/shared/days';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

const dayFromNow = (days: number) => toDateString(addDays(new Date(), days));

journey('a coach plans a camp, moves it and takes it back', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(user);
  await device.openTab('calendar');
  await device.see('No events yet');
  await device.press('Add Event');
  await page.getByRole('textbox', { name: 'Event name' }).fill('  Winter Camp ');
  await page.getByLabel('Location').fill('Jáchymov');
  await device.press('Training Camp');
  await device.press('+ Add end date');
  await device.press('Save');

  // The new event's page, and below it the list: nothing leads back into the form.
  await device.see('Winter Camp', 'No athletes assigned');
  await device.press('Go Back');
  await device.see('1 upcoming', 'Jáchymov');
  await device.send();
  const [camp] = (await phone.sync()).changes.events!;
  assert.deepEqual(
    [camp!.name, camp!.event_type, camp!.event_date, camp!.end_date, camp!.user_id],
    ['Winter Camp', 'training_camp', dayFromNow(0), null, user.id],
  );

  // Another device moves the event while its name is being written here.
  await device.openTab('calendar');
  await device.press('More actions: Winter Camp');
  await page.getByRole('dialog').getByRole('button', { name: 'Edit' }).click();
  await page.getByRole('textbox', { name: 'Event name' }).fill('Snow Camp');
  await phone.sync({ events: [{ ...camp!, location: 'Zadov' }] });
  await device.refresh();
  await device.openTab('calendar');
  await device.press('Save');
  await device.see('Snow Camp', 'Zadov');

  await device.press('Calendar');
  await page.getByRole('button', { name: /, Today, 1 event$/ }).click();
  await page.getByRole('button', { name: 'Snow Camp', exact: true }).click();
  await device.see('No athletes assigned');
  await device.press('Go Back');
  await device.press('List');

  await device.press('More actions: Snow Camp');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  const question = page.getByRole('dialog', { name: 'Delete Event' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await device.see('No events yet');
  await device.send();
  assert.ok((await phone.sync()).changes.events![0]!.deleted_at);
});

journey('events are found, and those of others say what may be done', async (kestrova) => {
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const [hers, his] = [await signIn(kestrova.server, jana), await signIn(kestrova.server, petr)];
  const event = (id: string, name: string, event_type: string, days: number) => ({
    id,
    name,
    event_type,
    event_date: dayFromNow(days),
  });
  await his.sync({
    events: [
      event('view', 'Petr’s Race', 'competition', 1),
      event('edit', 'Petr’s Camp', 'training_camp', 2),
    ],
  });
  await shareItem(kestrova.server, 'event', 'view', jana);
  await shareItem(kestrova.server, 'event', 'edit', jana, 'edit');
  await hers.sync({
    events: [event('past', 'Old Race', 'competition', -9), event('own', 'Run', 'training', 3)],
  });
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(jana);
  await page.getByRole('button', { name: 'Calendar' }).click();
  await device.see('3 upcoming', 'Shared by Petr', 'Past');
  const actionsOf = async (name: string) => {
    await device.press(`More actions: ${name}`);
    const dialog = page.getByRole('dialog', { name });
    const actions = await dialog.getByRole('button').allTextContents();
    await dialog.getByRole('button', { name: 'Cancel' }).click();
    return actions;
  };
  assert.deepEqual(await actionsOf('Petr’s Race'), ['View Details', 'Remove', 'Cancel']);
  assert.deepEqual(await actionsOf('Petr’s Camp'), ['Edit', 'View Details', 'Remove', 'Cancel']);
  // Nobody is to believe that it would be deleted for Petr, too.
  await device.press('More actions: Petr’s Race');
  await device.pressInDialog('Remove');
  await device.see('Remove this Event from your account?');
  await device.pressInDialog('Cancel');

  await page.getByRole('tab', { name: 'Competition' }).click();
  await device.seeNoMore('Petr’s Camp');
  await page.getByRole('textbox', { name: 'Event name' }).fill('old');
  await device.seeNoMore('Petr’s Race');
  await device.see('Old Race');

  // All of them, whatever is searched for, and also what this device alone has so far.
  await device.press('Add Event');
  await page.getByRole('textbox', { name: 'Event name' }).last().fill('Dinner');
  await device.press('Save');
  // The form has a way back as well.
  await page.getByRole('button', { name: 'Save' }).waitFor({ state: 'detached' });
  await device.press('Go Back');
  const exportAs = async (form: string) => {
    await device.press('Export events');
    const download = page.waitForEvent('download');
    await page.getByRole('dialog').getByRole('button', { name: form }).click();
    const file = await download;
    return { name: file.suggestedFilename(), text: readFileSync(await file.path(), 'utf8') };
  };
  const table = await exportAs('CSV');
  assert.equal(table.name, `events_${dayFromNow(0)}.csv`);
  for (const name of ['Petr’s Race', 'Old Race', 'Dinner']) assert.ok(table.text.includes(name));
  const calendar = await exportAs('Add to calendar');
  assert.equal(calendar.name, 'kestrova-events.ics');
  assert.match(calendar.text, /^BEGIN:VCALENDAR.*SUMMARY:Dinner/s);
});

journey('the sessions of an event change their type together', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  const session = (id: string, type: string) => ({
    id,
    type,
    athlete_id: 'ida',
    event_id: 'race',
    session_date: dayFromNow(0),
  });
  await phone.sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    events: [
      { id: 'race', name: 'City Race', event_type: 'competition', event_date: dayFromNow(0) },
    ],
    event_athletes: [{ id: 'entry', event_id: 'race', athlete_id: 'ida' }],
  });
  await phone.sync({ shooting_sessions: [session('one', 'training'), session('two', 'zeroing')] });
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(user);
  await device.openAthlete('Ida Malá');
  await device.press('Events, 1');
  await device.press('City Race');
  await device.press('All Shootings');
  const bar = page.getByTestId('event-sessions-selection-bar');
  await page.getByTestId('event-session-checkbox-one').click();
  await bar.waitFor();
  await page.keyboard.press('Escape');
  await bar.waitFor({ state: 'detached' });
  await page.getByTestId('event-session-checkbox-one').click();
  await device.press('Select All');
  await device.press('Change Type');
  await page.getByTestId('event-sessions-type-race').click();
  await bar.waitFor({ state: 'detached' });
  await device.send();
  const { changes } = await phone.sync();
  assert.deepEqual(
    changes.shooting_sessions!.map(({ type }) => type),
    ['race', 'race'],
  );
});
