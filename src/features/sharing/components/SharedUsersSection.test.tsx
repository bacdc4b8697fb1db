import { fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { server, startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { SharedUsersSection } from './SharedUsersSection';

const nothing = () => {};

const petr = { user_id: 'u1', name: 'Petr', team_name: 'Juniors', permission: 'edit' };

test.each([
  { coach: { name: 'Jana' }, readers: [], reads: 'Coach: Jana', not: 'Not shared with anyone' },
  { coach: null, readers: [], reads: 'Not shared with anyone', not: /^Coach/ },
  { coach: null, readers: [petr], reads: 'Through the team Juniors', not: /^(Not shared|Sharing)/ },
  { coach: null, readers: [petr], isWithheld: true, reads: /none of them sees/, not: /^Coach/ },
])('who sees an athlete reads "$reads"', async ({ coach, readers, isWithheld, reads, not }) => {
  await startAnew();
  server.answers['GET /athletes/a1/shares'] = () => ({
    ...{ data: [], through_teams: readers, is_withheld: isWithheld },
  });
  const connection = { id: 'c1', athlete_id: 'a1', athlete: { coach } };
  appStore.setState({
    isOnline: true,
    athleteConnections: [{ ...connection, initiated_by: 'coach', status: 'accepted' }],
  });
  const onCountChange = jest.fn();
  const onManagePress = jest.fn();
  await renderInApp(
    <InScreen>
      <SharedUsersSection
        item={{ type: 'athlete', itemId: 'a1', itemName: 'Eva' }}
        isOwner={false}
        refreshTrigger={0}
        onSharePress={nothing}
        onManagePress={onManagePress}
        onCountChange={onCountChange}
      />
    </InScreen>,
  );
  await screen.findByText(reads);
  expect(onCountChange).toHaveBeenCalledWith(readers.length);
  expect(screen.queryByText(not)).toBeNull();
  fireEvent.click(
    screen.getByRole('button', { name: /^(Not shared with anyone|Manage Sharing)$/ }),
  );
  expect(onManagePress).toHaveBeenCalled();
});
