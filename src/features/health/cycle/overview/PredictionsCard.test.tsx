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
  // Where she logged the next period it was tomorrow already.
  { day: 28, next: 1, reads: '1 day until next period' },
])('on day $day of a cycle of 28 days, $next: $reads', async ({ day, next, reads }) => {
  const today = toDateString(new Date());
  const open = { end_date: null, cycle_length: null, period_end_date: null };
  const cycle = makeFemaleCycle({ start_date: dayAfter(today, 1 - day), ...open });
  const femaleCycles = next
    ? [
        { ...cycle, end_date: today, cycle_length: day },
        { ...cycle, id: 'next', start_date: dayAfter(today, next) },
      ]
    : [cycle];
  appStore.setState({ femaleCycles });
  await renderInApp(
    <InScreen>
      <Card />
    </InScreen>,
  );
  screen.getByText(reads);
});
