import assert from 'node:assert/strict';
import { addDays, toDateString } from '@/shared/days';
import { connectAthlete } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { bout } from './bouts';
import { closeTab } from './closeTab';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';

const dayFrom = (days: number) => toDateString(addDays(new Date(), days));
const today = () => dayFrom(0);

/** Jana with her athlete Ida, on a device of the API's and one with the app. */
async function openDiary(kestrova: Kestrova, records: Parameters<Phone['sync']>[0] = {}) {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }], ...records });
  const device = await kestrova.openDevice();
  await device.signIn(user);
  return { user, phone, device, ...formOn(device) };
}
type Phone = Awaited<ReturnType<typeof signIn>>;

function formOn(device: Device) {
  const { page } = device;
  const title = page.getByTestId('diary-form-title');
  const save = page.getByTestId('diary-form-save');
  return {
    title,
    save,
    open: (params: { entryId?: string; date?: string } = {}) =>
      openScreen(page, 'DiaryEntryForm', { athleteId: 'ida', ...params }),
    saveAndClose: async () => {
      await save.click();
      await title.waitFor({ state: 'detached' });
    },
  };
}

/** What the server tells another device. */
async function diaryOf(phone: Phone) {
  phone.forget();
  const { changes } = await phone.sync();
  const rowsOf = (list: string) => (changes[list] ?? []).filter(({ deleted_at }) => !deleted_at);
  return {
    entries: rowsOf('diary_entries'),
    activities: rowsOf('diary_activities'),
    links: rowsOf('diary_entry_shooting_sessions'),
  };
}

journey('an athlete logs zones and kilometres, with commas and points', async (kestrova) => {
  const { phone, device, title, open, saveAndClose } = await openDiary(kestrova);
  const { page } = device;
  await device.openTab('settings');
  await device.press('Personal Settings');
  await device.press('Deutsch');
  await open();
  await title.fill('Langer Lauf');
  await device.press('Aktivitäten');
  await device.press('+ Aktivität hinzufügen');
  const type = async (field: string, text: string, left = text.replace('.', ',')) => {
    const input = page.getByTestId(field);
    await input.click();
    await input.pressSequentially(text);
    assert.equal(await input.inputValue(), text);
    await input.blur();
    assert.equal(await input.inputValue(), left);
  };
  await type('activity-distance', '12,50', '12,5');
  await device.press('1h');
  await page.getByRole('button', { name: 'Zonen' }).click();
  for (const [row, minutes, kilometres] of [
    [1, '22,5', '4.25'],
    [2, '30.5', '9,5'],
  ] as const) {
    await device.press('Zone hinzufügen');
    await type(`zone-minutes-${row}`, minutes);
    await type(`zone-km-${row}`, kilometres);
  }
  await device.press('Bedingungen');
  await type('form-temperature', '-3,5');
  await saveAndClose();

  const { entries, activities } = await diaryOf(phone);
  assert.partialDeepStrictEqual(entries, [{ title: 'Langer Lauf', temperature: -3.5 }]);
  assert.partialDeepStrictEqual(activities, [
    {
      // What the zones add up to.
      distance_km: 13.75,
      duration_minutes: 60,
      zone_splits: [
        { duration_minutes: 22.5, distance_km: 4.25 },
        { duration_minutes: 30.5, distance_km: 9.5 },
      ],
    },
  ]);
});

journey("yesterday's entry and today's shooting make a new one", async (kestrova) => {
  const { phone, device, title, open, saveAndClose } = await openDiary(kestrova, {
    events: [{ id: 'camp', name: 'Winter Camp', event_date: today(), event_type: 'training_camp' }],
    shooting_sessions: [
      bout('shot', { session_date: today(), type: 'training', event_id: 'camp' }),
    ],
    diary_entries: [
      {
        id: 'yesterday',
        athlete_id: 'ida',
        entry_date: dayFrom(-1),
        entry_type: 'training',
        visibility: 'team',
        title: 'Intervals',
      },
    ],
    diary_activities: [
      { id: 'run', diary_entry_id: 'yesterday', activity_type: 'running', duration_minutes: 45 },
    ],
  });
  await open();
  await device.press('Copy from...');
  await device.press('Copy from yesterday');
  await device.see('Entry copied');
  assert.equal(await title.inputValue(), 'Intervals');
  await device.press('Linked Shooting Sessions');
  await device.page.getByTestId('diary-session-option-shot').click();
  await saveAndClose();

  const { entries, activities, links } = await diaryOf(phone);
  const made = entries.find(({ id }) => id !== 'yesterday')!;
  assert.partialDeepStrictEqual(made, {
    entry_date: today(),
    visibility: 'team',
    event_ids: ['camp'],
    shooting_session_ids: ['shot'],
  });
  assert.equal(activities.length, 2);
  assert.partialDeepStrictEqual(links, [{ diary_entry_id: made.id, shooting_session_id: 'shot' }]);
});

journey('an entry written without a network is edited before it is sent', async (kestrova) => {
  const { phone, device, title, open, saveAndClose } = await openDiary(kestrova);
  await device.loseNetwork();
  await open();
  await device.see('Offline mode');
  await title.fill('Strength');
  await device.press('Activities');
  await device.press('+ Add Activity');
  await device.press('30m');
  await saveAndClose();
  await device.see('Saved locally');

  // The next one begins with it, though it lies on no server yet.
  await open({ date: dayFrom(1) });
  await device.press('Copy from...');
  await device.press('Browse all entries...');
  await device.page.getByRole('button', { name: /Strength/ }).click();
  await title.fill('Strength again');
  await saveAndClose();
  await device.findNetwork();
  await device.refresh();
  await device.unsentChanges.waitFor({ state: 'hidden' });
  const sent = await diaryOf(phone);
  assert.equal(sent.activities.length, 2);
  const { id } = sent.entries.find((entry) => entry.title === 'Strength')!;

  await open({ entryId: id });
  await device.press('Remove');
  await saveAndClose();
  const { entries, activities } = await diaryOf(phone);
  assert.deepEqual([entries.length, activities.length], [2, 1]);
});

journey('an entry that could not be saved stays in the form for another try', async (kestrova) => {
  const { phone, device, title, save, open, saveAndClose } = await openDiary(kestrova);
  const { page, context } = device;
  device.expectOnConsole(/422/, /Failed to save/, /QuotaExceededError/);
  const errors = { title: ['This title says too much'] };
  await context.route('**/api/diary-entries', (route) =>
    route.fulfill({ status: 422, json: { message: 'This title says too much', errors } }),
  );
  await open();
  await title.fill('Sprint');
  await save.click();
  const refusal = page.getByRole('dialog', { name: 'Error' });
  await refusal.getByText('This title says too much').waitFor();
  await refusal.getByRole('button').click();
  assert.deepEqual((await diaryOf(phone)).entries, []);

  // The server takes it now, but the device can't write.
  await context.unroute('**/api/diary-entries');
  await device.fillDisk();
  await save.click();
  await refusal.getByText('Failed to save').waitFor();
  await refusal.getByRole('button').click();
  assert.deepEqual((await diaryOf(phone)).entries, []);
  await title.fill('Sprints');
  await device.emptyDisk();
  await saveAndClose();
  const { entries } = await diaryOf(phone);
  assert.deepEqual(
    entries.map((entry) => entry.title),
    ['Sprints'],
  );
});

journey('nobody leaves a half-written entry by mistake', async (kestrova) => {
  const { device, title, open } = await openDiary(kestrova);
  const { page } = device;
  await open();
  // Until its code is loaded the screen has another button there, which goes below the finger.
  await title.waitFor();
  await device.press('Go Back');
  await title.waitFor({ state: 'detached' });

  await open();
  await title.fill('Hills');
  const question = page.getByRole('dialog', { name: 'Unsaved Changes' });
  const waysBack = [
    () => device.press('Go Back'),
    () => page.evaluate(() => history.back()),
    () => device.openTab('athletes'),
  ];
  for (const goBack of waysBack) {
    await goBack();
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'detached' });
    assert.equal(await title.inputValue(), 'Hills');
  }
  await open({ date: dayFrom(1) });
  await page.getByText('New Entry').nth(1).waitFor();
  await page.getByRole('button', { name: 'Go Back' }).last().click();
  assert.equal(await title.inputValue(), 'Hills');

  const asked = page.waitForEvent('dialog');
  await page.evaluate(() => void setTimeout(() => location.reload()));
  await (await asked).dismiss();
  assert.equal(await title.inputValue(), 'Hills');

  await device.press('Go Back');
  await question.getByRole('button', { name: 'Discard' }).click();
  await title.waitFor({ state: 'detached' });
});

journey('athlete and coach write in the same entry at the same time', async (kestrova) => {
  const entry = {
    id: 'entry',
    athlete_id: 'ida',
    entry_date: today(),
    entry_type: 'training',
    visibility: 'coach',
    title: 'Run',
  };
  const { phone, device, title, open, saveAndClose } = await openDiary(kestrova, {
    diary_entries: [entry],
    diary_activities: [
      { id: 'run', diary_entry_id: 'entry', activity_type: 'running', duration_minutes: 45 },
    ],
  });
  const ida = await kestrova.createUser('Ida');
  await connectAthlete(kestrova.server, 'ida', ida);
  const hers = await kestrova.openDevice();
  await hers.signIn(ida);
  hers.expectOnConsole(/409/, /a conflict is unresolved/);
  const her = formOn(hers);
  await Promise.all([open({ entryId: 'entry' }), her.open({ entryId: 'entry' })]);
  await her.title.waitFor();
  // It would be hidden from her, and not from the coach who made it.
  await hers.page.getByRole('button', { name: 'Coach', exact: true }).waitFor();
  assert.equal(await hers.page.getByRole('button', { name: 'Private', exact: true }).count(), 0);
  await device.page.getByRole('button', { name: 'Private', exact: true }).waitFor();

  await title.fill('Run by the river');
  await device.page.getByLabel('Notes', { exact: true }).fill('Looked calm');
  await saveAndClose();
  await hers.press('Feelings');
  await hers.press('Mood: 4');
  await hers.press('+ Add Activity');
  const notes = hers.page.getByLabel('Notes', { exact: true });
  await notes.fill('Heavy legs');
  // Her phone closes the app, and has heard of the coach's edit when she comes back.
  await closeTab(hers.page);
  await hers.page.getByTestId('tab-home').waitFor();
  await openScreen(hers.page, 'AthleteDiary', { athleteId: 'ida' });
  await hers.see('Run by the river');
  await her.open({ entryId: 'entry' });
  await hers.page.waitForFunction(() =>
    [...document.querySelectorAll('textarea')].some(({ value }) => value === 'Heavy legs'),
  );
  await her.saveAndClose();
  await hers.openTab('settings');
  await hers.press('Sync now');
  const question = hers.page.getByRole('dialog', { name: 'Conflict Detected' });
  await question.getByText('Looked calm').waitFor();
  await question.getByText('Heavy legs').waitFor();
  await hers.press('Keep local');
  await question.waitFor({ state: 'detached' });
  await hers.unsentChanges.waitFor({ state: 'hidden' });

  const { entries, activities } = await diaryOf(phone);
  assert.partialDeepStrictEqual(entries, [
    { title: 'Run by the river', mood: 4, content: 'Heavy legs' },
  ]);
  assert.equal(activities.length, 2);
});

journey('an entry deleted elsewhere is saved anew, and its copy beside it', async (kestrova) => {
  const { phone, device, title, saveAndClose } = await openDiary(kestrova, {
    diary_entries: [
      {
        id: 'entry',
        athlete_id: 'ida',
        entry_date: dayFrom(-2),
        entry_type: 'training',
        visibility: 'coach',
        title: 'Run',
      },
    ],
    diary_activities: [
      { id: 'run', diary_entry_id: 'entry', activity_type: 'running', duration_minutes: 45 },
    ],
  });
  device.expectOnConsole(/404/);
  const { page } = device;
  await device.openTab('athletes');
  await device.rowOf('Ida Malá').click();
  await device.press('Diary');
  await page.getByRole('button', { name: /^More actions: .*, Run$/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Edit' }).click();
  await title.fill('Run by the river');
  await phone.call('POST /diary-entries/entry/comments', { body: 'Well done' });
  await phone.sync({ diary_entries: [{ id: 'entry', deleted: true }] });
  await saveAndClose();

  // From the entry's own page, too, which shows the new one then.
  await page.getByRole('button', { name: /^Training .*river/ }).click();
  await device.press('Edit');
  await title.fill('Run in the rain');
  const [saved] = (await diaryOf(phone)).entries;
  await phone.sync({ diary_entries: [{ id: saved!.id, deleted: true }] });
  await saveAndClose();
  await device.see('Run in the rain', 'Activities (1)', 'Well done');
  await device.press('Go Back');

  await page.getByRole('button', { name: /^More actions: .*rain$/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Clone' }).click();
  await title.waitFor();
  assert.equal(await title.inputValue(), 'Run in the rain');
  await saveAndClose();
  const { entries, activities } = await diaryOf(phone);
  assert.deepEqual(
    new Set(entries.map(({ entry_date }) => entry_date)),
    new Set([dayFrom(-2), today()]),
  );
  assert.deepEqual(
    new Set(activities.map((activity) => activity.diary_entry_id)),
    new Set(entries.map(({ id }) => id)),
  );
  assert.ok(entries.every(({ id }) => id !== 'entry' && id !== saved!.id));
});

journey('the quick log keeps what was entered until it is saved', async (kestrova) => {
  const { phone, device } = await openDiary(kestrova);
  const { page } = device;
  const notes = page.getByRole('textbox', { name: 'Notes' });
  const open = () => openScreen(page, 'DiaryQuickEntry', { athleteId: 'ida' });
  await open();
  await notes.fill('Easy hour');
  await device.press('Mood 4/5');
  await device.press('Go Back');
  await notes.waitFor({ state: 'detached' });
  await page.reload();
  await device.see('Online');
  await open();
  await page.waitForFunction(() => document.querySelector('textarea')?.value === 'Easy hour');
  await device.press('Save');
  await notes.waitFor({ state: 'detached' });
  assert.partialDeepStrictEqual((await diaryOf(phone)).entries, [
    { content: 'Easy hour', mood: 4, entry_date: today() },
  ]);
  await open();
  await notes.waitFor();
  assert.equal(await notes.inputValue(), '');
});

journey('what was sent before the phone closed the app is not made twice', async (kestrova) => {
  const { phone, device, title, open, save, saveAndClose } = await openDiary(kestrova);
  const { page } = device;
  device.expectOnConsole(/ERR_FAILED/, /\[(ApiClient|SyncService|ServerFirst)\]/);
  const closeBeforeAnswer = async (press: () => Promise<void>) => {
    const { promise: isSent, resolve } = Promise.withResolvers<void>();
    await page.route(/api\/diary-entries$/, async (request) => {
      await request.fetch();
      resolve();
    });
    await press();
    await isSent;
    await closeTab(page);
    await page.unroute(/api\/diary-entries$/);
    await page.getByTestId('tab-home').waitFor();
  };
  const fullForm = { open, field: title, press: () => save.click() };
  const quickLog = {
    open: () => openScreen(page, 'DiaryQuickEntry', { athleteId: 'ida' }),
    field: page.getByRole('textbox', { name: 'Notes' }),
    press: () => device.press('Save'),
  };
  for (const { open, field, press } of [fullForm, quickLog]) {
    await open();
    await field.fill('Easy hour');
    // Nothing else tells the device of the entry.
    await page.route(/api\/sync/, (request) => request.abort());
    await closeBeforeAnswer(press);
    await open();
    await page.waitForFunction(() =>
      [...document.querySelectorAll<HTMLInputElement>('input, textarea')].some(
        ({ value }) => value === 'Easy hour',
      ),
    );
    await press();
    await field.waitFor({ state: 'detached' });
    await page.unroute(/api\/sync/);
    await device.send();
  }
  assert.equal((await diaryOf(phone)).entries.length, 2);

  // Here the synchronisation brings it, and nothing is left to be finished.
  await open();
  await title.fill('Long run');
  await closeBeforeAnswer(() => save.click());
  await openScreen(page, 'AthleteDiary', { athleteId: 'ida' });
  await device.see('Long run');
  await open();
  await title.fill('Another run');
  await saveAndClose();
  assert.equal((await diaryOf(phone)).entries.length, 4);
  await device.openTab('home');
  await device.seeNoMore('Finish the entry');
});

journey('an answer that deletes what was edited here says so', async (kestrova) => {
  const { phone, device, title, open, saveAndClose } = await openDiary(kestrova, {
    diary_entries: [
      {
        id: 'entry',
        athlete_id: 'ida',
        entry_date: today(),
        entry_type: 'training',
        visibility: 'coach',
        title: 'Run',
        distance_km: 12,
      },
    ],
  });
  await device.loseNetwork();
  await open({ entryId: 'entry' });
  await title.fill('Run by the river');
  await saveAndClose();
  await phone.sync({ diary_entries: [{ id: 'entry', deleted: true }] });

  device.expectOnConsole(/a conflict is unresolved/);
  await device.findNetwork();
  await device.press('Conflicts: 1');
  const question = device.page.getByRole('dialog', { name: 'Conflict Detected' });
  await question.getByText('Run by the river', { exact: true }).waitFor();
  // What the server has deleted can't be kept from there.
  assert.equal(await question.getByText('Run', { exact: true }).count(), 0);
  assert.equal(await question.getByRole('button', { name: 'Keep server' }).count(), 0);
  await device.pressInDialog('Delete');
  await question.waitFor({ state: 'detached' });
  assert.deepEqual((await diaryOf(phone)).entries, []);
});
