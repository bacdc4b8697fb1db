import { screen } from '@testing-library/react';
import { makeAthlete } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { SwipeableAthleteRow } from './SwipeableAthleteRow';

const juniors = { teamNames: ['Juniors', 'Seniors'] };

test.each([
  [{ ...juniors, permission: 'view' }, ['Via Juniors', 'Shared by Petr']],
  [{ ...juniors, permission: 'edit' }, ['Shared by Petr · Via Juniors']],
  [null, ['View only', 'Shared by Petr']],
] as const)('a shared athlete names the person once, and the team: %j', async (info, texts) => {
  const shared_permission = info?.permission ?? 'view';
  const athlete = makeAthlete({ is_shared: true, shared_permission, owner_name: 'Petr' });
  await renderInApp(
    <SwipeableAthleteRow
      athlete={athlete}
      teamSharingInfo={info && { ...info, teamNames: [...info.teamNames] }}
      sessionCount={0}
      eventCount={0}
      onPress={() => {}}
    />,
  );
  const told = screen.getAllByText(/^(Via|Shared|View)/).map(({ textContent }) => textContent);
  expect(told).toEqual(texts);
});

test('the profile that a coach keeps of the user names the coach', async () => {
  const counts = { sessionCount: 0, eventCount: 0 };
  await renderInApp(
    <SwipeableAthleteRow athlete={makeAthlete()} coach="Petr" onPress={() => {}} {...counts} />,
  );
  screen.getByText('Coach: Petr');
});
