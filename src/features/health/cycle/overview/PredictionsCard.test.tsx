import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { dayAfter, toDateString } from '@/shared/days';
import { makeAthlete, makeFemaleCycle } from '@/testing/factories';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { useCycleOverview } from '../useCycleOverview';
import { PredictionsCard } from './PredictionsCard';

const Card = () => (
  <PredictionsCard overview={useCycleOverview(makeAthlete().id)} onLog={() => {}} />
);

test.each([
  { day: 28, reads: '1 day until next period' },
  { day: 29, reads: 'Expected today' },
  { day: 35, reads: 'Expected 6 days ago' },
])('on day $day of a cycle of 28 days: $reads', async ({ day, reads }) => {
  const start_date = dayAfter(toDateString(new Date()), 1 - day);
  const open = { end_date: null, cycle_length: null, period_end_date: null };
  appStore.setState({ femaleCycles: [makeFemaleCycle({ start_date, ...open })] });
  await renderInApp(
    <InScreen>
      <Card />
    </InScreen>,
  );
  screen.getByText(reads);
});
