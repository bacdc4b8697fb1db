import assert from 'node:assert/strict';
import { parseDate, toDateString } from '@/shared/days';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

const today = toDateString(new Date());

/** Ida, who is an athlete, and her diary as the server has it. */
async function createAthlete(kestrova: Kestrova) {
  const ida = await kestrova.createUser('Ida');
  const server = await signIn(kestrova.server, ida);
  await server.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await server.call('PUT /athletes/ida/set-my-athlete', {});
  const diary = async () => {
    server.forget();
    const { changes } = await server.sync();
    return (changes.diary_entries ?? []).filter(({ deleted_at }) => !deleted_at);
  };
  return { ida, server, diary };
}

const question = (device: Device) =>
  device.page.getByRole('button', { name: 'How are you feeling today?' });

/** One press for each question, in the order in which they stand. */
async function answer({ page }: Device, ratings: readonly number[]): Promise<void> {
  const names = ['Sleep Quality', 'Energy Level', 'Muscle Soreness', 'Stress Level', 'Mood'];
  for (const [index, rating] of ratings.entries()) {
    await page.getByLabel(`${names[index]} ${rating}/5`).click();
  }
}

journey('a hurried thumb checks in offline, once for all devices', async (kestrova) => {
  const { ida, server, diary } = await createAthlete(kestrova);
  await server.sync({
    daily_sleeps: [
      { id: 'night', athlete_id: 'ida', date: today, sleep_hours: 7.25, source: 'manual' },
    ],
  });
  const phone = await kestrova.openDevice({ viewport: { width: 360, height: 740 } });
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await Promise.all([phone.signIn(ida), tablet.signIn(ida)]);
  await question(tablet).waitFor();
  await question(phone).waitFor();
  await phone.loseNetwork();

  const started = Date.now();
  await question(phone).dblclick({ delay: 40 });
  const form = phone.page.getByTestId('wellness-checkin-modal');
  const save = form.getByRole('button', { name: 'Save' });
  await save.waitFor();
  await phone.see('Daily Health: 7.3 h', '7.5 h');
  // All of it is within reach, once the form stands still: nothing has to be scrolled.
  await save.click({ trial: true });
  const [last, button] = [
    await form.getByRole('button', { name: 'Sleep Hours: Increase' }).boundingBox(),
    await save.boundingBox(),
  ];
  assert.ok(last!.y + last!.height <= button!.y);
  await phone.page.getByLabel('Sleep Quality 4/5').dblclick({ delay: 40 });
  await answer(phone, [5, 4, 2, 1, 5]);
  await save.dblclick({ delay: 40 });
  await form.waitFor({ state: 'detached' });
  assert.ok(Date.now() - started < 10_000);
  await question(phone).waitFor({ state: 'detached' });

  await phone.findNetwork();
  await phone.send();
  await tablet.refresh();
  await question(tablet).waitFor({ state: 'detached' });
  const entries = await diary();
  assert.equal(entries.length, 1);
  const { entry_type, entry_date, sleep_quality, energy_level, muscle_soreness } = entries[0]!;
  const { stress_level, mood, sleep_hours } = entries[0]!;
  assert.deepEqual(
    [entry_type, entry_date, sleep_quality, energy_level, muscle_soreness, stress_level, mood],
    ['daily_check_in', today, 5, 4, 2, 1, 5],
  );
  assert.equal(sleep_hours, 7.5);
});

journey(
  'a check-in left open over midnight goes into its own day, whose entry keeps the rest',
  async (kestrova) => {
    const { ida, server, diary } = await createAthlete(kestrova);
    const written = { title: 'Sauna', content: 'Long and hot', visibility: 'private', mood: 2 };
    await server.sync({
      diary_entries: [
        { id: 'rest', athlete_id: 'ida', entry_type: 'rest_day', entry_date: today, ...written },
      ],
    });
    const phone = await kestrova.openDevice();
    await phone.signIn(ida);
    const lateThisEvening = parseDate(today);
    lateThisEvening.setHours(23, 59, 0);
    await phone.page.clock.install({ time: lateThisEvening });
    await phone.openAthlete('Ida Malá');
    await phone.press('Daily Health');
    await phone.press('Daily Check-In: Mood 2/5');
    await phone.page.getByLabel('Energy Level 3/5').click();
    await phone.page.clock.fastForward('02:00');
    const form = phone.page.getByTestId('wellness-checkin-modal');
    await form.getByRole('button', { name: 'Save' }).click();
    await form.waitFor({ state: 'detached' });
    const [checkIn, ...others] = await diary();
    assert.deepEqual(others, []);
    const { entry_type, entry_date, energy_level } = checkIn!;
    assert.deepEqual([entry_type, entry_date, energy_level], ['daily_check_in', today, 3]);
    for (const [field, value] of Object.entries(written)) assert.equal(checkIn![field], value);

    // The new day asks anew, at home and in the diary.
    await phone.openTab('home');
    await question(phone).waitFor();
    await phone.press('My Profile');
    await phone.press('Diary');
    const missing = phone.page.getByRole('button', { name: /^Fill in a check-in: / });
    await missing.nth(5).waitFor();
    assert.equal(await missing.count(), 6);
    await missing.last().click();
    await answer(phone, [4]);
    await form.getByRole('button', { name: 'Save' }).click();
    await form.waitFor({ state: 'detached' });
    await phone.seeNoMore('Today');
    assert.equal(await missing.count(), 5);
  },
);
