import assert from 'node:assert/strict';
import { signedForm } from '@/features/diary/stats/load/loadScale';
import { zoneFieldsFor } from '@/features/trainingload/model/heartRateLimits';
import { thresholdResolverFor } from '@/features/trainingload/model/thresholdHeartRate';
import { buildDailyTss, computeTrainingLoad } from '@/features/trainingload/model/trainingLoad';
import { addDays, toDateString } from '@/shared/days';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

/** An hour of skiing a day. */
const days = Array.from({ length: 30 }, (_, index) => ({
  entry_date: toDateString(addDays(new Date(), -index)),
  activities: [{ activity_type: 'skiing', duration_minutes: 60, heart_rate_avg: 150 }],
}));

journey('new zones change the load from today on, on every device', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  const birth_date = `${new Date().getFullYear() - 30}-01-01`;
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá', birth_date }] });
  await phone.sync({
    diary_entries: days.map(({ entry_date }) => ({
      id: entry_date,
      athlete_id: 'ida',
      entry_date,
      entry_type: 'training',
      visibility: 'coach',
    })),
    diary_activities: days.map(({ entry_date, activities }) => ({
      id: `of ${entry_date}`,
      diary_entry_id: entry_date,
      ...activities[0],
    })),
  });
  const device = await kestrova.openDevice({ hasTouch: true });
  const { page } = device;
  await device.signIn(user);
  await device.openAthlete('Ida');
  await device.press('Diary');
  await device.showView('Stats');
  const seeForm = async (athlete: object) => {
    const threshold = thresholdResolverFor(athlete);
    const { tsb } = computeTrainingLoad(buildDailyTss(days as never, threshold));
    const form = page.getByTestId('load-form');
    await form.getByText(signedForm(tsb), { exact: true }).waitFor();
    return signedForm(tsb);
  };
  const before = await seeForm({ birth_date });

  const limit = (zone: string) => page.getByRole('textbox', { name: `${zone}, bpm` });
  const seeLimit = (zone: string, bpm: number) =>
    page.waitForFunction(
      ([name, value]) =>
        document.querySelector<HTMLInputElement>(`[aria-label="${name}, bpm"]`)?.value === value,
      [zone, String(bpm)],
    );
  await device.press('Training Zones');
  await seeLimit('Threshold', 168);
  // Half typed when the next button is pressed; the zones below give way.
  await limit('Threshold').fill('140');
  await device.press('Threshold: Decrease');
  await seeLimit('Threshold', 139);
  await seeLimit('Tempo', 138);
  await limit('Threshold').fill('130');
  await device.press('Save');
  const now = { zone1_max: 112, zone2_max: 128, zone3_max: 129, zone4_max: 130 };
  const today = days[0]!.entry_date;
  const after = await seeForm({
    birth_date,
    hr_zone_settings: { ...now, zone_history: [{ until: today, threshold_hr: 168.3 }] },
  });
  assert.notEqual(after, before);
  await device.send();

  await page.reload();
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await tablet.signIn(user);
  for (const each of [device, tablet]) {
    await each.openAthlete('Ida');
    await each.press('Athlete Setup');
    await each.press('Training Zones');
    await each.see('129 – 130 bpm');
  }

  // By mouse, as far as the neighbour, and back by key.
  const handle = tablet.page.getByRole('slider', { name: /Recovery/ });
  // The screen may still be coming in.
  await handle.hover();
  const { x, y, width, height } = (await handle.boundingBox())!;
  await tablet.page.mouse.move(x + width / 2, y + height / 2);
  await tablet.page.mouse.down();
  await tablet.page.mouse.move(x + 300, y + 80, { steps: 5 });
  await tablet.page.mouse.up();
  await tablet.see('80 – 127 bpm');
  await handle.press('ArrowLeft');
  await tablet.see('80 – 126 bpm');
  await tablet.press('Recalculate zones from max HR');
  const { zone4_max } = zoneFieldsFor(187);
  await tablet.see(`> ${zone4_max} bpm`);
});
