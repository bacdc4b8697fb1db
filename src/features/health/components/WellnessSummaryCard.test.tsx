import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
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
