import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { addDays, toDateString } from '@/shared/days';
import { makeAthlete, makeFitnessMetric, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { IllnessSignalCard } from './IllnessSignalCard';

/** Early in the morning; east of Greenwich it is still yesterday by UTC. */
const morning = new Date(2026, 0, 10, 0, 30);

beforeEach(async () => {
  await startAnew();
  jest.useFakeTimers({ now: morning, advanceTimers: true });
});
afterEach(() => jest.useRealTimers());

test('two quick presses mark the athlete as ill once, from the local day on', async () => {
  const user = makeUser();
  const athlete = makeAthlete({ user_id: user.id });
  const fitnessMetrics = Array.from({ length: 20 }, (_, daysAgo) => daysAgo).flatMap((daysAgo) =>
    (['resting_hr', 'hrv'] as const).map((metric_type) => {
      const isRecent = daysAgo < 2;
      const value = metric_type === 'hrv' ? (isRecent ? 40 : 70) : isRecent ? 60 : 48;
      return makeFitnessMetric({
        id: `${metric_type} ${daysAgo}`,
        ...{ athlete_id: athlete.id, user_id: user.id, metric_type, value },
        measured_at: addDays(new Date(2026, 0, 10, 0, 10), -daysAgo).toISOString(),
      });
    }),
  );
  appStore.setState({ user, athletes: [athlete], fitnessMetrics, hasHealthConsent: () => true });
  await renderInApp(
    <InScreen>
      <IllnessSignalCard athleteId={athlete.id} />
    </InScreen>,
  );
  screen.getByText('Your body may be fighting something');
  screen.getByText('Resting HR +12 bpm');
  const button = screen.getByRole('button', { name: 'Mark as Ill' });
  await act(async () => {
    fireEvent.click(button);
    fireEvent.click(button);
  });
  await screen.findByText('Marked as ill from today');
  expect(appStore.getState().athleteAvailabilities).toMatchObject([
    { state: 'ill', starts_on: toDateString(morning), ends_on: null },
  ]);
});
