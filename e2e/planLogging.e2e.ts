import { toDateString } from '@/shared/days';
import { connectAthlete } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';

/** What the coach Jana has planned for Ida today. */
async function planToday(kestrova: Kestrova) {
  const jana = await kestrova.createUser('Jana');
  const coach = await signIn(kestrova.server, jana);
  const today = new Date();
  const day = { day_of_week: today.getDay() || 7, synced_at: null, is_dirty: true };
  const sessions = [
    { session_type: 'endurance_lsd', title: 'Easy run', duration_minutes: 60, intensity: 3 },
    {
      session_type: 'shooting_combined',
      title: 'Combo',
      planned_time: '16:00',
      duration_minutes: 90,
      intensity: 7,
      description: 'Four loops, shoot after each of them.',
      coach_notes: 'Breathe before the first shot.',
      shooting_targets: { prone_count: 10, standing_count: 10, accuracy_goal: 85 },
      zones: [{ zone: 3, duration_minutes: 40 }],
    },
    { session_type: 'strength_core', title: null, duration_minutes: 30 },
  ];
  await coach.sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    training_plans: [
      {
        id: 'plan',
        athlete_id: 'ida',
        name: 'Base',
        type: 'build',
        status: 'active',
        start_date: toDateString(today),
        end_date: null,
        is_template: false,
        weeks: [
          {
            id: 'week',
            training_plan_id: 'plan',
            week_number: 1,
            planned_sessions: sessions.map((session, sort_order) => ({
              ...session,
              ...day,
              id: `session ${sort_order}`,
              training_week_id: 'week',
              sort_order,
            })),
          },
        ],
      },
    ],
  });
  const ida = await kestrova.createUser('Ida');
  await connectAthlete(kestrova.server, 'ida', ida);
  return { jana, ida };
}

journey('an athlete ticks off the day at home, and every device knows', async (kestrova) => {
  const { jana, ida } = await planToday(kestrova);
  const phone = await kestrova.openDevice();
  await phone.signIn(ida);
  // The button that a swipe shows has the same name, and lies below.
  const done = (session: string) =>
    phone.page.getByRole('button', { name: `Done: ${session}` }).last();
  await done('Easy run').click();
  await phone.pressInDialog('Confirm');
  await phone.see('1 of 3 done this week');

  await phone.press('Combo, 90 min');
  await phone.see('Breathe before the first shot.');
  await phone.pressInDialog('Log this session', 'Partial');
  await phone.page.getByLabel('Hits').fill('17');
  await phone.see('85% accuracy');
  // A synchronisation may be under way, too.
  phone.expectOnConsole(/QuotaExceededError/, /\[SyncService\] Sync failed/);
  await phone.fillDisk();
  await phone.pressInDialog('Confirm');
  await phone.see('Failed to save completion. Please try again.');
  await phone.emptyDisk();
  await phone.pressInDialog('OK', 'Confirm');
  await phone.see('2 of 3 done this week');

  await done('Core Work').click();
  await phone.pressInDialog('Skip', 'Confirm');
  await phone.see('Session marked as skipped');
  await phone.send();

  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await tablet.signIn(ida);
  await tablet.press('Easy run, 60 min, Completed');
  await tablet.pressInDialog('Edit what you logged', 'Undo', 'Undo');
  await tablet.see('Back to not logged');
  await tablet.press('Combo, 90 min');
  await tablet.pressInDialog('Edit what you logged');
  await tablet.see('85% accuracy');
  await tablet.pressInDialog('Close');
  await tablet.send();

  await phone.refresh();
  await done('Easy run').waitFor();
  const coach = await kestrova.openDevice();
  await coach.signIn(jana);
  await coach.see('Easy run', 'Ida Malá');
});

journey('an entry written in the form ticks off only what its writer marked', async (kestrova) => {
  const { ida } = await planToday(kestrova);
  const phone = await kestrova.openDevice();
  await phone.signIn(ida);
  await openScreen(phone.page, 'DiaryEntryForm', { athleteId: 'ida' });
  const title = phone.page.getByTestId('diary-form-title');
  await title.fill('Morning run');
  await phone.press('Easy run: Did it');
  await phone.page.getByTestId('diary-form-save').click();
  await title.waitFor({ state: 'detached' });
  await phone.openTab('home');
  for (const session of ['Easy run, 60 min, Completed', 'Combo, 90 min', 'Core Work, 30 min']) {
    await phone.page.getByRole('button', { name: session, exact: true }).waitFor();
  }
});
