import assert from 'node:assert/strict';
import { lastNDayKeys, toDateString } from '@/shared/days';
import { connectAthlete, shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';

const today = toDateString(new Date());

/** Ten shots and an hour on skis today. */
const workOf = (athlete_id: string, hits: number) => ({
  shooting_sessions: [
    {
      ...{ id: `range ${athlete_id}`, athlete_id, session_date: today },
      ...{ type: 'training', stance: 'prone' },
      dry_fire_results: [0, 1].map((target) => ({
        target_number: target + 1,
        hits: [1, 2, 3, 4, 5].map((slot) => target * 5 + slot <= hits),
      })),
    },
  ],
  diary_entries: [
    {
      ...{ id: `day ${athlete_id}`, athlete_id, entry_date: today },
      ...{ entry_type: 'training', visibility: 'coach' },
    },
  ],
  diary_activities: [
    {
      ...{ id: `skis ${athlete_id}`, diary_entry_id: `day ${athlete_id}` },
      ...{ activity_type: 'skiing', duration_minutes: 60, intensity: 5, distance_km: 12 },
    },
  ],
});

/** A heart rate variability that drops to three quarters today. */
const restless = (athlete_id: string) =>
  lastNDayKeys(7, new Date()).map((day) => ({
    ...{ id: `hrv ${athlete_id} ${day}`, athlete_id, metric_type: 'hrv', unit: 'ms' },
    ...{ source: 'manual', measured_at: `${day}T06:00:00.000Z`, value: day === today ? 45 : 60 },
  }));

const inOneLine = (text: string) => text.replace(/\s+/g, ' ');

async function openTeam(device: Device): Promise<void> {
  await device.openTab('athletes');
  await device.page.getByRole('tab', { name: 'Teams', exact: true }).click();
  await device.rowOf('Juniors').click();
}

/** The team's four figures, and those of each athlete. */
async function readReport({ page }: Device) {
  const figures = inOneLine(await page.getByTestId('team-overview').innerText());
  const rows = page.getByRole('button').filter({ hasText: 'Compliance: ' });
  return { figures, squad: (await rows.allInnerTexts()).map(inOneLine) };
}

journey('a team’s report tells each coach what the athletes share', async (kestrova) => {
  const { server } = kestrova;
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const office = await signIn(server, jana);
  const health_sharing_settings = { share_training_load: true, share_hrv: true };
  const athletes = [
    { id: 'eva', firstname: 'Eva', health_sharing_settings },
    { id: 'ida', firstname: 'Ida' },
    { id: 'max', firstname: 'Max' },
  ];
  await office.sync({
    athletes,
    teams: [{ id: 'team', name: 'Juniors' }],
    athlete_teams: athletes.map(({ id }) => ({ id: `in ${id}`, team_id: 'team', athlete_id: id })),
  });
  for (const [index, { id }] of athletes.entries()) await office.sync(workOf(id, 9 - index));
  // Max has no account: his data are his coach's alone.
  for (const { id, firstname } of athletes.slice(0, 2)) {
    const athlete = await kestrova.createUser(firstname);
    await connectAthlete(server, id, athlete);
    await (await signIn(server, athlete)).sync({ fitness_metrics: restless(id) });
  }
  await shareItem(server, 'team', 'team', petr, 'edit');

  const squad = {
    eva: 'Eva ◆ Rest Accuracy: 90% → Sessions: 1 Load: 55 TSS Compliance: —',
    ida: 'Ida Accuracy: 80% → Sessions: 1 Load: — Compliance: —',
    max: 'Max Accuracy: 70% → Sessions: 1 Load: — Compliance: —',
  };
  const head = await kestrova.openDevice();
  await head.signIn(jana);
  await openTeam(head);
  assert.match(await head.page.getByTestId('team-figures').innerText(), /80%/);
  await head.press('Full Analytics');
  await head.see('From 1 athlete who shared HRV', 'HRV not shared');
  const heads = await readReport(head);
  assert.match(heads.figures, /3 \/ 3 .* 80% .* 3 \/ 3 .* 110 TSS 24 km/);
  assert.deepEqual(heads.squad, [squad.eva, squad.ida, squad.max.replace('—', '55 TSS')]);

  const assistant = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await assistant.signIn(petr);
  await openTeam(assistant);
  await assistant.press('Full Analytics');
  await assistant.see('From 1 athlete who shared HRV');
  const assistants = await readReport(assistant);
  assert.match(assistants.figures, /3 \/ 3 .* 80% .* 3 \/ 3 .* 55 TSS 12 km/);
  assert.deepEqual(assistants.squad, Object.values(squad));

  await head.press('Previous week');
  await head.see('Tap for current week');
  await head.page.getByRole('tab', { name: '90 days' }).click();
  await head.see('Squad · 90 days', 'Tap for current week');
  await head.loseNetwork();
  await head.see('This feature requires an internet connection');
  await head.findNetwork();
  await head.see('Squad · 90 days');

  await assistant.openTab('athletes');
  await assistant.press('Squad Tools');
  await assistant.pressInDialog('Team Analytics');
  await assistant.see('80.0%', '1 session · 10 shots', 'Weekly Trend (3 sessions)');
});
