import assert from 'node:assert/strict';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

/** A minute later it is Sunday, 28 March, and in that night the clocks go forward. */
const lateOnSaturday = new Date('2027-03-27T23:59:00+01:00');

/** The plan's weeks begin on a Wednesday: the Monday of the second one comes after its Sunday. */
async function planSpring(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const session = (title: string, day_of_week: number) => ({
    id: title,
    title,
    session_type: 'endurance_lsd',
    day_of_week,
    duration_minutes: 60,
  });
  const weeks = [[session('Hills', 3)], [session('Long run', 7), session('Calm shooting', 1)]];
  await (await signIn(kestrova.server, user)).sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    training_plans: [
      {
        id: 'plan',
        athlete_id: 'ida',
        name: 'Spring',
        type: 'build',
        status: 'active',
        start_date: '2027-03-17',
        end_date: '2027-03-30',
        is_template: false,
        weeks: weeks.map((planned_sessions, index) => ({
          id: `week ${index}`,
          training_plan_id: 'plan',
          week_number: index + 1,
          planned_sessions,
        })),
      },
    ],
  });
  return user;
}

async function openCalendar(kestrova: Kestrova, user: { email: string; password: string }) {
  const device = await kestrova.openDevice({ timezoneId: 'Europe/Prague' });
  await device.signIn(user);
  await device.page.clock.install({ time: lateOnSaturday });
  await device.openTab('athletes');
  await device.press('Squad Tools');
  await device.press('Training Plans');
  await device.press('This Week');
  return device;
}

const session = ({ page }: Device, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });

journey('a coach moves a session, and the week goes on after midnight', async (kestrova) => {
  const user = await planSpring(kestrova);
  const [phone, tablet] = [await openCalendar(kestrova, user), await openCalendar(kestrova, user)];
  await session(phone, 'Ida Malá, Sun: Planned').click();
  await session(tablet, 'Ida Malá, Sun: Planned').click();

  await phone.press('Reschedule: Long run');
  const days = phone.page.getByRole('dialog', { name: 'Reschedule' });
  await days.getByRole('button', { name: 'Wednesday 31 March', disabled: true }).waitFor();
  await days.getByRole('button', { name: 'Saturday 27 March' }).click();
  await session(phone, 'Long run, Planned, 60 min').waitFor();
  await phone.send();
  await phone.openTab('athletes');
  await tablet.refresh();
  await tablet.openTab('athletes');
  await tablet.page.getByRole('tab', { name: 'Month' }).click();
  await session(tablet, 'Saturday 27 March, Today').waitFor();
  await tablet.see('Long run');

  for (const { page } of [phone, tablet]) await page.clock.fastForward('02:00');
  await session(phone, 'Long run, Missed, 60 min').waitFor();
  await session(tablet, 'Saturday 27 March, Missed').waitFor();
  await session(tablet, 'Monday 29 March, Planned').click();
  await session(tablet, 'Calm shooting, Planned, 60 min').waitFor();
  await tablet.page.getByRole('tab', { name: 'Week' }).click();
  await tablet.see('Mon 29 Mar');

  // What was missed yesterday is made up for.
  await session(phone, 'Long run, Missed, 60 min').click();
  await phone.press('Log this session');
  await phone.press('Confirm');
  await session(phone, 'Long run, On plan, 60 min').waitFor();
  await phone.press('Go Back');
  await session(phone, 'Ida Malá, Sat: On plan').waitFor();
});

journey('who only sees an athlete moves nothing and writes nothing', async (kestrova) => {
  await planSpring(kestrova);
  const petr = await kestrova.createUser('Petr');
  await shareItem(kestrova.server, 'athlete', 'ida', petr);
  const device = await openCalendar(kestrova, petr);
  await session(device, 'Ida Malá, Sun: Planned').click();
  await device.see('Long run');
  assert.equal(await device.page.getByRole('button', { name: /^Reschedule/ }).count(), 0);
  await device.page.getByRole('tab', { name: 'Month' }).click();
  await device.see('No activity for this date');
  assert.equal(await device.page.getByRole('button', { name: 'Add Diary Entry' }).count(), 0);
});
