import { screen } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { addDays, toDateString } from '@/shared/days';
import { makeAthlete, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { renderInApp } from '@/testing/render';
import { WorkoutOffers } from './WorkoutOffers';

test.each([
  { daysAgo: 0, told: 'No workouts to import today' },
  { daysAgo: 1, told: 'No workouts recorded in Health for this day.' },
])('without workouts $daysAgo days ago the log says so of that day', async ({ daysAgo, told }) => {
  await startAnew();
  fillHealthStore([], ['ExerciseSession']);
  const user = makeUser({ my_athlete_id: 'me' });
  const athletes = [makeAthlete({ id: 'me', user_id: user.id })];
  appStore.setState({ user, athletes, hasHealthConsent: () => true });
  await storage.updateHealthSettings({ health_enabled: true, health_connected_at: '2026-01-10' });
  const day = toDateString(addDays(new Date(), -daysAgo));
  await renderInApp(
    <InScreen>
      <WorkoutOffers athleteId="me" day={day} onPick={() => {}} onHide={() => {}} />
    </InScreen>,
  );
  await screen.findByText(told);
});
