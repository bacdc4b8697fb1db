import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';
import { openScreen } from './openScreen';
import { setServerClock } from './serverClock';

const lateOnSunday = new Date('2027-02-07T23:59:00+01:00');

/** Two athletes with a session on Sunday, which one of them did, and one on Tuesday. */
function squad() {
  const athletes = [
    { id: 'klara', firstname: 'Klára', lastname: 'Nováková' },
    { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
  ];
  const session = (id: string, day_of_week: number) => ({
    ...{ id, day_of_week, title: 'Long run', session_type: 'endurance_lsd', duration_minutes: 60 },
  });
  const training_plans = athletes.map(({ id }) => ({
    ...{ id: `plan of ${id}`, athlete_id: id, name: 'Winter', type: 'build', status: 'active' },
    ...{ start_date: '2027-02-01', end_date: '2027-02-14', is_template: false },
    weeks: [session(`${id} on Sunday`, 7), session(`${id} on Tuesday`, 2)].map(
      (planned, index) => ({
        id: `${id} ${index}`,
        training_plan_id: `plan of ${id}`,
        week_number: index + 1,
        planned_sessions: [planned],
      }),
    ),
  }));
  const done = { planned_session_id: 'ida on Sunday', completed_date: '2027-02-07' };
  return {
    athletes,
    training_plans,
    plan_completions: [{ id: 'done', status: 'completed', ...done }],
  };
}

/** What is written in red, as the words of errors are. */
const redTexts = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('[dir]')]
      .filter((element) => element.offsetParent !== null)
      .filter((element) => getComputedStyle(element).color === 'rgb(255, 124, 124)')
      .map((element) => element.textContent),
  );

journey('on Monday the board names who missed last week’s session', async (kestrova) => {
  setServerClock(lateOnSunday);
  const jana = await kestrova.createUser('Jana');
  await (await signIn(kestrova.server, jana)).sync(squad());
  const device = await kestrova.openDevice({ timezoneId: 'Europe/Prague' });
  const { page } = device;
  await device.signIn(jana);
  await page.clock.install({ time: lateOnSunday });
  await page.reload();

  await device.openTab('settings');
  await device.press('Personal Settings');
  await page.getByRole('switch', { name: "Show 'Needs attention'" }).click();
  await device.openTab('athletes');
  await device.press('Squad Tools');
  await device.press('Squad Readiness');
  await device.see('All good - nobody needs attention right now.', 'This week: 50% of planned');

  await page.clock.fastForward('02:00');
  await page.getByRole('button', { name: /^Klára Nováková.*Behind on plan/s }).waitFor();
  await device.see('This week: 0% of planned sessions done', 'Week 2: 0/1');
  assert.equal(await page.getByRole('button', { name: 'Behind on plan' }).count(), 1);
  // What needs attention, and nothing about the week that has just begun.
  assert.deepEqual(await redTexts(page), ['1', '◆ 0 Rest']);

  await device.openTab('home');
  await page.getByRole('button', { name: 'Needs attention' }).getByText('Klára').click();
  await device.see('Squad today');
  await device.press('Go Back');
  await device.rowOf('Klára Nováková').getByText('No data').waitFor();
});

journey('a squad’s names leave room for its diary on a wide window', async (kestrova) => {
  const jana = await kestrova.createUser('Jana');
  const athletes = Array.from({ length: 120 }, (_, n) => ({
    ...{ id: `athlete-${n}`, firstname: 'Anna', lastname: `Berg ${n + 100}` },
  }));
  await (await signIn(kestrova.server, jana)).sync({ athletes });
  const laptop = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  const { page } = laptop;
  await laptop.signIn(jana);
  await openScreen(page, 'RosterDiaryFeed', undefined);
  const names = page.getByRole('tablist').filter({ hasText: 'All athletes' });
  await names.waitFor();
  assert.ok((await names.boundingBox())!.height < 150, 'The names fill the window');
  // Keys reach the last one all the same.
  const last = page.getByRole('tab', { name: 'Anna Berg 219' });
  await last.focus();
  const [strip, chip] = [await names.boundingBox(), await last.boundingBox()];
  assert.ok(chip!.y >= strip!.y - 1 && chip!.y < strip!.y + strip!.height, 'The focus is hidden');
  await page.keyboard.press('Enter');
  await page.getByRole('tab', { name: 'Anna Berg 219', selected: true }).waitFor();
});
