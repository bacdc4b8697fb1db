import assert from 'node:assert/strict';
import { toDateString } from '@/shared/days';
import { connectAthlete } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

const today = toDateString(new Date());
const kilometres = [140, 142, 144, 150, 152, 154].map((heart_rate_avg, index) => ({
  segment_number: index + 1,
  distance_km: 1,
  duration_seconds: 300,
  heart_rate_avg,
  elevation_gain_m: 20,
}));
const laps = [62_340, 60_010, 64_950].map((lap_time_ms, index) => ({
  lap_number: index + 1,
  lap_time_ms,
  total_time_ms: [62_340, 122_350, 187_300][index],
}));
const race = {
  events: [{ id: 'cup', name: 'City Cup', event_date: today, event_type: 'competition' }],
  diary_entries: [
    {
      id: 'warm',
      athlete_id: 'ida',
      entry_date: today,
      entry_type: 'race',
      visibility: 'coach',
      title: 'Fast legs',
      content: 'The hill felt short today.',
      mood: 4,
      temperature: 0,
      event_ids: ['cup'],
      event_id: 'cup',
    },
  ],
  diary_activities: [
    {
      id: 'run',
      diary_entry_id: 'warm',
      activity_type: 'running',
      duration_minutes: 30,
      distance_km: 6,
      km_segments: kilometres,
      laps,
    },
  ],
};

/** Ida with an entry of hers, and her coach Jana, who has the event. */
async function openBoth(kestrova: Kestrova) {
  const jana = await kestrova.createUser('Jana');
  const coachPhone = await signIn(kestrova.server, jana);
  await coachPhone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await coachPhone.sync({ events: race.events });
  const ida = await kestrova.createUser('Ida');
  await connectAthlete(kestrova.server, 'ida', ida);
  const { diary_entries, diary_activities } = race;
  await (await signIn(kestrova.server, ida)).sync({ diary_entries, diary_activities });
  const athlete = await kestrova.openDevice();
  await athlete.signIn(ida);
  const coach = await kestrova.openDevice();
  await coach.signIn(jana);
  return { athlete, coach };
}

async function openFromFeed(device: Device): Promise<void> {
  await device.openAthlete('Ida Malá');
  await device.press('Diary');
  await device.page.getByRole('button', { name: /^Race .*, Fast legs/ }).click();
  await device.see('The hill felt short today.');
}

const write = ({ page }: Device, text: string) =>
  page.getByPlaceholder('Write a comment…').fill(text);

const buttons = ({ page }: Device, name: string) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true });

journey('an entry tells its laps and figures, opened from diary and event', async (kestrova) => {
  const { athlete, coach } = await openBoth(kestrova);
  await openFromFeed(athlete);
  await athlete.see(
    '3 laps · Total 3:07.3 · Best 1:00.0 · Avg 1:02.4',
    '+4.9',
    'from 5:00/km over 120 m of climb',
    'fatigue or heat',
    '0°C',
  );

  await coach.page.getByRole('button', { name: /City Cup/ }).click();
  await coach.press('Training logged here');
  await coach.press('Fast legs');
  await coach.see('The hill felt short today.', 'Related Event');
  // Whoever may edit the athlete's diary still deletes no entry of somebody else here.
  await buttons(coach, 'Edit').waitFor();
  assert.equal(await buttons(coach, 'Delete').count(), 0);
  await coach.page.goBack();
  await coach.see('Training logged here');
});

journey('athlete and coach talk about an entry, and nothing is said twice', async (kestrova) => {
  const { athlete, coach } = await openBoth(kestrova);
  await openFromFeed(athlete);
  await openFromFeed(coach);
  await coach.see('No comments yet');

  // The server has it, but its answer is lost on the way.
  coach.expectOnConsole(/Failed to post comment/, /ERR_FAILED/, /\[ApiClient\] Request failed/);
  const comments = '**/diary-entries/warm/comments';
  await coach.page.route(comments, async (route) => {
    await route.fetch();
    await route.abort();
  });
  await write(coach, ' Strong finish! ');
  await coach.press('Send comment');
  const failure = coach.page.getByRole('dialog', { name: 'Error' });
  await failure.getByText('Unable to connect').waitFor();
  await failure.getByRole('button').click();
  await coach.page.unroute(comments);
  await coach.press('Send comment');
  await coach.see('Comments (1)');
  assert.equal(await coach.page.getByPlaceholder('Write a comment…').inputValue(), '');

  await athlete.press('Refresh');
  await athlete.see('Strong finish!', 'Comments (1)');
  await write(athlete, 'Thank you');
  await athlete.press('Send comment');
  await athlete.see('Comments (2)');
  await coach.press('Refresh');
  await coach.see('Thank you');
  assert.equal(await buttons(coach, 'Delete comment').count(), 1);
  assert.equal(await buttons(athlete, 'Delete comment').count(), 2);
  await buttons(athlete, 'Delete comment').first().click();
  const question = athlete.page.getByRole('dialog', { name: 'Delete comment' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await athlete.see('Comments (1)');
  await athlete.seeNoMore('Strong finish!');
});

journey('without a network a comment waits, and the entry can be deleted', async (kestrova) => {
  const { athlete, coach } = await openBoth(kestrova);
  await openFromFeed(coach);
  await openFromFeed(athlete);
  await athlete.see('No comments yet');
  await write(athlete, 'Slept well, too');
  // The feed below may still be loading.
  athlete.expectOnConsole(/Failed to load entries/);
  await athlete.loseNetwork();
  await athlete.see('Comments need a connection');
  assert.ok(await buttons(athlete, 'Send comment').isDisabled());
  await openFromFeed(athlete);
  const draft = athlete.page.getByPlaceholder('Write a comment…').filter({ visible: true });
  assert.equal(await draft.inputValue(), 'Slept well, too');
  await athlete.findNetwork();
  await athlete.press('Send comment');
  await athlete.see('Comments (1)', 'Slept well, too');

  await athlete.loseNetwork();
  await buttons(athlete, 'Delete').click();
  const question = athlete.page.getByRole('dialog', { name: 'Delete Entry' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await athlete.see('Training Diary');
  await athlete.seeNoMore('Fast legs');
  await athlete.findNetwork();
  await athlete.send();

  // The coach still reads what the athlete has taken away.
  coach.expectOnConsole(/404/, /Failed to load comments/);
  await coach.press('Refresh');
  await coach.see('Diary entry not found');
  await coach.press('Go Back');
  await coach.see('This athlete has no diary entries yet');
});
