import { waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { RecorderRoute } from '@/shared/routes';
import {
  makeAthlete,
  makeEquipment,
  makeEvent,
  makeEventAthlete,
  makeShootingSession,
  makeShot,
  makeUser,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import type { ShootingSession } from '../../model/shootingSession';
import type { Shot } from '../../model/shot';
import { Recorder } from './Recorder';

const klara = makeAthlete();
const petr = makeAthlete({ id: 'petr', firstname: 'Petr' });
const morning = makeShootingSession({ id: 'morning', session_time: '09:05', user_id: 'other' });
const shotOf = (session: ShootingSession, number = 1, fields: Partial<Shot> = {}) =>
  makeShot({
    id: `${session.id}-${number}`,
    shooting_session_id: session.id,
    shot_number: number,
    ...fields,
  });

let recorder: Recorder;

/** As records that the server knows. */
async function store(sessions: ShootingSession[], shots: Shot[]) {
  await storage.transaction({ shootingSessions: sessions, shots });
}

async function open(route: RecorderRoute = { athleteId: klara.id }) {
  recorder = new Recorder(route);
  await recorder.start();
}

beforeEach(async () => {
  await startAnew();
  appStore.setState({ user: makeUser(), athletes: [klara, petr] });
  await store([], []);
});
afterEach(async () => {
  await recorder.close();
  jest.restoreAllMocks();
});

const stored = () => storage.getShootingSessions();
const storedShots = async (id: string) =>
  (await storage.getShots()).filter((shot) => shot.shooting_session_id === id);
const shown = () =>
  recorder.state.getState().targets.map(({ time, shots }) => `${time} ${shots.length}`);
const sessionOf = (shot: Shot) =>
  appStore.getState().shootingSessions.find(({ id }) => id === shot.shooting_session_id);
const queued = async () => (await storage.getPendingChanges()).map(({ id }) => id);

test('taps in a row are all there at once, and saved as one session', async () => {
  await open({ athleteId: klara.id, sessionType: 'race' });
  for (const x of [40, 50, 60, -90]) recorder.addShot(x, 50);
  expect(recorder.current.shots.map((shot) => shot.position_x)).toEqual([40, 50, 60, -50]);
  expect(await recorder.saveImmediately()).toBe(true);
  const [session] = await stored();
  expect(session).toMatchObject({ athlete_id: klara.id, type: 'race', user_id: makeUser().id });
  expect(await storedShots(session!.id)).toHaveLength(4);
  expect(recorder.state.getState().saveState).toBe('saved');
});

test('targets of one minute keep their order, however the storage lists them', async () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 10, 9), doNotFake: ['setTimeout', 'setImmediate'] });
  await open();
  for (const count of [3, 1, 2]) {
    for (let shot = 0; shot < count; shot++) recorder.addShot(50, 50);
    await recorder.saveImmediately();
    jest.advanceTimersByTime(5000);
    recorder.addTarget();
  }
  await recorder.close();
  const [first, ...others] = await stored();
  await storage.setShootingSessions([...others, first!]);
  await open();
  jest.useRealTimers();
  expect(shown()).toEqual(['09:00 3', '09:00 1', '09:00 2', '09:00 0']);
});

test('a target that waited overnight for its first shot has a time of that morning', async () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 9, 18), doNotFake: ['setTimeout', 'setImmediate'] });
  await open();
  jest.setSystemTime(new Date(2026, 0, 10, 9));
  recorder.addShot(50, 50);
  recorder.addTarget();
  jest.setSystemTime(new Date(2026, 0, 11, 8));
  recorder.setTargetTime('17:30');
  recorder.addShot(50, 50);
  await recorder.saveImmediately();
  jest.useRealTimers();
  const times = (await stored()).map((session) => [session.session_date, session.session_time]);
  expect(times.sort()).toEqual([
    ['2026-01-10', '09:00'],
    ['2026-01-11', '17:30'],
  ]);
});

test('every day begins prone, as a training, whoever is first and wherever the recorder was left', async () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 11, 9), doNotFake: ['setTimeout', 'setImmediate'] });
  const yesterday = { ...morning, session_date: '2026-01-10', type: 'race' as const };
  const his = { ...yesterday, id: 'his', athlete_id: 'petr' };
  const standing = { stance: 'standing' } as const;
  await store([yesterday, his], [shotOf(yesterday, 1, standing), shotOf(his, 1, standing)]);
  const looks: string[] = [];
  const look = () => looks.push(`${recorder.current.type} ${recorder.current.stance}`);
  await open({ sessionId: 'morning' });
  recorder.switchAthlete('petr', 'switch');
  look();
  await open();
  look();
  recorder.setType('zeroing');
  recorder.setStance('standing');
  recorder.addShot(50, 50);
  recorder.addTarget();
  look();
  jest.setSystemTime(new Date(2026, 0, 12, 9));
  recorder.addTarget();
  look();
  recorder.setStance('standing');
  jest.setSystemTime(new Date(2026, 0, 13, 9));
  const hidden = jest.spyOn(document, 'hidden', 'get');
  for (const isHidden of [true, false]) {
    hidden.mockReturnValue(isHidden);
    document.dispatchEvent(new Event('visibilitychange'));
  }
  look();
  recorder.addShot(50, 50);
  expect(recorder.current.date).toBe('2026-01-13');
  jest.useRealTimers();
  expect(looks).toEqual([
    'training prone',
    'training prone',
    'zeroing standing',
    'training prone',
    'training prone',
  ]);
});

test('what is tapped during a save is saved as well', async () => {
  await open();
  recorder.addShot(50, 50);
  const saving = recorder.saveImmediately();
  recorder.addShot(60, 50);
  await saving;
  expect(await storage.getShots()).toHaveLength(2);
});

test('each shot is stored when it falls, and no session without one is kept', async () => {
  jest.useFakeTimers();
  await open();
  for (const count of [1, 2]) {
    recorder.addShot(40 + count, 50);
    await jest.advanceTimersByTimeAsync(100);
    expect(await storage.getShots()).toHaveLength(count);
    // The header waits for the end of the series.
    expect(recorder.state.getState().saveState).toBe('saving');
  }
  await jest.advanceTimersByTimeAsync(1000);
  expect(recorder.state.getState().saveState).toBe('saved');

  recorder.undoLastTouch();
  recorder.undoLastTouch();
  await jest.advanceTimersByTimeAsync(100);
  // Before the list closes: the phone may end the app at any time.
  expect(await stored()).toEqual([]);
  jest.useRealTimers();
  recorder.addShot(50, 50);
  recorder.removeShot(recorder.current.shots[0]!.id);
  recorder.undoLastTouch();
  await recorder.saveImmediately();
  expect(await storage.getShots()).toHaveLength(1);
});

test('what falls while an emptied session goes begins the next one, and a removed shot finds it', async () => {
  await open();
  recorder.setWind(2);
  recorder.addShot(40, 50);
  await recorder.saveImmediately();
  recorder.removeShot(recorder.current.shots[0]!.id);
  const saving = recorder.saveImmediately();
  recorder.addShot(50, 50);
  await saving;
  expect(await storage.getShots()).toHaveLength(1);
  recorder.undoLastTouch();
  await recorder.saveImmediately();
  expect(await stored()).toEqual([]);
  recorder.undoLastTouch();
  await recorder.saveImmediately();
  const [session] = await stored();
  expect(session).toMatchObject({ wind: 2 });
  expect(await storedShots(session!.id)).toMatchObject([{ position_x: 40 }]);
});

test.each([
  { name: 'a colleague began', fields: { user_id: 'other' } },
  { name: 'has a note', fields: { user_id: makeUser().id, notes: 'New barrel' } },
])('a session that $name stays without its shots', async ({ fields }) => {
  await store([{ ...morning, ...fields }], [shotOf(morning)]);
  await open({ sessionId: 'morning' });
  recorder.undoLastTouch();
  await recorder.close();
  expect(await stored()).toMatchObject([{ id: 'morning' }]);
  expect(await storage.getShots()).toEqual([]);
});

test('a note and the weather outlast that nothing was shot yet', async () => {
  await open();
  const weather = { temperature: -10, conditions: 'snow' } as const;
  recorder.setTargetWeather(weather);
  await recorder.close();
  expect(await stored()).toEqual([]);

  await open();
  recorder.setTargetWeather(weather);
  recorder.setNotes('Wind from the left');
  await recorder.close();
  const [session] = await stored();
  await open({ sessionId: session!.id });
  expect(recorder.notesOf(session!.id)).toBe('Wind from the left');
  expect(recorder.current).toMatchObject({ shots: [], weather });
});

test('undo brings back a shot that was just deleted, as another one, and else takes the last', async () => {
  await open();
  for (const x of [40, 50, 60]) recorder.addShot(x, 50);
  const places = () => recorder.current.shots.map((shot) => shot.position_x);
  const deleted = recorder.current.shots[1]!.id;
  recorder.removeShot(deleted);
  await recorder.saveImmediately();
  recorder.undoLastTouch();
  expect(places()).toEqual([40, 50, 60]);
  await recorder.saveImmediately();
  const ids = (await storage.getShots()).map(({ id }) => id);
  expect(ids).toHaveLength(3);
  expect(ids).not.toContain(deleted);
  recorder.undoLastTouch();
  expect(places()).toEqual([40, 50]);

  recorder.removeShot(recorder.current.shots[0]!.id);
  recorder.addShot(70, 50);
  recorder.undoLastTouch();
  expect(places()).toEqual([50]);
  recorder.undoLastTouch();
  expect(places()).toEqual([40, 50]);
});

test('undo takes back a touch of the board or a move with its lap, and leaves the shots', async () => {
  await open();
  recorder.startTimer(0);
  recorder.addShot(40, 50, 4000);
  recorder.addShot(50, 50, 7000);
  const shot = recorder.current;
  recorder.moveShot(shot.shots[0]!.id, 80, 80);
  recorder.toggleBoard(1, 9000);
  recorder.setWind(2);
  await recorder.saveImmediately();
  recorder.undoLastTouch();
  recorder.undoLastTouch();
  expect(recorder.current).toMatchObject({ splits: shot.splits, dryFireHits: undefined });
  expect(recorder.current.shots.map(({ position_x }) => position_x)).toEqual([40, 50]);
  await recorder.saveImmediately();
  expect(await stored()).toMatchObject([{ dry_fire_results: null, wind: 2 }]);
  recorder.removeShot(shot.shots[0]!.id);
  recorder.setWind(3);
  recorder.undoLastTouch();
  expect(recorder.current.splits).toMatchObject([{ total: 4000 }, { total: 7000 }]);
});

test('a slot that is tapped back beside shots leaves no board of five misses', async () => {
  await open();
  recorder.toggleBoard(2);
  recorder.toggleBoard(2);
  expect(recorder.current.dryFireHits).toEqual([false, false, false, false, false]);
  recorder.addShot(50, 50);
  recorder.toggleBoard(2);
  recorder.toggleBoard(2);
  expect(recorder.current.dryFireHits).toBeUndefined();
  recorder.undoLastTouch();
  expect(recorder.current.dryFireHits).toEqual([false, false, true, false, false]);
});

test('a shot that came back can be undone further, and takes no other one with it', async () => {
  await open();
  for (const x of [40, 50]) recorder.addShot(x, 50);
  const [moved] = recorder.current.shots;
  recorder.moveShot(moved!.id, 80, 80);
  recorder.removeShot(moved!.id);
  for (const places of [[80, 50], [40, 50], [40], []]) {
    recorder.undoLastTouch();
    expect(recorder.current.shots.map((shot) => shot.position_x)).toEqual(places);
  }
});

test('who may only look sees the last target with shots, also when it comes later', async () => {
  const ida = makeAthlete({
    id: 'ida',
    user_id: 'other',
    is_shared: true,
    shared_permission: 'view',
  });
  appStore.setState({ athletes: [ida] });
  await open({ athleteId: 'ida' });
  expect(shown()).toEqual([expect.stringMatching(/ 0$/)]);
  const noon = makeShootingSession({ id: 'noon', session_time: '12:00', athlete_id: 'ida' });
  await store([{ ...morning, athlete_id: 'ida' }, noon], [shotOf(morning), shotOf(noon)]);
  expect(shown()).toEqual(['09:05 1', '12:00 1']);
  expect(recorder.current.sessionId).toBe('noon');
});

test('only edited sessions are written, and only in what was edited', async () => {
  const fog = { ...morning, weather_conditions: 'fog', wind: null, event_id: null };
  const other = makeShootingSession({ id: 'other', session_time: null });
  await store([fog, other], [shotOf(fog), shotOf(other)]);
  await open({ sessionId: 'morning' });
  recorder.addShot(60, 50);
  await recorder.saveImmediately();
  expect(await queued()).toEqual(['morning']);
  const { is_dirty, synced_at, updated_at, ...kept } = fog;
  expect((await stored())[0]).toMatchObject(kept);
  expect((await stored())[1]).toEqual(other);

  await recorder.saveImmediately();
  recorder.undoLastTouch();
  await recorder.saveImmediately();
  expect((await storage.getDeletedShots()).map(({ id }) => id)).toHaveLength(1);
});

test('a setting changed on a later target holds for the whole session', async () => {
  await store([morning], [shotOf(morning), shotOf(morning, 2, { target_number: 2 })]);
  await open({ sessionId: 'morning' });
  recorder.selectTarget(1);
  recorder.setType('zeroing');
  recorder.stepCorrection('vertical', -1);
  recorder.stepCorrection('vertical', -1);
  recorder.setWind(3);
  recorder.setTargetWeather({ temperature: 0, conditions: null });
  await recorder.saveImmediately();
  expect((await stored())[0]).toMatchObject({
    type: 'zeroing',
    correction_vertical: -2,
    wind: 3,
    weather_conditions: '{"temperature":0,"conditions":null}',
  });
  expect((await storage.getShots()).map((shot) => shot.wind_vertical)).toEqual([-2, -2]);
});

describe('while another device records, too', () => {
  /** As a merge of the server's answer. */
  async function receive(session: ShootingSession, shots: Shot[]) {
    await store([session], shots);
  }

  test('untouched targets follow it', async () => {
    await store([morning], [shotOf(morning)]);
    await open();
    expect(shown()).toEqual(['09:05 1', expect.stringMatching(/ 0$/)]);
    await receive(morning, [shotOf(morning), shotOf(morning, 2)]);
    expect(shown()[0]).toBe('09:05 2');
    expect(recorder.state.getState().currentTargetIndex).toBe(1);
  });

  test('edited ones stay, and the server learns from which state they stem', async () => {
    await store([{ ...morning, revision: 4 }], [shotOf(morning)]);
    await open({ sessionId: 'morning' });
    recorder.addShot(60, 50);
    await receive({ ...morning, revision: 7 }, [shotOf(morning), shotOf(morning, 2)]);
    expect(shown()).toEqual(['09:05 2']);
    await recorder.saveImmediately();
    expect((await stored())[0]!.revision).toBe(4);
  });

  test("the server's receipt is no edit of another device", async () => {
    await store([{ ...morning, revision: 4 }], [shotOf(morning)]);
    await open({ sessionId: 'morning' });
    recorder.addShot(60, 50);
    await recorder.saveImmediately();
    const [session] = await stored();
    await receive(
      { ...session!, revision: 5, is_dirty: false, synced_at: 'now' },
      await storage.getShots(),
    );
    recorder.addShot(70, 50);
    await recorder.saveImmediately();
    expect((await stored())[0]!.revision).toBe(5);
  });

  test('the target in sight stays when its last shot is removed there', async () => {
    await store([morning], [shotOf(morning)]);
    await open({ sessionId: 'morning' });
    recorder.addTarget();
    recorder.selectTarget(0);
    await receive(morning, []);
    expect(recorder.current).toMatchObject({ sessionId: 'morning', shots: [] });
  });

  test.each([
    { taps: 0, shots: 2 },
    { taps: 1, shots: 3 },
  ])(
    'the target in sight, with $taps unsaved taps, follows its shots into another session',
    async ({ taps, shots }) => {
      const other = makeShootingSession({ id: 'other', session_time: '08:00' });
      const both = [shotOf(morning), shotOf(morning, 2)];
      await store([other, morning], [shotOf(other), ...both]);
      await open({ sessionId: 'morning' });
      for (let tap = 0; tap < taps; tap += 1) recorder.addShot(60, 50);
      const next = { ...morning, id: 'next' };
      await store(
        [other, next],
        [shotOf(other), ...both.map((shot) => ({ ...shot, shooting_session_id: 'next' }))],
      );
      expect(recorder.current.sessionId).toBe('next');
      expect(recorder.current.shots).toHaveLength(shots);
      await recorder.saveImmediately();
      expect(await storedShots('next')).toHaveLength(shots);
      expect(await stored()).toHaveLength(2);
    },
  );

  test.each([
    { what: 'moved to another athlete', left: [{ ...morning, athlete_id: petr.id }] },
    { what: 'deleted', left: [] },
  ])(
    'once the target in sight is $what there, the next shot falls on no other',
    async ({ left }) => {
      const earlier = makeShootingSession({ id: 'earlier', session_time: '08:00' });
      const shots = [shotOf(earlier), shotOf(morning, 1, { stance: 'standing' })];
      await store([earlier, { ...morning, stance: 'standing' }], shots);
      await open({ sessionId: 'morning' });
      await store([earlier, ...left], left.length > 0 ? shots : [shots[0]!]);
      expect(recorder.current).toMatchObject({ shots: [], stance: 'standing' });
      recorder.addShot(60, 50);
      await recorder.saveImmediately();
      expect(await storedShots('earlier')).toHaveLength(1);
      expect(await stored()).toHaveLength(2 + left.length);
    },
  );

  test('taps on a session that was deleted there go on as a new one', async () => {
    await store([morning], [shotOf(morning)]);
    await open({ sessionId: 'morning' });
    recorder.addShot(60, 50);
    await store([], []);
    expect(shown()).toEqual(['09:05 2']);
    await recorder.saveImmediately();
    const [session] = await stored();
    expect(session!.id).not.toBe('morning');
    expect((await storedShots(session!.id)).map(({ id }) => id)).not.toContain('morning-1');
  });
});

test('a shot taken back during a save does not make it fail', async () => {
  await open();
  recorder.addShot(50, 50);
  recorder.addTarget();
  recorder.addShot(50, 50);
  const saving = recorder.saveImmediately();
  await Promise.resolve();
  recorder.undoLastTouch();
  expect(await saving).toBe(true);
  expect(await storage.getShots()).toHaveLength(1);
});

test('nothing is called saved while an edit still waits', async () => {
  await open();
  const saveState = () => recorder.state.getState().saveState;
  recorder.addShot(50, 50);
  await recorder.saveImmediately();
  expect(saveState()).toBe('saved');
  recorder.addShot(60, 50);
  expect(saveState()).toBe('saving');
  await recorder.saveImmediately();
  expect(saveState()).toBe('saved');
});

test('a bout is called saved, too, when the phone’s clock is set back meanwhile', async () => {
  await open();
  recorder.addShot(50, 50);
  const now = Date.now();
  jest.spyOn(Date, 'now').mockImplementation(() => now - 3_600_000);
  await waitFor(() => expect(recorder.state.getState().saveState).toBe('saved'), { timeout: 5000 });
  jest.mocked(Date.now).mockRestore();
});

test('a save that another device’s change overtakes names the state it knew', async () => {
  await store([{ ...morning, revision: 4 }], [shotOf(morning)]);
  await open({ sessionId: 'morning' });
  recorder.addShot(60, 50);
  const saving = recorder.saveImmediately();
  await storage.setShootingSessions([{ ...morning, revision: 7 }]);
  recorder.addShot(70, 50);
  await saving;
  expect((await stored())[0]!.revision).toBe(4);
});

test('what was given up is no longer on the screen', async () => {
  await store([morning], [shotOf(morning)]);
  await open();
  recorder.addShot(50, 50);
  recorder.selectTarget(0);
  recorder.addShot(60, 50);
  jest.spyOn(storage, 'addShootingSession').mockRejectedValue(new Error('full'));
  expect(await recorder.saveImmediately()).toBe(false);
  recorder.discardEdits();
  expect(shown()).toEqual(['09:05 1', expect.stringMatching(/ 0$/)]);
  expect(recorder.state.getState().saveState).toBe('idle');
});

test('a failed save keeps everything for the next one', async () => {
  await open();
  recorder.addShot(50, 50);
  const write = jest.spyOn(storage, 'addShootingSession').mockRejectedValueOnce(new Error('full'));
  expect(await recorder.saveImmediately()).toBe(false);
  expect(recorder.state.getState().saveState).toBe('error');
  expect(appStore.getState().shootingSessions).toEqual([]);
  expect(await recorder.saveImmediately()).toBe(true);
  expect(write).toHaveBeenCalledTimes(2);
  expect(await storage.getShots()).toHaveLength(1);
});

describe('a change of athlete', () => {
  test('leaves shots of yesterday under yesterday', async () => {
    jest.useFakeTimers({
      now: new Date(2026, 0, 9, 17),
      doNotFake: ['setTimeout', 'setImmediate'],
    });
    await open({});
    recorder.addShot(50, 50);
    jest.setSystemTime(new Date(2026, 0, 10, 9));
    recorder.switchAthlete('petr', 'switch');
    await recorder.saveImmediately();
    jest.useRealTimers();
    expect((await stored())[0]).toMatchObject({ session_date: '2026-01-09' });
  });

  test('gives the first one chosen what was recorded before', async () => {
    await store([{ ...morning, athlete_id: 'petr' }], [shotOf(morning)]);
    await open({});
    recorder.addShot(50, 50);
    recorder.toggleBoard(2);
    recorder.setNotes('Cold hands');
    expect(recorder.unsavedSessions()).toEqual([]);
    recorder.switchAthlete('petr', 'reassign');
    expect(shown()).toEqual(['09:05 1', expect.stringMatching(/ 1$/)]);
    await recorder.saveImmediately();
    const saved = (await stored()).find(({ id }) => id !== 'morning');
    expect(saved).toMatchObject({ athlete_id: 'petr', notes: 'Cold hands' });
    expect(saved!.dry_fire_results).toHaveLength(1);
  });

  test('gives the first one chosen all targets, also those left by a reload', async () => {
    await open({});
    recorder.addShot(50, 50);
    recorder.addTarget();
    recorder.addShot(40, 50);
    recorder.addShot(42, 50);
    await open({});
    expect(recorder.current.shots).toHaveLength(2);
    recorder.addTarget();
    recorder.switchAthlete('petr', 'switch');
    await recorder.saveImmediately();
    const owners = (await storage.getShots()).map((shot) => sessionOf(shot)?.athlete_id);
    expect(owners).toEqual(['petr', 'petr', 'petr']);
    await recorder.close();
    await open({});
    expect(recorder.current.shots).toEqual([]);
  });

  test('moves the session with its shots and takes a rifle of the new athlete', async () => {
    const rifle = makeEquipment({ id: 'rifle', type: 'rifle', correction_click_mm: 4 });
    const link = { id: 'link', athlete_id: 'petr', equipment_id: 'rifle' };
    appStore.setState({ equipment: [rifle], athleteEquipment: [link] as never });
    await open();
    recorder.addShot(50, 50);
    await recorder.saveImmediately();
    recorder.switchAthlete('petr', 'reassign');
    await recorder.saveImmediately();
    expect(await stored()).toMatchObject([{ athlete_id: 'petr', equipment_id: 'rifle' }]);
    expect(recorder.current.shots).toHaveLength(1);
    expect(recorder.state.getState().targets).toHaveLength(1);

    recorder.addShot(60, 50);
    await recorder.saveImmediately();
    expect(await stored()).toHaveLength(1);
  });

  test('moves the shooting in sight, also while it is being stored', async () => {
    await open();
    for (const x of [40, 50]) {
      recorder.addShot(x, 50);
      recorder.addTarget();
    }
    expect(recorder.hasRecording).toBe(false);
    recorder.addShot(60, 50);
    const saving = recorder.saveImmediately();
    recorder.switchAthlete('petr', 'reassign');
    recorder.addShot(61, 50);
    expect(shown()).toEqual([expect.stringMatching(/ 2$/)]);
    await saving;
    await recorder.saveImmediately();
    const owners = (await storage.getShots()).map(
      (shot) => [shot.position_x, sessionOf(shot)?.athlete_id] as const,
    );
    expect(new Map(owners)).toEqual(
      new Map([
        [40, klara.id],
        [50, klara.id],
        [60, 'petr'],
        [61, 'petr'],
      ]),
    );
  });

  test('takes the session out of the former athlete’s diary', async () => {
    await store([morning], [shotOf(morning)]);
    const link = { id: 'link', diary_entry_id: 'entry', shooting_session_id: 'morning' };
    await storage.setDiaryEntryShootingSessions([link] as never);
    await open({ sessionId: 'morning' });
    recorder.switchAthlete('petr', 'reassign');
    await recorder.saveImmediately();
    expect(await storage.getDiaryEntryShootingSessions()).toEqual([]);
    expect(await queued()).toEqual(['link', 'morning']);
  });

  test('needs no save before the next shot, and loses none when that fails', async () => {
    await open();
    recorder.addShot(50, 50);
    const full = jest.spyOn(storage, 'addShootingSession').mockRejectedValue(new Error('full'));
    recorder.switchAthlete('petr', 'switch');
    recorder.addShot(60, 50);
    expect(await recorder.saveImmediately()).toBe(false);
    recorder.switchAthlete(klara.id, 'switch');
    expect(shown()).toEqual([expect.stringMatching(/ 1$/), expect.stringMatching(/ 0$/)]);
    full.mockRestore();
    expect(await recorder.saveImmediately()).toBe(true);
    const owners = (await storage.getShots()).map(
      (shot) => [shot.position_x, sessionOf(shot)?.athlete_id] as const,
    );
    expect(new Map(owners)).toEqual(
      new Map([
        [50, klara.id],
        [60, 'petr'],
      ]),
    );
  });

  test.each(['switch', 'reassign'] as const)(
    'knows a session where it was moved to, also before that is stored: back by "%s"',
    async (behavior) => {
      await store([morning], [shotOf(morning)]);
      await open({ sessionId: 'morning' });
      recorder.switchAthlete('petr', 'reassign');
      recorder.switchAthlete(klara.id, behavior);
      expect(shown()).toEqual([behavior === 'reassign' ? '09:05 1' : expect.stringMatching(/ 0$/)]);
    },
  );

  test('never goes on with a session that has another athlete by now', async () => {
    await store([morning], [shotOf(morning)]);
    await open({ sessionId: 'morning' });
    recorder.showAthlete('petr');
    await store([{ ...morning, athlete_id: 'petr' }], [shotOf(morning)]);
    recorder.showAthlete(klara.id);
    recorder.addShot(60, 50);
    await recorder.saveImmediately();
    expect((await stored()).map((session) => session.athlete_id)).toEqual(['petr', klara.id]);
    expect(await storedShots('morning')).toHaveLength(1);
  });

  test('never continues one athlete’s session for another', async () => {
    await open();
    recorder.addShot(50, 50);
    await recorder.saveImmediately();
    recorder.switchAthlete('petr', 'switch');
    recorder.addShot(60, 50);
    await recorder.saveImmediately();
    recorder.switchAthlete(klara.id, 'switch');
    const shots = recorder.state.getState().targets.map((target) => target.shots.length);
    expect(shots).toEqual([1, 0]);
    expect((await stored()).map((session) => session.athlete_id)).toEqual([klara.id, 'petr']);
  });
});

test('a moved event keeps the target on the screen', async () => {
  const sprint = makeEvent({ id: 'sprint' });
  appStore.setState({ events: [sprint] });
  await store([morning], [shotOf(morning), shotOf(morning, 2, { target_number: 2 })]);
  await open({ sessionId: 'morning' });
  recorder.selectTarget(1);
  recorder.switchEvent('sprint', 'reassign');
  expect(recorder.current).toMatchObject({ sessionId: 'morning', targetNumber: 2 });
  await recorder.saveImmediately();
  expect((await stored())[0]!.event_id).toBe('sprint');
});

test('a reload leads back into the event within the hour, and whoever has left it begins anew', async () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 9, 17), doNotFake: ['setTimeout', 'setImmediate'] });
  const entry = makeEventAthlete({ event_id: 'sprint', athlete_id: klara.id });
  appStore.setState({ events: [makeEvent({ id: 'sprint' })], eventAthletes: [entry] });
  await open({ eventId: 'sprint' });
  recorder.switchAthlete(klara.id, 'switch');
  recorder.addShot(50, 50);
  await recorder.saveImmediately();
  const shotsAfter = async (route: RecorderRoute) => {
    await open(route);
    recorder.switchAthlete(klara.id, 'switch');
    return recorder.state.getState().targets.map(({ shots }) => shots.length);
  };
  expect(await shotsAfter({})).toEqual([1, 0]);
  expect(await shotsAfter({ athleteId: klara.id })).toEqual([1, 0]);
  expect(await shotsAfter({ athleteId: 'petr' })).toEqual([0]);
  await open({ eventId: 'sprint' });
  jest.setSystemTime(new Date(2026, 0, 9, 19));
  expect(await shotsAfter({})).toEqual([0]);
  await open({ eventId: 'sprint' });
  await recorder.close();
  expect(await shotsAfter({})).toEqual([0]);
  // A look at a past race.
  appStore.setState({ events: [makeEvent({ id: 'sprint', event_date: '2026-01-08' })] });
  await open({ eventId: 'sprint' });
  expect(await shotsAfter({})).toEqual([0]);
  jest.useRealTimers();
});

test('shots stay on the screen when another device deletes their event, and the next join them', async () => {
  appStore.setState({ events: [makeEvent({ id: 'sprint' })] });
  await open({ athleteId: klara.id, eventId: 'sprint' });
  recorder.addShot(50, 50);
  await recorder.saveImmediately();
  recorder.addShot(60, 50);
  const shootingSessions = (await stored()).map((session) => ({ ...session, event_id: null }));
  appStore.setState({ events: [] });
  await storage.transaction({ shootingSessions });
  expect(recorder.current.shots).toHaveLength(2);
  recorder.addShot(70, 50);
  await recorder.saveImmediately();
  expect(recorder.current.shots).toHaveLength(3);
  expect(await stored()).toMatchObject([{ event_id: null }]);
  expect(await storage.getShots()).toHaveLength(3);
});

test('the last target of a saved session takes it along, unless the storage fails', async () => {
  await store([morning], [shotOf(morning)]);
  await open();
  const failing = jest.spyOn(storage, 'deleteShootingSession').mockRejectedValueOnce(new Error());
  const target = recorder.state.getState().targets[0]!;
  await expect(recorder.removeTarget(target)).rejects.toThrow();
  expect(shown()).toHaveLength(2);
  failing.mockRestore();
  await recorder.removeTarget(target);
  expect(shown()).toHaveLength(1);
  expect(await stored()).toEqual([]);
});

test('whoever may not delete a session only empties it', async () => {
  const shared = makeAthlete({ user_id: 'owner' });
  appStore.setState({ athletes: [shared] });
  await store([morning], [shotOf(morning)]);
  await open();
  await recorder.removeTarget(recorder.state.getState().targets[0]!);
  await recorder.saveImmediately();
  expect(shown()).toHaveLength(1);
  expect(await stored()).toHaveLength(1);
  expect(await storage.getShots()).toEqual([]);
});

describe('the timer', () => {
  const splits = () => (recorder.current.splits ?? []).map(({ split }) => split);

  test('takes a lap with each shot, and none at the stop', async () => {
    await open();
    recorder.startTimer(0);
    recorder.addShot(50, 50, 4000);
    recorder.addShot(50, 50, 7500);
    recorder.stopTimer(9000);
    expect(splits()).toEqual([4000, 3500]);
    expect(recorder.current.elapsedMs).toBe(7500);
    await recorder.saveImmediately();
    expect((await storage.getShots()).map((shot) => shot.split_ms)).toEqual([4000, 3500]);
  });

  test('that was stopped without a shot leaves no session behind once its list is left', async () => {
    await open();
    for (const leave of [() => recorder.switchAthlete('petr', 'switch'), () => recorder.close()]) {
      recorder.startTimer(0);
      recorder.stopTimer(4000);
      await recorder.saveImmediately();
      expect(splits()).toEqual([4000]);
      expect(await stored()).toHaveLength(1);
      await leave();
      await recorder.saveImmediately();
      expect(await stored()).toEqual([]);
    }
  });

  test('goes on after a pause, and after the laps that are there', async () => {
    await open();
    recorder.changeSettings({ timerAutoSplit: false });
    recorder.handleTimerShot(0);
    recorder.pauseTimer(1000);
    recorder.startTimer(5000);
    recorder.handleTimerShot(6000);
    recorder.stopTimer(6500);
    recorder.startTimer(10_000);
    recorder.handleTimerShot(10_300);
    // The phone's clock was set back.
    recorder.handleTimerShot(4000);
    recorder.handleTimerShot(4200);
    expect(splits()).toEqual([2000, 500, 300, 0, 200]);
    expect(recorder.current.elapsedMs).toBe(3000);
  });
});
