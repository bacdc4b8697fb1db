import { act, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import type { CoachBoardRow } from '@/features/teams/model/readinessBoard';
import { makeAthlete } from '@/testing/factories';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { RosterRow, rowActions } from './RosterRow';

test('who was marked as ill is no longer called active, before the server knows', async () => {
  const athlete = makeAthlete({ id: 'ida' });
  const signal = { athlete_id: 'ida', shape: 'circle', label_code: 'active', tone: 'pos' };
  await renderInApp(
    <InScreen>
      <RosterRow
        athlete={athlete}
        signal={signal as CoachBoardRow}
        today="2026-01-10"
        actions={rowActions({} as never)}
      />
    </InScreen>,
  );
  const pill = () => screen.getByText(/^[●■]/).textContent;
  expect(pill()).toBe('● Active');
  const block = { id: 'flu', athlete_id: 'ida', state: 'ill', starts_on: '2026-01-10' };
  await act(async () => appStore.setState({ athleteAvailabilities: [block as never] }));
  expect(pill()).toBe('■ Ill');
});
