import { getWeekBoundariesByOffset } from '@/shared/weeks';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';

type Office = Awaited<ReturnType<typeof signIn>>;

/** Also from a page of the tab. */
const openSegment = async (device: Device, name: string) => {
  await device.openTab('athletes');
  await device.openTab('athletes');
  await device.page.getByRole('tab', { name, exact: true }).first().click();
};

const openTeam = async (device: Device) => {
  await openSegment(device, 'Teams');
  await device.rowOf('Juniors').click();
};

/** Among the team's members; its board names each of them, too. */
const memberRow = (device: Device, athlete: string) =>
  device.page.getByRole('button', { name: athlete, exact: true });

const takeIn = async (device: Device, athlete: string) => {
  await device.page.getByRole('button', { name: 'Add', exact: true }).click();
  await device.press(`Add ${athlete}`);
  await device.see('All athletes are already assigned');
  await device.press('Done');
  await memberRow(device, athlete).waitFor();
};

/** Sends what was changed on the device, and ends when the server has so many in the list. */
const send = async (device: Device, office: Office, list: string, count: number) => {
  await device.refresh();
  for (let attempt = 0; attempt < 300; attempt += 1) {
    office.forget();
    const rows = (await office.sync()).changes[list] ?? [];
    const left = rows.filter(({ deleted_at }) => !deleted_at);
    if (left.length === count) return left;
    await device.page.waitForTimeout(100);
  }
  throw new Error(`The server has not got ${count} ${list}`);
};

/** Ends when the roster holds these and nobody else. */
const seeRoster = async (device: Device, athletes: string[], others: string[]) => {
  await openSegment(device, 'Athletes');
  for (const name of athletes) await device.rowOf(name).waitFor();
  for (const name of others) await device.rowOf(name).waitFor({ state: 'detached' });
};

journey('two coaches share a team, and part without losing an athlete', async (kestrova) => {
  const { server } = kestrova;
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const office = await signIn(server, jana);
  await office.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await (await signIn(server, petr)).sync({
    athletes: [{ id: 'pia', firstname: 'Pia', lastname: 'Nová' }],
  });
  const head = await kestrova.openDevice();
  await head.signIn(jana);
  await openSegment(head, 'Teams');
  await head.press('Add Team');
  await head.press('Save');
  await head.see('Team name is required');
  await head.pressInDialog('OK');
  await head.page.getByLabel('Team Name').fill('Juniors');
  await head.press('Color #28A745');
  await head.press('Save');
  await head.rowOf('Juniors').click();
  await head.see('No athletes in this team');
  const [team] = await send(head, office, 'teams', 1);
  await shareItem(server, 'team', team!.id, petr, 'edit');
  const assistant = await kestrova.openDevice();
  await assistant.signIn(petr);
  await openTeam(assistant);
  await assistant.see('Shared by Jana');
  await takeIn(assistant, 'Pia Nová');
  await send(assistant, office, 'athlete_teams', 1);
  await head.loseNetwork();
  await openTeam(head);
  await takeIn(head, 'Ida Malá');
  await head.findNetwork();
  await send(head, office, 'athlete_teams', 2);
  await openTeam(head);
  await memberRow(head, 'Pia Nová').waitFor();

  // What the assistant has not sent yet belongs to an athlete whom he sees only through the team.
  await assistant.refresh();
  await openTeam(assistant);
  await memberRow(assistant, 'Ida Malá').waitFor();
  await assistant.loseNetwork();
  await assistant.press('Remove from My Account');
  await assistant.see('Sharing is not available offline');
  await assistant.pressInDialog('OK');
  await assistant.changeHeight('Ida Malá', '171');
  await assistant.findNetwork();
  await openTeam(assistant);
  await assistant.press('Remove from My Account');
  await assistant.pressInDialog('Remove');
  await assistant.see('Removed from your account');
  await assistant.pressInDialog('OK');
  await assistant.see('No teams yet');
  await seeRoster(assistant, ['Pia Nová'], ['Ida Malá']);

  await head.refresh();
  await head.seeHeight('Ida Malá', '171');
  await openTeam(head);
  await memberRow(head, 'Pia Nová').waitFor({ state: 'detached' });
  await head.press('Delete');
  await head.pressInDialog('Delete');
  await head.see('No teams yet');
  await send(head, office, 'teams', 0);
  await seeRoster(head, ['Ida Malá'], ['Pia Nová']);
  await assistant.refresh();
  await seeRoster(assistant, ['Pia Nová'], ['Ida Malá']);
});

journey('a coach sees who missed sessions last week, and opens the athlete', async (kestrova) => {
  const jana = await kestrova.createUser('Jana');
  const { startDate } = getWeekBoundariesByOffset(-1, 'monday');
  const athletes = ['Ida', 'Eva'].map((firstname) => ({ id: firstname, firstname }));
  const plans = athletes.map(({ id }) => ({
    id: `plan of ${id}`,
    athlete_id: id,
    name: 'Winter',
    type: 'build',
    status: 'active',
    start_date: startDate,
    created_at: startDate,
    is_template: false,
    weeks: [
      {
        id: `week of ${id}`,
        training_plan_id: `plan of ${id}`,
        week_number: 1,
        planned_sessions: [1, 2].map((day) => ({
          id: `${id} ${day}`,
          title: 'Run',
          session_type: 'endurance_lsd',
          day_of_week: day,
        })),
      },
    ],
  }));
  const logs = [1, 2].map((day) => ({
    id: `log ${day}`,
    planned_session_id: `Ida ${day}`,
    status: 'completed',
    completed_date: startDate,
  }));
  const office = await signIn(kestrova.server, jana);
  await office.sync({ athletes, training_plans: plans });
  await office.sync({ plan_completions: logs });
  const phone = await kestrova.openDevice();
  await phone.signIn(jana);
  await phone.openTab('athletes');
  await phone.press('Squad tools');
  await phone.pressInDialog('Team Analytics');
  await phone.press('Team Compliance');
  await phone.see('Team Average', '—');
  await phone.press('Previous week');
  await phone.see('50%', '2 missed days');
  await phone.press('Eva, 2 missed days');
  await phone.page.getByRole('button', { name: 'Edit', exact: true }).waitFor();
  await phone.see('Eva');
});
