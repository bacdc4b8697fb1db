import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { toDateString } from '@/shared/days';
import { makeAthlete, makeDailySleep, makeDiaryEntry, makeUser } from '@/testing/factories';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { WellnessSummaryCard } from './WellnessSummaryCard';

test.each([
  { is_me: true, reads: 'How are you feeling today?' },
  { is_me: false, reads: 'Fill in a check-in' },
])('with is_me $is_me the empty card says "$reads"', async ({ is_me, reads }) => {
  const user = makeUser();
  const athlete = makeAthlete({ user_id: user.id, is_me });
  appStore.setState({ user, athletes: [athlete] });
  await renderInApp(
    <InScreen>
      <WellnessSummaryCard athleteId={athlete.id} onLog={() => {}} />
    </InScreen>,
  );
  screen.getByText(reads);
});

test.each([
  { readers: [], isShown: true },
  { readers: ['coach'], isShown: false },
])('with the readers $readers a check-in shows the measured night: $isShown', async (given) => {
  const user = makeUser();
  const athlete = makeAthlete({ user_id: user.id });
  const ofToday = { athlete_id: athlete.id, activities: [], mood: 4 };
  const entry_date = toDateString(new Date());
  appStore.setState({
    user,
    athletes: [athlete],
    athleteShares: given.readers.map((shared_with_user_id) => ({
      ...{ id: 's', athlete_id: athlete.id, shared_with_user_id, permission: 'view' },
    })),
    hasHealthConsent: () => true,
    diaryEntries: [makeDiaryEntry({ ...ofToday, entry_date, entry_type: 'daily_check_in' })],
    dailySleeps: [makeDailySleep({ athlete_id: athlete.id, date: entry_date, sleep_hours: 7.25 })],
  });
  await renderInApp(
    <InScreen>
      <WellnessSummaryCard athleteId={athlete.id} onLog={() => {}} />
    </InScreen>,
  );
  expect(screen.queryByText('7.5h') !== null).toBe(given.isShown);
});
