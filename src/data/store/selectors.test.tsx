import { act, renderHook } from '@testing-library/react';
import {
  makeAthlete,
  makeEvent,
  makeEventAthlete,
  makeShootingSession,
  makeShot,
} from '@/testing/factories';
import { appStore } from './appStore';
import {
  pastEvents,
  upcomingEvents,
  useAthleteAccuracy,
  useAthleteShotCount,
  useAthletes,
  useEventsByAthleteId,
  useSessionsByAthleteId,
  useSessionsByEventId,
  useShotsBySessionId,
  useShotsByTargetNumber,
} from './selectors';

const store = appStore.getState();
const mine = makeShootingSession({ id: 'mine', athlete_id: 'me', event_id: 'cup' });
const theirs = makeShootingSession({ id: 'theirs', athlete_id: 'them', event_id: 'camp' });
const shot = (id: string, shooting_session_id: string, position_x = 50) =>
  makeShot({ id, shooting_session_id, position_x, stance: null });

beforeEach(() => {
  appStore.setState(appStore.getInitialState(), true);
  store.setAthletes([makeAthlete({ id: 'me' })]);
  store.setShootingSessions([theirs, mine]);
  store.setShots([shot('1', 'theirs'), shot('2', 'mine'), shot('3', 'mine', 90)]);
  store.setEvents([makeEvent({ id: 'cup' }), makeEvent({ id: 'camp' })]);
  store.setEventAthletes([makeEventAthlete({ event_id: 'cup', athlete_id: 'me' })]);
});

/** Somebody else trains, and a sync puts in new lists with the rows that were there. */
function workElsewhere(): void {
  store.addShootingSession({ ...theirs, id: 'new' });
  store.updateShootingSession('theirs', { notes: 'windy', event_id: null });
  store.updateShotsForSession('theirs', [shot('4', 'theirs'), shot('5', 'theirs')]);
  store.updateShot('4', { shooting_session_id: 'new' });
  store.deleteShootingSession('new');
  store.addEvent(makeEvent({ id: 'later' }));
  store.setIsOnline(false);
  appStore.setState(({ athletes, shootingSessions, shots, events }) => ({
    athletes: [...athletes],
    shootingSessions: [...shootingSessions].reverse(),
    shots: [...shots],
    events: [...events],
  }));
}

test.each<{ hook: string; use: () => unknown; change: () => void }>([
  {
    hook: 'useSessionsByAthleteId',
    use: () => useSessionsByAthleteId('me'),
    change: () => store.updateShootingSession('mine', { notes: 'calm' }),
  },
  {
    hook: 'useSessionsByEventId',
    use: () => useSessionsByEventId('cup'),
    change: () => store.updateShootingSession('theirs', { event_id: 'cup' }),
  },
  {
    hook: 'useShotsBySessionId',
    use: () => useShotsBySessionId('mine'),
    change: () => store.addShot(shot('6', 'mine')),
  },
  {
    hook: 'useShotsByTargetNumber',
    use: () => useShotsByTargetNumber('mine', 1),
    change: () => store.deleteShotsForTarget('mine', 1),
  },
  {
    hook: 'useAthleteAccuracy',
    use: () => useAthleteAccuracy('me'),
    change: () => store.deleteShot('3'),
  },
  {
    hook: 'useEventsByAthleteId',
    use: () => useEventsByAthleteId('me'),
    change: () => store.updateEvent('cup', { name: 'Final' }),
  },
  {
    hook: 'useAthletes',
    use: useAthletes,
    change: () => store.updateAthlete('me', { weight: 60 }),
  },
])('$hook draws anew for its own answer alone', ({ use, change }) => {
  const draw = jest.fn(use);
  renderHook(draw);
  act(workElsewhere);
  expect(draw).toHaveBeenCalledTimes(1);
  act(change);
  expect(draw).toHaveBeenCalledTimes(2);
});

test('the accuracy counts all shots of the athlete, as prone where no stance is noted', () => {
  const { result } = renderHook(() =>
    ['me', 'them', 'nobody'].map((id) => [useAthleteAccuracy(id), useAthleteShotCount(id)]),
  );
  expect(result.current).toEqual([
    [50, 2],
    [100, 1],
    [0, 0],
  ]);
  act(() => store.addShootingSession({ ...mine, id: 'second' }));
  act(() => {
    store.addShot(shot('7', 'second', 70));
    store.addShot(shot('8', 'second'));
  });
  expect(result.current[0]).toEqual([50, 4]);
});

test("today's events are still to come", () => {
  const events = ['11', '09', '10', '08'].map((day) =>
    makeEvent({ id: day, event_date: `2026-01-${day}` }),
  );
  const ids = (list: typeof events) => list.map(({ id }) => id);
  expect(ids(upcomingEvents(events, 0, '2026-01-10'))).toEqual(['10', '11']);
  expect(ids(pastEvents(events, undefined, '2026-01-10'))).toEqual(['09', '08']);
  expect(ids(pastEvents(events, 1, '2026-01-10'))).toEqual(['09']);
});
