import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { EmptyFeed } from '@/features/diary/feed/EmptyFeed';
import { AvailabilityRow } from '@/features/health/availability/AvailabilityRow';
import { makeAthlete } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { AthleteMonth } from './components/AthleteMonth';

const athlete = makeAthlete();
const nothingThere = ['No diary entries this month', 'No diary entries yet', 'Available'];

beforeEach(startAnew);

test.each([
  { is_withheld: false, told: nothingThere },
  { is_withheld: true, told: [] },
])('of an athlete a coach reads $told while she withholds: $is_withheld', async (given) => {
  appStore.setState({ athletes: [{ ...athlete, is_withheld: given.is_withheld }] });
  const nothing = () => {};
  await renderInApp(
    <InScreen>
      <AthleteMonth athleteId={athlete.id} />
      <EmptyFeed
        {...{ athleteId: athlete.id, state: 'loaded', isFiltered: false }}
        {...{ onRetry: nothing, onClearFilter: nothing, onWrite: nothing }}
      />
      <AvailabilityRow athleteId={athlete.id} onPress={nothing} />
    </InScreen>,
  );
  expect(nothingThere.filter((text) => screen.queryByText(text))).toEqual(given.told);
});
