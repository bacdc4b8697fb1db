import { makeDiaryEntry, makeShootingSession, makeShot } from '@/testing/factories';
import { linkedSessions, sumOfDays, totalsByDay } from './linkedSessions';

const range = { start: '2026-01-05', end: '2026-01-11' };

test('a session counts once, when an entry of the period names it', () => {
  const sessions = ['early', 'twice', 'nowhere'].map((id) => makeShootingSession({ id }));
  const entries = [
    makeDiaryEntry({ entry_date: '2026-01-04', shooting_session_ids: ['early'] }),
    makeDiaryEntry({ entry_date: '2026-01-05', shooting_session_ids: ['twice', 'gone'] }),
    makeDiaryEntry({ entry_date: '2026-01-11', shooting_session_ids: ['twice'] }),
    makeDiaryEntry({ shooting_session_ids: undefined }),
  ];
  expect(linkedSessions(entries, range, sessions).map(({ id }) => id)).toEqual(['twice']);
});

test('shots count for their own stance, a board for that of its session', () => {
  const session = makeShootingSession({
    session_date: '2026-01-10T00:00:00.000Z',
    stance: 'standing',
    dry_fire_results: [{ target_number: 1, hits: [true, true, true, false, false] }],
  });
  const shots = [
    // The board replaces it.
    makeShot({ target_number: 1 }),
    makeShot({ target_number: 2, stance: 'prone' }),
    makeShot({ target_number: 2, stance: 'prone', position_x: 95 }),
    makeShot({ target_number: 2, stance: null }),
  ];
  const earlier = makeShootingSession({ id: 'earlier', session_date: '2026-01-08', stance: null });
  const empty = makeShootingSession({ id: 'empty', session_date: '2026-01-09' });
  const shotsOf = (id: string) =>
    ({ [session.id]: shots, [earlier.id]: [makeShot({ stance: null })] })[id] ?? [];

  const days = totalsByDay([session, empty, earlier], shotsOf);
  expect(days).toEqual([
    {
      date: '2026-01-08',
      totals: { prone: { hits: 1, shots: 1 }, standing: { hits: 0, shots: 0 } },
    },
    {
      date: '2026-01-10',
      totals: { prone: { hits: 1, shots: 2 }, standing: { hits: 4, shots: 6 } },
    },
  ]);
  expect(sumOfDays(days).prone).toEqual({ hits: 2, shots: 3 });
});
