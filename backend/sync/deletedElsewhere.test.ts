/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { canKeepBoth } from '@/server/sync/keepBoth';
import {
  makeDiaryActivity,
  makeDiaryEntry,
  makeEvent,
  makeEventAthlete,
  makePlanCompletion,
  makePlannedSession,
  makeShootingSession,
  makeShot,
  makeTrainingPlan,
  makeTrainingWeek,
  makeZeroingCell,
  makeZeroingGroup,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { connectAthlete } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');
const newId = () => ({ id: randomUUID(), is_dirty: true, synced_at: null, revision: undefined });

describe('a record that another device has deleted', () => {
  let server: Server;
  let phone: Device;
  let tablet: Device;
  let athlete_id: string;
  let own: { athlete_id: string; user_id: string };

  beforeAll(async () => {
    server = await database.startServer();
  });

  beforeEach(async () => {
    const coach = await createUser(server, 'Jana');
    athlete_id = randomUUID();
    own = { athlete_id, user_id: coach.id };
    await (await signIn(server, coach)).sync({ athletes: [{ id: athlete_id, firstname: 'Eva' }] });
    [phone, tablet] = [openDevice(server), openDevice(server)];
    for (const device of [phone, tablet]) {
      await device.signIn(coach.email);
      await device.sync();
    }
  });

  const settle = async (strategy: 'keep_local' | 'keep_server') => {
    const { conflicts } = await phone.syncManager.forceSync();
    expect(conflicts).toMatchObject([{ reason: 'deleted' }]);
    expect(await phone.syncService.resolveConflict(conflicts[0]!, strategy)).toEqual({
      success: true,
    });
    for (const device of [phone, tablet]) {
      expect(await device.syncManager.forceSync()).toEqual({ success: true, conflicts: [] });
      expect(await device.pending()).toEqual([]);
    }
  };

  async function makeEntry() {
    const entry = makeDiaryEntry({ ...newId(), ...own });
    const activity = makeDiaryActivity({ ...newId(), diary_entry_id: entry.id, notes: '4 × 8' });
    await phone.storage.addRecord('diaryEntries', entry);
    await phone.storage.addRecord('diaryActivities', activity);
    for (const device of [phone, tablet]) await device.sync();
    await tablet.apiClient.createDiaryEntryComment(entry.id, 'Well done');
    await tablet.storage.deleteDiaryEntry(entry.id);
    await tablet.sync();
    return { entry, activity };
  }

  /** Of a planned session, whose log tells of it. */
  async function makeLoggedEntry() {
    const [session, week, plan, entry] = [newId(), newId(), newId(), newId()];
    const plannedSessions = [makePlannedSession({ ...session, training_week_id: week.id })];
    const weeks = [makeTrainingWeek({ ...week, training_plan_id: plan.id, plannedSessions })];
    await phone.storage.addRecord('trainingPlans', makeTrainingPlan({ ...plan, ...own, weeks }));
    await phone.storage.addRecord('diaryEntries', makeDiaryEntry({ ...entry, ...own }));
    const link = { planned_session_id: session.id, diary_entry_id: entry.id };
    await phone.storage.addRecord('planCompletions', makePlanCompletion({ ...newId(), ...link }));
    for (const device of [phone, tablet]) await device.sync();
    return entry;
  }

  /** Done, whatever became of the entry; and told by it where it stayed. */
  function expectLogged(entries: readonly string[]) {
    for (const { state } of [phone, tablet]) {
      expect(state.diaryEntries.map(({ title }) => title)).toEqual(entries);
      const diary_entry_id = state.diaryEntries[0]?.id ?? null;
      expect(state.planCompletions).toMatchObject([{ status: 'completed', diary_entry_id }]);
    }
  }

  test('goes on in a new diary entry with its activities and comments', async () => {
    const { entry, activity } = await makeEntry();
    await phone.storage.updateDiaryEntry(entry.id, { title: 'Hills' });
    await phone.storage.updateDiaryActivity(activity.id, { distance_km: 21 });
    await settle('keep_local');
    for (const { state } of [phone, tablet]) {
      expect(state.diaryEntries).toMatchObject([{ title: 'Hills' }]);
      const { id } = state.diaryEntries[0]!;
      expect(state.diaryActivities).toMatchObject([
        { diary_entry_id: id, notes: '4 × 8', distance_km: 21 },
      ]);
      const comments = await phone.apiClient.getDiaryEntryComments(id);
      expect(comments.data).toMatchObject([{ body: 'Well done' }]);
    }
  });

  test('comes back whole after it was deleted here, where an older app asks for both versions', async () => {
    const entry = makeDiaryEntry({ ...newId(), ...own });
    await phone.storage.addRecord('diaryEntries', entry);
    const activity = makeDiaryActivity({ ...newId(), diary_entry_id: entry.id });
    await phone.storage.addRecord('diaryActivities', activity);
    for (const device of [phone, tablet]) await device.sync();
    await tablet.storage.updateDiaryEntry(entry.id, { title: 'Hills' });
    await tablet.sync();
    await phone.storage.deleteDiaryEntry(entry.id);
    const [conflict] = (await phone.sync()).conflicts;
    expect(canKeepBoth(conflict!)).toBe(false);
    await phone.syncService.resolveConflict(conflict!, 'keep_both');
    for (const device of [phone, tablet]) {
      expect(await device.sync()).toEqual({ success: true, conflicts: [] });
      expect(device.state).toMatchObject({
        diaryEntries: [{ id: entry.id, title: 'Hills' }],
        diaryActivities: [{ id: activity.id }],
      });
    }
  });

  test('goes with all that belongs to it when the user agrees', async () => {
    const { entry, activity } = await makeEntry();
    await phone.storage.updateDiaryEntry(entry.id, { title: 'Hills' });
    await phone.storage.updateDiaryActivity(activity.id, { distance_km: 21 });
    await settle('keep_server');
    for (const { state } of [phone, tablet]) {
      expect(state).toMatchObject({ diaryEntries: [], diaryActivities: [], refusedChanges: [] });
    }
  });

  test('goes on with its shots also when it left the device before its edit was sent', async () => {
    const session = makeShootingSession({ ...newId(), ...own, event_id: null });
    const shot = makeShot({ ...newId(), shooting_session_id: session.id });
    await phone.storage.addShootingSession(session, [shot]);
    for (const device of [phone, tablet]) await device.sync();
    await tablet.storage.deleteShootingSession(session.id);
    await tablet.sync();
    // One after the other: the first answer tells of the delete.
    Object.assign(phone.syncConfig, { maxBatchSize: 1 });
    await phone.storage.updateAthlete(athlete_id, { notes: 'Calm.' });
    const shown = { session: phone.state.shootingSessions[0]!, shots: phone.state.shots };
    const edited = { ...shown.session, notes: 'Windy.' };
    await phone.storage.addShootingSession(edited, shown.shots, shown);
    await settle('keep_local');
    for (const { state } of [phone, tablet]) {
      expect(state.shootingSessions).toMatchObject([{ notes: 'Windy.' }]);
      expect(state.shots).toMatchObject([
        { id: shot.id, shooting_session_id: state.shootingSessions[0]!.id },
      ]);
    }
  });

  test('goes on in a new plan with its logs, and in a new shooting with its shots', async () => {
    const [session, week, plan] = [newId(), newId(), newId()];
    const plannedSessions = [makePlannedSession({ ...session, training_week_id: week.id })];
    const weeks = [makeTrainingWeek({ ...week, training_plan_id: plan.id, plannedSessions })];
    await phone.storage.addRecord('trainingPlans', makeTrainingPlan({ ...plan, ...own, weeks }));
    const log = makePlanCompletion({ ...newId(), planned_session_id: session.id, notes: 'Icy' });
    await phone.storage.addRecord('planCompletions', log);
    for (const device of [phone, tablet]) await device.sync();
    await tablet.storage.deleteTrainingPlan(plan.id);
    await tablet.sync();
    await phone.storage.updateTrainingPlan(plan.id, { name: 'Spring' });
    await settle('keep_local');
    for (const { state } of [phone, tablet]) {
      expect(state.trainingPlans).toMatchObject([{ name: 'Spring' }]);
      const { id } = state.trainingPlans[0]!.weeks![0]!.plannedSessions![0]!;
      expect(state.planCompletions).toMatchObject([{ planned_session_id: id, notes: 'Icy' }]);
    }

    const shooting = makeShootingSession({ ...newId(), ...own });
    const shots = [makeShot({ ...newId(), shooting_session_id: shooting.id })];
    await phone.storage.addShootingSession(shooting, shots);
    for (const device of [phone, tablet]) await device.sync();
    await tablet.storage.deleteShootingSession(shooting.id);
    await tablet.sync();
    await phone.storage.addShootingSession({ ...shooting, notes: 'Windy' }, shots);
    await settle('keep_local');
    for (const { state } of [phone, tablet]) {
      expect(state.shootingSessions).toMatchObject([{ notes: 'Windy' }]);
      expect(state.shots).toMatchObject([{ shooting_session_id: state.shootingSessions[0]!.id }]);
    }
  });

  test.each([
    { strategy: 'keep_local' as const, entries: ['Hills'] },
    { strategy: 'keep_server' as const, entries: [] },
  ])(
    'the planned session that a diary entry told of follows what is decided: $strategy',
    async (given) => {
      const entry = await makeLoggedEntry();
      await tablet.deleteEntry(entry.id);
      await tablet.sync();
      await phone.storage.updateDiaryEntry(entry.id, { title: 'Hills' });
      await settle(given.strategy);
      expectLogged(given.entries);
    },
  );

  test.each([
    { strategy: 'keep_server' as const, entries: ['Hills'] },
    { strategy: 'keep_local' as const, entries: [] },
  ])(
    'a planned session keeps its diary entry when a delete meets an edit, unless it stands: $strategy',
    async ({ strategy, entries }) => {
      const entry = await makeLoggedEntry();
      phone.faults.isOffline = true;
      await phone.deleteEntry(entry.id);
      phone.faults.isOffline = false;
      await tablet.storage.updateDiaryEntry(entry.id, { title: 'Hills' });
      await tablet.sync();
      const { conflicts } = await phone.syncManager.forceSync();
      expect(conflicts).toMatchObject([{ type: 'diary_entry', id: entry.id }]);
      await phone.syncService.resolveConflict(conflicts[0]!, strategy);
      for (const device of [phone, tablet, phone]) await device.syncManager.forceSync();
      expectLogged(entries);
    },
  );

  test('a log of a session that left the plan is missed only where no diary entry tells it', async () => {
    const [run, swim, week, plan, entry] = [newId(), newId(), newId(), newId(), newId()];
    const plannedSessions = [run, swim].map((session) =>
      makePlannedSession({ ...session, training_week_id: week.id }),
    );
    const weeks = [makeTrainingWeek({ ...week, training_plan_id: plan.id, plannedSessions })];
    await tablet.storage.addRecord('trainingPlans', makeTrainingPlan({ ...plan, ...own, weeks }));
    for (const device of [tablet, phone]) await device.sync();
    await tablet.storage.updateTrainingPlan(plan.id, {
      weeks: [{ ...weeks[0]!, plannedSessions: [] }],
    });
    await tablet.sync();
    const log = (fields: Parameters<typeof makePlanCompletion>[0]) =>
      phone.storage.addRecord('planCompletions', makePlanCompletion({ ...newId(), ...fields }));
    await phone.storage.addRecord('diaryEntries', makeDiaryEntry({ ...entry, ...own }));
    await phone.storage.addRecord(
      'diaryActivities',
      makeDiaryActivity({ ...newId(), diary_entry_id: entry.id, notes: 'Icy' }),
    );
    await log({ planned_session_id: run.id, diary_entry_id: entry.id, notes: 'Icy' });
    await log({ planned_session_id: swim.id, status: 'skipped', notes: 'The pool was closed' });
    await phone.syncManager.forceSync();
    await phone.syncManager.forceSync();
    expect(await phone.pending()).toEqual([]);
    expect(phone.state.diaryActivities).toMatchObject([{ notes: 'Icy' }]);
    expect(phone.state.refusedChanges).toMatchObject([{ data: { notes: 'The pool was closed' } }]);
  });

  test('is asked about when only what belongs to it was changed', async () => {
    const { activity } = await makeEntry();
    await phone.storage.updateDiaryActivity(activity.id, { notes: 'Stiff legs' });
    await settle('keep_local');
    for (const { state } of [phone, tablet]) {
      const [{ id: diary_entry_id }] = state.diaryEntries as unknown as [{ id: string }];
      expect(state.diaryActivities).toMatchObject([{ diary_entry_id, notes: 'Stiff legs' }]);
    }
  });

  test('goes on as the athlete’s when she has written in what her coach had made', async () => {
    const eva = await createUser(server, 'Eva');
    await connectAthlete(server, athlete_id, eva);
    const entry = makeDiaryEntry({ ...newId(), ...own, visibility: 'coach' });
    await tablet.storage.addRecord('diaryEntries', entry);
    await tablet.sync();
    await tablet.apiClient.createDiaryEntryComment(entry.id, 'How was it?');
    phone = openDevice(server);
    await phone.signIn(eva.email);
    await phone.sync();
    await phone.storage.updateDiaryEntry(entry.id, { content: 'Great legs' });
    await tablet.storage.deleteDiaryEntry(entry.id);
    await tablet.sync();
    await settle('keep_local');
    for (const { state } of [phone, tablet]) {
      expect(state.diaryEntries).toMatchObject([{ content: 'Great legs', user_id: eva.id }]);
    }
    const comments = await phone.apiClient.getDiaryEntryComments(phone.state.diaryEntries[0]!.id);
    expect(comments.data).toMatchObject([{ body: 'How was it?' }]);
  });

  test('leaves the text to whoever wrote it where it can’t be made anew', async () => {
    const [event, entry, group, cell] = [newId(), newId(), newId(), newId()];
    await phone.storage.addEvent(makeEvent(event));
    const ofEvent = { event_id: event.id };
    await phone.storage.addEventAthlete(makeEventAthlete({ ...entry, ...ofEvent, athlete_id }));
    await phone.storage.addZeroingGroup(makeZeroingGroup({ ...group, ...ofEvent }));
    for (const device of [phone, tablet]) await device.sync();
    await tablet.storage.deleteEvent(event.id);
    await tablet.storage.deleteAthlete(athlete_id);
    await tablet.sync();
    await phone.storage.updateEventAthlete(entry.id, { notes: 'Starts late' });
    await phone.storage.addZeroingCell(makeZeroingCell({ ...cell, zeroing_group_id: group.id }));
    await phone.storage.updateAthlete(athlete_id, { notes: 'Likes the cold' });
    for (let run = 0; run < 5; run += 1) {
      expect(await phone.syncManager.forceSync()).toEqual({ success: true, conflicts: [] });
    }
    expect(await phone.pending()).toEqual([]);
    const texts = phone.state.refusedChanges.flatMap(({ data }) => data.notes ?? []);
    expect(texts.sort()).toEqual(['Likes the cold', 'Starts late']);
    expect(phone.state).toMatchObject({ athletes: [], events: [], zeroingCells: [] });
  });
});
