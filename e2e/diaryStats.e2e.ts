import { signedForm } from '@/features/diary/stats/load/loadScale';
import { buildDailyTss, computeTrainingLoad } from '@/features/trainingload/model/trainingLoad';
import { addDays, toDateString } from '@/shared/days';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

const DAYS = 365;

/** Running and cycling in turns, one a day, up to today. */
function yearOfDiary(yearsAgo: number) {
  const indexes = Array.from({ length: DAYS }, (_, index) => yearsAgo * DAYS + index);
  return {
    diary_entries: indexes.map((index) => ({
      id: `day ${index}`,
      athlete_id: 'ida',
      entry_date: toDateString(addDays(new Date(), -index)),
      entry_type: index === 2 ? 'race' : 'training',
      visibility: 'coach',
      temperature: index % 2 ? 4 : -6,
    })),
    diary_activities: indexes.map((index) => ({
      id: `of ${index}`,
      diary_entry_id: `day ${index}`,
      ...(index % 2
        ? { activity_type: 'cycling', distance_km: 20, duration_minutes: 60 }
        : { activity_type: 'running', distance_km: 10, duration_minutes: 50 }),
    })),
  };
}

/** Jana with her athlete Ida, who has kept a diary for five years. */
async function openStats(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  for (const yearsAgo of [0, 1, 2, 3, 4]) await phone.sync(yearOfDiary(yearsAgo));
  const device = await kestrova.openDevice();
  await device.signIn(user);
  await showStats(device);
  return device;
}

async function showStats(device: Device): Promise<void> {
  await device.openTab('athletes');
  await device.openTab('athletes');
  await device.rowOf('Ida').click();
  await device.press('Diary');
  await device.showView('Stats');
}

journey('a coach sees how fresh an athlete is while that is shared', async (kestrova) => {
  const phone = await signIn(kestrova.server, await kestrova.createUser('Jana'));
  const share = (share_training_load: boolean) =>
    phone.sync({
      athletes: [{ id: 'ida', firstname: 'Ida', health_sharing_settings: { share_training_load } }],
    });
  await share(true);
  const diary = yearOfDiary(0);
  await phone.sync(diary);
  const coach = await kestrova.createUser('Petr');
  await shareItem(kestrova.server, 'athlete', 'ida', coach, 'view');
  const device = await kestrova.openDevice();
  await device.signIn(coach);
  await showStats(device);

  const activities = new Map(diary.diary_activities.map((each) => [each.diary_entry_id, each]));
  const days = diary.diary_entries.map(({ id, entry_date }) => ({
    entry_date,
    activities: [activities.get(id)!],
  }));
  const seeForm = async (load: object[]) => {
    const { tsb } = computeTrainingLoad(buildDailyTss(load as never, null));
    const form = device.page.getByTestId('load-form');
    await form.getByText(signedForm(tsb), { exact: true }).waitFor();
  };
  await seeForm(days);
  // What is logged elsewhere meanwhile counts when the coach comes back.
  const race = { activity_type: 'skiing', duration_minutes: 180, intensity: 9, distance_km: 50 };
  await phone.sync({ diary_activities: [{ id: 'race', diary_entry_id: 'day 0', ...race }] });
  await device.openTab('home');
  await device.openTab('athletes');
  await seeForm([...days, { entry_date: days[0]!.entry_date, activities: [race] }]);
  await device.press('60d');
  await device.press('Forecast');
  await device.see('14-Day Form Prediction', 'Peak form');
  await device.press('Planned');
  await device.see('No active plan to project from.');
  await device.press('More information');
  await device.see('Understanding PMC');
  await device.press('Close');

  await share(false);
  device.expectOnConsole(/403/);
  await device.showView('Feed');
  await device.showView('Stats');
  await device.see('No range work logged in the last 90 days');
  await device.seeNoMore('Performance Management');
});

journey(
  'five years of diary add up by period, activity and type of entry, also without a network',
  async (kestrova) => {
    const device = await openStats(kestrova);
    const choose = (name: string) => device.page.getByRole('tab', { name, exact: true }).click();
    const toggle = (name: string) =>
      device.page.getByRole('checkbox', { name, exact: true }).click();
    await device.see('450 km', '27h 30m', '+0%', 'Training conditions', '-7°');
    await choose('7 Days');
    await device.see('100 km', '6h 20m');
    await toggle('Running');
    await device.see('40.0 km', '3h 20m', '5:00');

    device.expectOnConsole(/Failed to load entries/);
    await device.loseNetwork();
    await device.page.reload();
    await showStats(device);
    await device.see('450 km');
    await choose('Race');
    await device.see('10.0 km', '50m');
    await choose('Note');
    await device.see('No statistics yet');
  },
);

journey('a run that a watch measured holds the pace records', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await phone.sync({
    diary_entries: [
      {
        id: 'run',
        athlete_id: 'ida',
        entry_date: toDateString(new Date()),
        entry_type: 'training',
        visibility: 'coach',
      },
    ],
    diary_activities: [
      {
        id: 'of run',
        diary_entry_id: 'run',
        activity_type: 'running',
        distance_km: 6,
        duration_minutes: 29.5,
        health_source_id: 'watch',
        // The second one is the fastest, the last five are the fastest in a row.
        km_segments: [310, 280, 300, 295, 290, 295].map((duration_seconds, index) => ({
          segment_number: index + 1,
          distance_km: 1,
          duration_seconds,
          elevation_gain_m: 30,
        })),
      },
    ],
  });
  const device = await kestrova.openDevice({ hasTouch: true });
  await device.signIn(user);
  await showStats(device);
  await device.see('Longest Run', 'NEW', '6.0 km', 'Fastest km', '4:40/km', 'Best 5 km', '24:20');
  // 30 metres up are worth 162.5 on the flat.
  await device.see('Grade-adjusted pace', '4:14/km', 'from 4:55/km over 180 m of climb');

  // Of a day it shows all that is known, beside the same day of the period before.
  await device.page.getByRole('tab', { name: '7 Days' }).click();
  const comparison = device.page.getByRole('slider', { name: 'Period Comparison' });
  await comparison.tap();
  await device.see('This period', 'Previous period');
  await comparison.press('ArrowRight');
  await device.see('This period');
});
