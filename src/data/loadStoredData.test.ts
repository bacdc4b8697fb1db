import {
  makeDiaryActivity,
  makeDiaryEntry,
  makeShootingSession,
  makeShot,
  makeUser,
} from '@/testing/factories';
import { hurryAthlete, loadLongLists } from './loadStoredData';
import { storage } from './storage/storage';
import { useStore } from './store/useStore';

test('the athlete on the screen comes first, and an edit made before the rest is there survives', async () => {
  const sessions = Array.from({ length: 400 }, (_, number) =>
    makeShootingSession({
      id: `s${number}`,
      athlete_id: `a${number % 40}`,
      session_date: `${2017 + Math.floor(number / 40)}-01-10`,
    }),
  );
  await storage.transaction({
    shootingSessions: sessions,
    shots: sessions.map(({ id }) => makeShot({ id: `shot ${id}`, shooting_session_id: id })),
    diaryEntries: [makeDiaryEntry({ id: 'd', athlete_id: 'a7' })],
    diaryActivities: [makeDiaryActivity({ diary_entry_id: 'd' })],
  });
  // The next start.
  await storage.forgetValues();
  useStore.getState().logout();
  useStore.getState().setAuthenticatedUser(makeUser());
  useStore.getState().setRecordsLoaded(false);
  const seen: object[] = [];
  useStore.subscribe(({ areRecordsLoaded, loadedAthletes, ...state }) => {
    const { shootingSessions, shots, diaryEntries } = state;
    const athletes = new Set(shootingSessions.map((session) => session.athlete_id));
    if (areRecordsLoaded || loadedAthletes.size === 0 || athletes.size !== 1) return;
    const activities = diaryEntries[0]?.activities?.length;
    seen.push({ athletes: [...athletes], shots: shots.length, activities });
  });
  hurryAthlete('a7');
  const loading = loadLongLists();
  const edited = sessions[47]!;
  const edit = storage.addShootingSession({ ...edited, notes: 'edited at once' }, []);
  await Promise.all([loading, edit]);
  expect(seen[0]).toEqual({ athletes: ['a7'], shots: 10, activities: 1 });
  const { shootingSessions, shots, areRecordsLoaded } = useStore.getState();
  expect([shootingSessions.length, shots.length, areRecordsLoaded]).toEqual([400, 399, true]);
  expect(shootingSessions.find(({ id }) => id === edited.id)?.notes).toBe('edited at once');
  expect((await storage.getPendingChanges()).map(({ id }) => id)).toEqual([edited.id]);
});
