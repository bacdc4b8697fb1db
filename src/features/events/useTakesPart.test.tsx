import { act, renderHook } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeAthlete } from '@/testing/factories';
import { useTakesPart } from './useTakesPart';

test('an event came through the user, or through an athlete of theirs', () => {
  const { result } = renderHook(() => useTakesPart());
  const event = { derived_athlete_ids: ['ida'] };
  expect(result.current(event)).toBe(false);
  const connection = { id: 'link', athlete_id: 'ida', user_id: 7, status: 'accepted' };
  act(() =>
    appStore.setState({
      user: { id: 7 } as never,
      athletes: [makeAthlete({ id: 'ida' }), makeAthlete({ id: 'eva' })],
      athleteConnections: [connection as never],
    }),
  );
  expect(result.current(event)).toBe(true);
  expect(result.current({ derived_athlete_ids: ['eva'] })).toBe(false);
});
