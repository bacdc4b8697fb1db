import type { DiaryTemplate } from '@/features/diary/model/diaryTemplate';
import { makeDiaryActivity, makeShot, makeZeroingGroup } from '@/testing/factories';
import { openTestStorage } from '@/testing/openTestStorage';
import type { StorageService } from './storage';

const ids = (rows: readonly { id: string }[]) => rows.map(({ id }) => id);

let storage: StorageService;

beforeEach(() => {
  storage = openTestStorage();
});

test('questions to one list', async () => {
  await storage.setZeroingGroups(
    [2, 0, 1].map((order) =>
      makeZeroingGroup({ id: `${order}`, event_id: 'e', sort_order: order }),
    ),
  );
  await storage.setDiaryActivities([
    makeDiaryActivity({ id: 'late', diary_entry_id: 'd', sort_order: 10 }),
    makeDiaryActivity({ id: 'early', diary_entry_id: 'd', sort_order: 9 }),
    makeDiaryActivity({ id: 'other' }),
  ]);
  await storage.setShots([
    makeShot({ id: 'live', shooting_session_id: 's' }),
    makeShot({ id: 'removed', shooting_session_id: 's', deleted: true }),
    makeShot({ id: 'other' }),
  ]);
  expect(ids(await storage.getZeroingGroupsForEvent('e'))).toEqual(['0', '1', '2']);
  expect(ids(await storage.getActivitiesForEntry('d'))).toEqual(['early', 'late']);
  expect(ids(await storage.getShotsForSession('s'))).toEqual(['live']);
});

test('the ten latest share addresses are kept, each once', async () => {
  for (let index = 0; index < 11; index += 1) await storage.addRecentShareEmail(`u${index}@x.org`);
  await storage.addRecentShareEmail('U5@X.org', 'Jana');
  const entries = await storage.getRecentShareEmails();
  expect(entries[0]).toMatchObject({ email: 'u5@x.org', name: 'Jana' });
  expect(entries.map(({ email }) => email.slice(1, -6))).toEqual(
    [5, 10, 9, 8, 7, 6, 4, 3, 2, 1].map(String),
  );
});

test('a value of the health store is offered once', async () => {
  const offer = (id: string, healthSourceId: string) => ({
    id,
    healthSourceId,
    athleteId: 'a',
    entryDate: '2026-01-10',
  });
  await Promise.all([
    storage.addPendingWorkout(offer('1', 'x')),
    storage.addPendingWorkout(offer('2', 'x')),
    storage.addPendingWorkout(offer('3', 'y')),
  ]);
  expect(ids(await storage.getPendingWorkouts())).toEqual(['1', '3']);
  await storage.removePendingWorkout('1');
  expect(ids(await storage.getPendingWorkouts())).toEqual(['3']);
  await storage.clearPendingWorkouts();
  expect(await storage.getPendingWorkouts()).toEqual([]);
});

test("templates and one athlete's assignments are replaced without touching others", async () => {
  const template = (id: string, name: string) => ({ id, name }) as DiaryTemplate;
  await storage.setDiaryTemplates([template('1', 'old'), template('2', 'other')]);
  await storage.upsertDiaryTemplate(template('1', 'new'));
  await storage.upsertDiaryTemplate(template('3', 'third'));
  await storage.removeDiaryTemplate('2');
  expect(await storage.getDiaryTemplates()).toEqual([template('1', 'new'), template('3', 'third')]);

  const assignment = (id: string, athlete_id: string) => ({
    id,
    athlete_id,
    start_date: '2026-01-10',
  });
  await storage.setDiaryTemplateAssignments('a', [assignment('1', 'a'), assignment('2', 'a')]);
  await storage.setDiaryTemplateAssignments('b', [assignment('3', 'b')]);
  await storage.setDiaryTemplateAssignments('a', []);
  expect(await storage.getDiaryTemplateAssignments('a')).toEqual([]);
  expect(ids(await storage.getDiaryTemplateAssignments('b'))).toEqual(['3']);
});
