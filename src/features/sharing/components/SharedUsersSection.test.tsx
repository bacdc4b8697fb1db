import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { SharedUsersSection } from './SharedUsersSection';

const nothing = () => {};

test.each([
  { coach: { name: 'Jana' }, reads: 'Coach: Jana', not: 'Not shared with anyone' },
  { coach: null, reads: 'Not shared with anyone', not: /^Coach/ },
])('an athlete whose coach is $coach.name reads "$reads"', async ({ coach, reads, not }) => {
  await startAnew();
  const connection = { id: 'c1', athlete_id: 'a1', athlete: { coach } };
  appStore.setState({
    isOnline: true,
    athleteConnections: [{ ...connection, initiated_by: 'coach', status: 'accepted' }],
  });
  const onCountChange = jest.fn();
  await renderInApp(
    <InScreen>
      <SharedUsersSection
        item={{ type: 'athlete', itemId: 'a1', itemName: 'Eva' }}
        isOwner={false}
        refreshTrigger={0}
        onSharePress={nothing}
        onManagePress={nothing}
        onCountChange={onCountChange}
      />
    </InScreen>,
  );
  await screen.findByText(reads);
  expect(onCountChange).toHaveBeenCalledWith(0);
  expect(screen.queryByText(not)).toBeNull();
});
