import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { formatLongDay } from '@/shared/dateFormat';
import { addDays, toDateString } from '@/shared/days';
import {
  makeAthlete,
  makeDailySleep,
  makeDiaryEntry,
  makeFitnessMetric,
  makeUser,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { WellnessCheckInModal } from './WellnessCheckInModal';

const user = makeUser();
const athlete = makeAthlete({ user_id: user.id });
const today = toDateString(new Date());
const ofToday = { athlete_id: athlete.id, user_id: user.id, entry_date: today, activities: [] };

const onClose = jest.fn();
const save = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Save' });
const rate = (name: string) => fireEvent.click(screen.getByLabelText(name));

async function openCheckIn({
  hasConsent = true,
  date,
}: {
  hasConsent?: boolean;
  date?: string;
} = {}) {
  appStore.setState({ hasHealthConsent: () => hasConsent });
  await renderInApp(
    <InScreen>
      <ToastProvider>
        <WellnessCheckInModal athleteId={athlete.id} date={date} onClose={onClose} />
      </ToastProvider>
    </InScreen>,
  );
}

async function saveCheckIn() {
  await act(async () => void fireEvent.click(save()));
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  return appStore.getState().diaryEntries;
}

beforeEach(async () => {
  await startAnew();
  onClose.mockReset();
  appStore.setState({ user, athletes: [athlete], areRecordsLoaded: true, isOnline: false });
});

test('the check-in of a day off goes on in it: a cleared answer is gone, the rest stays', async () => {
  const answers = { mood: 4, stress_level: 3, sleep_hours: 8, title: 'Sauna', content: 'Hot' };
  await storage.addDiaryEntry(
    makeDiaryEntry({ ...ofToday, id: 'rest', entry_type: 'rest_day', ...answers }),
  );
  await openCheckIn();
  rate('Mood 4/5');
  rate('Energy Level 2/5');
  expect(await saveCheckIn()).toMatchObject([
    { id: 'rest', entry_type: 'daily_check_in', mood: null, energy_level: 2, stress_level: 3 },
  ]);
  expect(appStore.getState().diaryEntries[0]).toMatchObject({ title: 'Sauna', content: 'Hot' });
});

test('answers join a check-in that came from another device meanwhile', async () => {
  const night = { athlete_id: athlete.id, date: today, sleep_hours: 7.25, sleep_quality: 4 };
  appStore.setState({ dailySleeps: [makeDailySleep({ ...night, source: 'manual' })] });
  await openCheckIn();
  screen.getByText('7.5 h');
  rate('Mood 2/5');
  const other = { entry_type: 'daily_check_in', energy_level: 5, sleep_hours: 6, mood: 3 } as const;
  await act(() => storage.addDiaryEntry(makeDiaryEntry({ ...ofToday, id: 'other', ...other })));
  expect(await saveCheckIn()).toMatchObject([
    { id: 'other', energy_level: 5, mood: 2, sleep_hours: 6, sleep_quality: 4 },
  ]);
});

test('a check-in that is saved after midnight has the day and the hour of its opening', async () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 10, 23, 58), advanceTimers: true });
  await openCheckIn();
  rate('Mood 2/5');
  expect(screen.queryByText(formatLongDay('2026-01-10'))).toBeNull();
  jest.setSystemTime(new Date(2026, 0, 11, 0, 3));
  // Whoever finds it open in the morning sees which day it asks about.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  screen.getByText(formatLongDay('2026-01-10'));
  const saved = await saveCheckIn();
  jest.useRealTimers();
  expect(saved).toMatchObject([{ entry_date: '2026-01-10', entry_time: '23:58' }]);
});

test('a night that the user may not see fills in nothing, and nothing can be saved', async () => {
  appStore.setState({ dailySleeps: [makeDailySleep({ athlete_id: athlete.id, date: today })] });
  await openCheckIn({ hasConsent: false });
  screen.getByText('— h');
  expect(screen.queryByText(/^Daily Health: /)).toBeNull();
  expect(save().getAttribute('aria-disabled')).toBe('true');
  fireEvent.click(screen.getByRole('button', { name: 'Sleep Hours: Decrease' }));
  screen.getByText('7 h');
  expect(save().getAttribute('aria-disabled')).toBeNull();
});

test('a check-in that is filled in later has the pulse of its day, and no hour', async () => {
  const pulse = (id: string, value: number, daysAgo: number) =>
    makeFitnessMetric({
      ...{ id, athlete_id: athlete.id, value, health_source_id: null },
      measured_at: addDays(new Date(), -daysAgo).toISOString(),
    });
  appStore.setState({ fitnessMetrics: [pulse('now', 60, 0), pulse('then', 48, 2)] });
  await openCheckIn({ date: toDateString(addDays(new Date(), -1)) });
  screen.getByText('Daily Health: Resting HR 48');
  rate('Mood 2/5');
  expect(await saveCheckIn()).toMatchObject([{ entry_time: null }]);
});

const hers = { hasCoach: true, share_sleep: false, shown: '— h', presses: [] as string[] };
test.each([
  { ...hers, share_sleep: true, shown: '7.5 h', told: [7.5, 4] },
  { ...hers, told: [null, null] },
  { ...hers, presses: ['Decrease', 'Increase'], told: [7.5, null] },
  // A coach who comes later reads it, too.
  { ...hers, hasCoach: false, shown: '7.5 h', told: [null, null] },
])(
  'of a measured night a check-in tells $told: $hasCoach, $share_sleep, $presses',
  async ({ hasCoach, share_sleep, shown, presses, told }) => {
    const health_sharing_settings = { share_sleep };
    const share = { id: 's', athlete_id: athlete.id, shared_with_user_id: 'coach' };
    appStore.setState({
      athletes: [{ ...athlete, health_sharing_settings }],
      athleteShares: hasCoach ? [{ ...share, permission: 'view' }] : [],
      dailySleeps: [makeDailySleep({ athlete_id: athlete.id, date: today, sleep_hours: 7.25 })],
    });
    await openCheckIn();
    screen.getByText(shown);
    rate('Mood 2/5');
    for (const press of presses) rate(`Sleep Hours: ${press}`);
    const [saved] = await saveCheckIn();
    expect([saved!.mood, saved!.sleep_hours, saved!.sleep_quality]).toEqual([2, ...told]);
  },
);
