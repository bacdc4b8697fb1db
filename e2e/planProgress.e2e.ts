import { addDays, toDateString } from '@/shared/days';
import { makePlannedSession, makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

const today = new Date();
const weekday = (date: Date) => date.getDay() || 7;

/** Two weeks from today on, with a run and a shooting today and a run tomorrow. */
function makePlan() {
  const session = (id: string, title: string, date: Date) => ({
    ...makePlannedSession({ id, title, day_of_week: weekday(date), training_week_id: 'first' }),
  });
  const [first, second] = ['first', 'second'].map((id, index) => {
    const { plannedSessions: _, ...week } = makeTrainingWeek({
      id,
      training_plan_id: 'winter',
      week_number: index + 1,
    });
    return { ...week, planned_sessions: [] as object[] };
  });
  first!.planned_sessions = [
    session('run', 'River run', today),
    session('shoot', 'Calm shooting', today),
    session('hill', 'Hill run', addDays(today, 1)),
  ];
  return {
    ...makeTrainingPlan({
      id: 'winter',
      athlete_id: 'ida',
      name: 'Winter',
      start_date: toDateString(today),
      end_date: toDateString(addDays(today, 13)),
    }),
    weeks: [first, second],
  };
}

journey('an athlete’s plan is found, followed and logged', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await phone.sync({ training_plans: [makePlan()] });
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(user);

  await device.openAthlete('Ida Malá');
  await page.getByRole('button', { name: 'Training Plans, 1' }).click();
  await device.see('Week 1/2');
  await page.getByPlaceholder('Search plans').fill('summer');
  await device.see('No results found');
  await page.getByPlaceholder('Search plans').fill('wint');
  await device.see('Week 1/2');

  await device.openAthlete('Ida Malá');
  await page.getByRole('button', { name: /^Winter Week 1 \/ 2/ }).click();
  await device.see('Week 1 of 2 • Day 1', '0/3');
  await page.getByRole('button', { name: /^River run.*Log this session/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await device.see('1 of 3 done this week', '33%', '1/3');

  // What is done leads to its diary entry, and that one back to the plan.
  await page.getByRole('button', { name: /^River run.*Completed/ }).click();
  await page.getByRole('button', { name: 'River run', exact: true }).click();
  await device.see('Week 1 of 2 • Day 1');
});
