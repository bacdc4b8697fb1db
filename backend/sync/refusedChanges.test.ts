/** @jest-environment node */
import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import {
  makeAthlete,
  makeAthleteAvailability,
  makeAthleteTeam,
  makeDiaryActivity,
  makeDiaryEntry,
  makeDiaryEntryShootingSession,
  makeFemaleCycle,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeTrainingPlan,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser } from '../testing/signIn';

const database = freshDatabase('SQLite');

describe('when the access to an athlete ends while a coach writes offline', () => {
  let server: Server;
  let owner: Device;
  let tablet: Device;
  let athlete: Athlete;

  beforeEach(async () => {
    server = await database.startServer();
    // Their ids are the same in each test, and nobody gets a record under the id of somebody else's.
    await server.database.deleteFrom('records').execute();
    await server.database.deleteFrom('shares').execute();
    owner = openDevice(server);
    await owner.signIn((await createUser(server, 'Jana')).email);
    athlete = makeAthlete({ notes: 'Written by the owner' });
    await owner.storage.addAthlete(athlete);
    await owner.storage.addAthleteAvailability(
      makeAthleteAvailability({ id: 'theirs', note: 'Knee surgery', ends_on: null }),
    );
    await owner.sync();
    const coach = await createUser(server, 'Petr');
    await shareItem(server, 'athlete', athlete.id, coach, 'edit');
    tablet = openDevice(server);
    await tablet.signIn(coach.email);
    await tablet.sync();
  });

  const write = (entry: Partial<DiaryEntry>) =>
    tablet.storage.addDiaryEntry({ ...makeDiaryEntry(entry), is_dirty: true });
  const endShare = () => server.database.deleteFrom('shares').execute();
  const setShare = (permission: 'view' | 'edit') =>
    server.database.updateTable('shares').set({ permission }).execute();
  const texts = () => tablet.state.refusedChanges.map(({ type, day, data }) => [type, day, data]);

  test('what was written stays on the tablet, and nothing that others wrote', async () => {
    await write({ title: 'Intervals', content: 'Strong to the end' });
    await tablet.storage.addDiaryActivity(makeDiaryActivity({ notes: '4 × 8 min' }));
    await tablet.storage.updateAthleteAvailability('theirs', { ends_on: '2026-02-01' });
    await tablet.storage.updateAthlete(athlete.id, { height: 171, lastname: 'Veselá' });
    await tablet.storage.addShootingSession(makeShootingSession({ session_date: '2026-01-11' }), [
      makeShot(),
    ]);
    await endShare();
    await tablet.sync();

    expect(await tablet.pending()).toEqual([]);
    expect(texts()).toMatchObject([
      ['diary_entry', '2026-01-10', { title: 'Intervals', content: 'Strong to the end' }],
      ['diary_activity', '2026-01-10', { notes: '4 × 8 min' }],
      ['athlete_availability', '2026-01-10', { ends_on: '2026-02-01' }],
      ['athlete', null, { height: 171 }],
      ['shooting_session', '2026-01-11', { shots: [{}] }],
    ]);
    const kept = JSON.stringify(tablet.state.refusedChanges);
    for (const text of ['Knee', 'owner', 'Klára', 'Veselá']) expect(kept).not.toContain(text);
  });

  test('new records leave the tablet when its user may only look from now on', async () => {
    await write({ id: 'new', title: 'Intervals' });
    await tablet.storage.addDiaryActivity(makeDiaryActivity({ diary_entry_id: 'new' }));
    await tablet.storage.addAthleteAvailability(makeAthleteAvailability({ id: 'mine' }));
    await tablet.storage.addShootingSession(makeShootingSession(), [makeShot()]);
    await setShare('view');
    await tablet.sync();

    const { athletes, athleteAvailabilities, diaryActivities, diaryEntries, shots } = tablet.state;
    expect(athletes).toHaveLength(1);
    expect(athleteAvailabilities.map(({ id }) => id)).toEqual(['theirs']);
    expect([diaryEntries, diaryActivities, shots]).toEqual([[], [], []]);
    expect(texts()).toEqual(
      expect.arrayContaining([
        ['diary_entry', '2026-01-10', expect.objectContaining({ title: 'Intervals' })],
      ]),
    );
    expect(await tablet.pending()).toEqual([]);
  });

  test('shots go out as a new bout once the coach may record there again', async () => {
    const known = makeShootingSession({ type: 'race', session_time: '10:15' });
    await tablet.storage.addShootingSession(known, [makeShot({ id: 'sent' })]);
    await tablet.sync();
    await setShare('view');
    const [session] = tablet.state.shootingSessions;
    const late = makeShot({ id: 'late', shot_number: 2, position_x: 33 });
    const shown = { session: session!, shots: tablet.state.shots };
    await tablet.storage.addShootingSession(session!, [...tablet.state.shots, late], shown);
    await tablet.storage.addShootingSession(
      makeShootingSession({ id: 'new', session_date: '2026-01-11' }),
      [makeShot({ id: 'of new', shooting_session_id: 'new', position_x: 44 })],
    );
    await tablet.sync();
    const [refused] = tablet.state.refusedChanges;
    expect(tablet.boutOfRefused(tablet.state, refused!)).toBeNull();
    await tablet.sendRefused(refused!);
    await tablet.sendKept();
    expect(await tablet.pending()).toEqual([]);

    await setShare('edit');
    await tablet.sync();
    await Promise.all([tablet.sendRefused(refused!), tablet.sendRefused(refused!)]);
    await Promise.all([tablet.sendKept(), tablet.sendKept()]);
    await tablet.sync();
    expect(tablet.state).toMatchObject({ refusedChanges: [], refusedShootings: [] });
    await owner.sync();
    const received = owner.state.shootingSessions.map(({ id, session_date, type }) => [
      session_date,
      type,
      ...rowsBy(owner.state.shots, 'shooting_session_id', id).map((shot) => shot.position_x),
    ]);
    expect(received.sort()).toEqual([
      ['2026-01-10', 'race', 33],
      ['2026-01-10', 'race', 50],
      ['2026-01-11', 'training', 44],
    ]);
  });

  test('a shot that was only corrected does not go out once more with the new ones', async () => {
    await tablet.storage.addShootingSession(makeShootingSession(), [makeShot({ id: 'sent' })]);
    await tablet.sync();
    const [session] = tablet.state.shootingSessions;
    const { shots } = tablet.state;
    const late = makeShot({ id: 'late', shot_number: 2, position_x: 33 });
    await tablet.storage.addShootingSession(
      session!,
      [...shots.map((shot) => ({ ...shot, position_x: 60 })), late],
      { session: session!, shots },
    );
    await endShare();
    await tablet.sync();
    await shareItem(server, 'athlete', athlete.id, tablet.state.user!, 'edit');
    await tablet.sync();
    await tablet.sendRefused(tablet.state.refusedChanges[0]!);
    await tablet.sync();
    await owner.sync();
    expect(owner.state.shots.map((shot) => shot.position_x).sort()).toEqual([33, 50]);
  });

  test('a cycle that another device leaves without its athlete is told of, and not sent for ever', async () => {
    const phone = openDevice(server);
    await phone.signIn(owner.state.user!.email);
    await phone.sync();
    await phone.storage.updateAthlete(athlete.id, { gender: 'male' });
    await phone.sync();
    await owner.storage.addFemaleCycle(makeFemaleCycle({ start_date: '2026-02-03' }));
    await owner.sync();
    expect(await owner.pending()).toEqual([]);
    expect(owner.state).toMatchObject({
      femaleCycles: [],
      refusedChanges: [{ type: 'female_cycle', data: { start_date: '2026-02-03' } }],
    });
  });

  test('who was entered in a team without success is told of, though it has no text', async () => {
    await tablet.storage.addTeam(makeTeam({ id: 'own' }));
    await tablet.storage.addAthleteTeam(makeAthleteTeam({ team_id: 'own' }));
    await write({ title: 'Race' });
    await tablet.storage.addDiaryEntryShootingSession(makeDiaryEntryShootingSession());
    await endShare();
    for (let run = 1; run <= 4; run += 1) await tablet.sync();
    expect(texts().map(([type]) => type)).toEqual(['athlete_team', 'diary_entry']);
  });

  test('a plan that got a new owner meanwhile leaves what its former one wrote on the tablet', async () => {
    const plan = makeTrainingPlan({ user_id: tablet.state.user!.id, weeks: [] });
    await tablet.storage.addTrainingPlan(plan);
    await tablet.sync();
    const { database } = server;
    const ofOwner = { owner_id: owner.state.user!.id, changed_at: new Date().toISOString() };
    await database
      .updateTable('records')
      .set(ofOwner)
      .where('type', '=', 'training_plan')
      .execute();
    await tablet.storage.updateTrainingPlan(plan.id, { status: 'paused', name: 'Until the race' });
    await tablet.sync();
    expect(texts()).toMatchObject([['training_plan', plan.start_date, { name: 'Until the race' }]]);
    await owner.sync();
    for (const { state } of [owner, tablet]) {
      expect(state.trainingPlans).toMatchObject([{ name: plan.name, status: 'paused' }]);
    }
    await tablet.storage.updateTrainingPlan(plan.id, { status: 'active' });
    await tablet.sync();
    expect(texts()).toHaveLength(1);
  });

  test('the texts are there after the next start, until the user deletes them', async () => {
    for (const id of ['one', 'other']) await write({ id, title: id });
    await endShare();
    await tablet.sync();
    tablet.appStore.setState({ refusedChanges: [] });
    await tablet.loadStoredData();
    const [first] = tablet.state.refusedChanges;
    expect(texts()).toMatchObject([['diary_entry', '2026-01-10', { title: 'one' }], {}]);
    await tablet.storage.markRefusedChangesRead();
    await tablet.storage.deleteRefusedChange(first!);
    expect(tablet.state.refusedChanges).toMatchObject([{ data: { title: 'other' }, isRead: true }]);
  });
});
