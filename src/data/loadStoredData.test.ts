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

async function startAnew(): Promise<void> {
  await storage.forgetValues();
  useStore.getState().logout();
  useStore.getState().setAuthenticatedUser(makeUser());
  useStore.getState().setRecordsLoaded(false);
}

// Each test has an empty device.
beforeEach(() => storage.forgetValues());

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
  await startAnew();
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

test('the last months of an athlete come before the years', async () => {
  const year = new Date().getFullYear();
  const entries = Array.from({ length: 10 }, (_, age) =>
    makeDiaryEntry({ id: `d${age}`, athlete_id: 'a7', entry_date: `${year - age}-01-01` }),
  );
  await storage.transaction({ diaryEntries: entries });
  await startAnew();
  const seen: number[] = [];
  const stop = useStore.subscribe(({ recentAthletes, diaryEntries }) => {
    if (recentAthletes.has('a7')) seen.push(diaryEntries.length);
  });
  hurryAthlete('a7', 'recent');
  await loadLongLists();
  stop();
  // Of the year before as well, until June.
  expect(seen[0]).toBeLessThanOrEqual(2);
  expect(useStore.getState().diaryEntries).toHaveLength(10);
});
