/** @jest-environment node */

import type { Athlete } from '@/features/athletes/model/athlete';
import type { Shot } from '@/features/shooting/model/shot';
import {
  makeAthlete,
  makeDiaryActivity,
  makeDiaryEntry,
  makeEvent,
  makeEventAthlete,
  makeFitnessMetric,
  makeShootingSession,
  makeShot,
  makeTrainingPlan,
  makeZeroingGroup,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { moveClock } from '../testing/moveClock';
import { type Device, openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser } from '../testing/signIn';
import { answerParts } from './changedRows';

const done = { success: true, conflicts: [] };

/** The factories' records have the same ids each time; every test needs its own. */
let testNumber = 0;
function own<Item>(record: Item): Item {
  const prefix = String(testNumber).padStart(8, '0');
  return JSON.parse(JSON.stringify(record).replaceAll('00000000-', `${prefix}-`));
}

/** Two devices of one user, each with a server process's worth of its own. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let servers: Server[];
  let phone: Device;
  let tablet: Device;
  let email: string;
  let athlete: Athlete;

  beforeAll(async () => {
    servers = [await database.startServer(), await database.startServer()];
  });

  beforeEach(async () => {
    testNumber += 1;
    athlete = own(makeAthlete());
    ({ email } = await createUser(servers[0]!, 'Jana'));
    phone = openDevice(servers[0]!);
    tablet = openDevice(servers[1]!);
    for (const device of [phone, tablet]) {
      await device.signIn(email);
      expect(await device.sync()).toEqual(done);
    }
  });

  /** Both hold the athlete, and nothing waits. */
  async function shareAthlete() {
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    await tablet.sync();
  }

  const notes = (device: Device) => device.state.athletes[0]?.notes;
  const editNotes = (device: Device, text: string) =>
    device.storage.updateAthlete(athlete.id, { notes: text });

  test('both know which synchronisation changed something', async () => {
    await shareAthlete();
    const known = () => [phone, tablet].map(({ state }) => state.changedBySyncAt);
    const before = known();
    for (const device of [phone, tablet]) await device.sync();
    expect(known()).toEqual(before);
    await editNotes(phone, 'Ill');
    for (const device of [phone, tablet]) await device.sync();
    const after = known();
    expect(after[0]! > before[0]! && after[1]! > before[1]!).toBe(true);
  });

  test('a record made offline reaches the other device', async () => {
    phone.faults.isOffline = true;
    await phone.storage.addAthlete(athlete);
    expect(await phone.sync()).toEqual({ success: false, conflicts: [] });
    expect(await phone.pending()).toHaveLength(1);
    phone.faults.isOffline = false;
    expect(await phone.sync()).toEqual(done);
    expect(await phone.pending()).toEqual([]);
    await tablet.sync();
    expect(tablet.state.athletes).toMatchObject([{ firstname: 'Klára', is_dirty: false }]);
    expect(await tablet.storage.getAthletes()).toEqual(tablet.state.athletes);
  });

  test('250 changes go in three requests, and an answer that gets lost changes nothing twice', async () => {
    await shareAthlete();
    const numbers = Array.from({ length: 249 }, (_, number) => `entry ${testNumber}.${number}`);
    for (const id of numbers) {
      await phone.storage.addDiaryEntry({
        ...own(makeDiaryEntry({ id, title: id })),
        is_dirty: true,
      });
    }
    await editNotes(phone, 'from the phone');
    let requests = 0;
    phone.faults.losesAnswerTo = (path) => path === '/sync' && ++requests === 2;
    expect(await phone.sync()).toEqual(done);
    // One more for the answer that got lost.
    expect(requests).toBe(4);
    await tablet.sync();
    expect(tablet.state.diaryEntries.map(({ id }) => id).sort()).toEqual(numbers.sort());
    expect(notes(tablet)).toBe('from the phone');
  });

  test('each answer of a run tells only news, and the cursor stays before what was left out', async () => {
    await shareAthlete();
    await editNotes(tablet, 'tablet');
    await tablet.sync();
    for (const id of ['first', 'second']) {
      const entry = own(makeDiaryEntry({ id: `${id} ${testNumber}` }));
      await phone.storage.addDiaryEntry({ ...entry, is_dirty: true });
    }
    Object.assign(phone.syncConfig, { maxBatchSize: 1 });
    const cursor = await phone.storage.getLastSync();
    const { send } = phone.http;
    const told: number[] = [];
    phone.http.send = async (url, request) => {
      if (told.length === 0) await editNotes(phone, 'phone');
      const answer = await send(url, request);
      told.push((await answer.clone().json()).server_changes.athletes.length);
      return answer;
    };
    expect(await phone.sync()).toEqual(done);
    expect(told).toEqual([1, 0]);
    expect(notes(phone)).toBe('phone');
    expect(await phone.storage.getLastSync()).toBe(cursor);
  });

  describe('a device whose clock', () => {
    const hour = 3_600_000;
    afterEach(() => jest.useRealTimers());

    test('goes back during a sync keeps the edit that was made then', async () => {
      await shareAthlete();
      await editNotes(phone, 'first');
      phone.faults.losesAnswerTo = () => {
        phone.faults.losesAnswerTo = null;
        moveClock(-hour);
        void editNotes(phone, 'second');
        return false;
      };
      await phone.sync();
      await phone.sync();
      await tablet.sync();
      expect([notes(phone), notes(tablet)]).toEqual(['second', 'second']);
    });

    test('has moved on since the last change says when it synchronised, not when that was', async () => {
      await shareAthlete();
      moveClock(24 * hour);
      const before = new Date().toISOString();
      await phone.sync();
      expect(phone.state.lastSyncAt! >= before).toBe(true);
      expect((await phone.storage.getLastSync())! < before).toBe(true);
      const { lastSyncAt } = phone.state;
      await phone.loadStoredData();
      expect(phone.state.lastSyncAt!.slice(0, 15)).toBe(lastSyncAt!.slice(0, 15));
    });

    test('was a year ahead sends its edits and takes those of others', async () => {
      await shareAthlete();
      moveClock(365 * 24 * hour);
      await editNotes(phone, 'ahead');
      jest.useRealTimers();
      expect(await phone.sync()).toEqual(done);
      expect(await phone.pending()).toEqual([]);
      await tablet.sync();
      await editNotes(tablet, 'newer');
      await tablet.sync();
      await phone.sync();
      expect([notes(phone), notes(tablet)]).toEqual(['newer', 'newer']);
    });
  });

  test('a workout recorded for two athletes at once arrives for both', async () => {
    await shareAthlete();
    const partner = { ...athlete, id: `partner ${testNumber}` };
    await phone.storage.addAthlete(partner);
    for (const athlete_id of [athlete.id, partner.id]) {
      const id = `${athlete_id} trains`;
      await phone.storage.addDiaryEntry(makeDiaryEntry({ id, athlete_id, is_dirty: true }));
      await phone.storage.addDiaryActivity(
        makeDiaryActivity({ id, diary_entry_id: id, health_source_id: 'watch', is_dirty: true }),
      );
    }
    await phone.sync();
    await tablet.sync();
    expect(tablet.state.diaryActivities).toHaveLength(2);
  });

  test('a workout’s edit arrives beside a second import of it that the server refused', async () => {
    await shareAthlete();
    const workout = makeDiaryActivity({ diary_entry_id: 'entry', health_source_id: 'watch' });
    const entry = makeDiaryEntry({ id: 'entry', athlete_id: athlete.id, is_dirty: true });
    await phone.storage.addDiaryEntry(entry);
    await phone.storage.addDiaryActivity({ ...workout, id: 'first', is_dirty: true });
    await phone.sync();
    await tablet.sync();
    const stored = await tablet.storage.getDiaryActivities();
    const refused = { ...workout, id: 'refused', is_dirty: false };
    await tablet.storage.transaction({ diaryActivities: [...stored, refused] });
    await phone.storage.updateDiaryActivity('first', { notes: 'Windy.' });
    await phone.sync();
    await tablet.sync();
    const first = tablet.state.diaryActivities.find(({ id }) => id === 'first');
    expect(first?.notes).toBe('Windy.');
  });

  test('an imported workout that the server has refused gives way to another device’s import', async () => {
    await shareAthlete();
    const entry = makeDiaryEntry({ id: `${athlete.id} day`, athlete_id: athlete.id });
    await tablet.storage.addDiaryEntry({ ...entry, is_dirty: true });
    const workout = makeDiaryActivity({ diary_entry_id: entry.id, health_source_id: 'watch' });
    const ids = ['tablet', 'phone'].map((name) => `${athlete.id} ${name}`) as [string, string];
    await tablet.storage.addDiaryActivity({ ...workout, id: ids[0] });
    await phone.storage.setDiaryEntries([entry]);
    await phone.storage.setDiaryActivities([{ ...workout, id: ids[1] }]);
    await tablet.sync();
    await phone.sync();
    expect(phone.state.diaryActivities.map(({ id }) => id)).toEqual([ids[0]]);
  });

  test('an edit of a record whose making was never answered writes over nobody', async () => {
    await shareAthlete();
    await phone.giveConsents([{ type: 'health_data' }]);
    const pulse = own(makeFitnessMetric({ source: 'manual', health_source_id: null, notes: '' }));
    await phone.storage.addFitnessMetric({ ...pulse, is_dirty: true });
    phone.faults.losesAnswerTo = (path) => path === '/sync';
    await phone.sync();
    phone.faults.losesAnswerTo = null;
    await tablet.sync();
    await tablet.storage.updateFitnessMetric(pulse.id, { notes: 'tablet' });
    await tablet.sync();
    await phone.storage.updateFitnessMetric(pulse.id, { notes: 'phone' });
    // As after an answer that named the record while its consent was withdrawn.
    const { synced_at: cursor } = (await tablet.storage.getFitnessMetrics())[0]!;
    await phone.storage.setPullState({ cursor: cursor! });
    const { conflicts } = await phone.sync();
    expect(conflicts).toMatchObject([
      { reason: 'modified_on_server', local: { notes: 'phone' }, server: { notes: 'tablet' } },
    ]);
  });

  test('what is edited while a request is under way survives its answer, and goes next', async () => {
    await shareAthlete();
    await editNotes(phone, 'first');
    const running = phone.sync();
    phone.faults.losesAnswerTo = () => {
      phone.faults.losesAnswerTo = null;
      void editNotes(phone, 'second');
      return false;
    };
    expect(await running).toEqual(done);
    expect(notes(phone)).toBe('second');
    expect(await phone.storage.getAthletes()).toMatchObject([{ notes: 'second', is_dirty: true }]);
    await tablet.sync();
    expect(notes(tablet)).toBe('first');
    expect(await phone.sync()).toEqual(done);
    await tablet.sync();
    expect(notes(tablet)).toBe('second');
  });

  test.each([
    { strategy: 'keep_local', kept: 'phone' },
    { strategy: 'keep_server', kept: 'tablet' },
    { strategy: 'discard', kept: 'tablet' },
    { strategy: 'keep_both', kept: 'tablet\n\nphone' },
  ] as const)('a conflict settled by $strategy', async ({ strategy, kept }) => {
    await shareAthlete();
    await editNotes(tablet, 'tablet');
    await tablet.sync();
    await editNotes(phone, 'phone');
    const { conflicts } = await phone.sync();
    expect(conflicts).toMatchObject([
      { reason: 'modified_on_server', local: { notes: 'phone' }, server: { notes: 'tablet' } },
    ]);
    expect(notes(phone)).toBe('phone');
    expect(await phone.syncService.resolveConflict(conflicts[0]!, strategy)).toEqual({
      success: true,
    });
    expect(notes(phone)).toBe(kept);
    for (const device of [phone, tablet, phone]) expect(await device.sync()).toEqual(done);
    for (const device of [phone, tablet]) {
      expect(device.state.athletes.map((row) => row.notes)).toEqual([kept]);
    }
  });

  test('what a run has sent that was given up does not arrive behind the next edit', async () => {
    await shareAthlete();
    const { http, syncConfig } = phone;
    const { send } = http;
    let letGo = () => {};
    const isHeldUp = new Promise<void>((resolve) => {
      letGo = resolve;
    });
    await editNotes(phone, 'first');
    http.send = async (url, request) => {
      http.send = send;
      await isHeldUp;
      return send(url, request);
    };
    Object.assign(syncConfig, { syncTimeoutMs: 20 });
    expect(await phone.sync()).toEqual({ success: false, conflicts: [] });
    Object.assign(syncConfig, { syncTimeoutMs: 30_000 });

    await editNotes(phone, 'second');
    const next = phone.sync();
    await new Promise((resolve) => setTimeout(resolve, 100));
    letGo();
    expect(await next).toEqual(done);
    await phone.sync();
    await tablet.sync();
    expect(notes(tablet)).toBe('second');
  });

  test('on a weak network requests and answers become small, and get through', async () => {
    await phone.storage.addAthlete(athlete);
    for (let number = 0; number < 30; number += 1) {
      const id = `${athlete.id}-${number}`;
      const content = 'x'.repeat(900);
      await phone.storage.addDiaryEntry(own(makeDiaryEntry({ id, content, is_dirty: true })));
    }
    const { http, syncConfig } = phone;
    const { send } = http;
    let requests = 0;
    let breakOff = () => {};
    http.send = async (url, request) => {
      requests += 1;
      if (String(request?.body).length > 20_000) {
        await new Promise<void>((resolve) => {
          breakOff = resolve;
        });
        throw new TypeError('Network request failed');
      }
      return send(url, request);
    };
    const { smallBytes } = answerParts;
    answerParts.smallBytes = 10_000;
    Object.assign(syncConfig, { syncTimeoutMs: 50, weakPayloadSize: 10_000 });
    expect(await phone.sync()).toEqual({ success: false, conflicts: [] });
    breakOff();
    Object.assign(syncConfig, { syncTimeoutMs: 30_000 });
    expect(await phone.sync()).toEqual(done);
    expect(await phone.pending()).toEqual([]);

    requests = 0;
    expect(await phone.sync({ fullPull: true })).toEqual(done);
    expect(requests).toBeGreaterThan(2);
    answerParts.smallBytes = smallBytes;
    http.send = send;
  });

  test('a change that is too large for the server holds up no other, and says why it waits', async () => {
    await phone.storage.addAthlete(athlete);
    const entries = Array.from({ length: 12 }, (_, number) =>
      own(
        makeDiaryEntry({
          id: `${athlete.id}-${number}`,
          content: 'x'.repeat(number === 4 ? 9000 : 900),
          is_dirty: true,
        }),
      ),
    );
    for (const entry of entries) await phone.storage.addDiaryEntry(entry);
    const { http } = phone;
    const { send } = http;
    let refused = 0;
    http.send = async (url, request) => {
      if (String(request?.body).length < 8000) return send(url, request);
      refused += 1;
      return Response.json({ message: 'Too long' }, { status: 413 });
    };
    // No attempt is left for what the network loses.
    Object.assign(phone.syncConfig, { maxSyncRetries: 0 });
    expect(await phone.syncManager.forceSync()).toEqual(done);
    const large = { id: entries[4]!.id, keptFor: 'too_large' };
    expect(await phone.pending()).toMatchObject([large]);
    expect(phone.state.hasSyncError).toBe(true);
    const before = refused;
    expect(await phone.sync()).toEqual(done);
    expect(refused).toBe(before);
    await phone.storage.updateDiaryEntry(large.id, { content: 'Short' });
    expect(await phone.syncManager.forceSync()).toEqual(done);
    expect(await phone.pending()).toEqual([]);
    expect(phone.state.hasSyncError).toBe(false);
    await tablet.sync();
    expect(tablet.state.diaryEntries).toHaveLength(12);
    http.send = send;
  });

  test('a deleted event takes its entries along on the other device, but no shooting session', async () => {
    const event = own(makeEvent());
    await phone.storage.addEvent(event);
    await phone.storage.addEventAthlete(own(makeEventAthlete()));
    const session = own(makeShootingSession({ event_id: event.id }));
    await phone.storage.addShootingSession(session, [own(makeShot())]);
    await shareAthlete();
    expect(tablet.state).toMatchObject({ events: [{}], eventAthletes: [{}], shots: [{}] });

    // The tablet has an edit of the session that nobody has seen.
    await tablet.storage.addShootingSession({ ...session, notes: 'cold' }, [own(makeShot())]);
    await phone.storage.deleteEvent(event.id);
    expect(await phone.sync()).toEqual(done);
    const { conflicts } = await tablet.sync();
    expect(conflicts).toMatchObject([{ type: 'shooting_session', reason: 'modified_on_server' }]);
    expect(tablet.state).toMatchObject({ events: [], eventAthletes: [], shots: [{}] });
    expect(await tablet.storage.getShootingSessions()).toMatchObject([
      { notes: 'cold', event_id: null },
    ]);
  });

  describe('shots of one session from two devices', () => {
    const session = () => own(makeShootingSession());
    const shot = (name: string, fields: Partial<Shot> = {}) =>
      own(makeShot({ id: `${testNumber} ${name}`, ...fields }));
    const shown = (device: Device) =>
      device.state.shots.map(({ id }) => id.slice(id.indexOf(' ') + 1)).sort();
    const refused = ({ state }: Device) =>
      state.refusedChanges.map(({ data }) =>
        ((data.shots ?? []) as Shot[]).map(({ id }) => id.slice(id.indexOf(' ') + 1)),
      );
    const numbers = (device: Device) => device.state.shots.map((row) => row.shot_number).sort();
    /** With the revision that the device knows, as the recorder saves it. */
    const record = (device: Device, ...shots: Shot[]) =>
      device.storage.addShootingSession(
        { ...session(), ...device.state.shootingSessions[0] },
        shots,
      );

    beforeEach(async () => {
      await phone.storage.addShootingSession(session(), [shot('first')]);
      await shareAthlete();
    });

    test('are joined without a question, and removed ones stay away', async () => {
      await record(tablet, shot('first'), shot('tablet', { shot_number: 2 }));
      await tablet.sync();
      await record(phone, shot('first'), shot('phone', { shot_number: 2 }));
      expect(await phone.sync()).toEqual(done);
      await tablet.sync();
      for (const device of [phone, tablet]) {
        expect(shown(device)).toEqual(['first', 'phone', 'tablet']);
        expect(numbers(device)).toEqual([1, 2, 3]);
      }

      await record(tablet, shot('phone'), shot('tablet'), { ...shot('first'), deleted: true });
      await tablet.sync();
      await record(phone, ...phone.state.shots, shot('last', { shot_number: 4 }));
      expect(await phone.sync()).toEqual(done);
      expect(shown(phone)).toEqual(['last', 'phone', 'tablet']);
    });

    test('stay readable here when the right to record was withdrawn, also once the athlete is gone', async () => {
      const coach = await createUser(servers[0]!, 'Petr');
      const { database } = servers[0]!;
      await shareItem(servers[0]!, 'athlete', athlete.id, coach, 'edit');
      await tablet.authService.logout();
      await tablet.signIn(coach.email);
      await tablet.sync();
      await record(tablet, shot('first'), shot('refused', { shot_number: 2 }));
      const share = database.updateTable('shares').where('item_id', '=', athlete.id);
      await share.set({ permission: 'view' }).execute();
      await tablet.sync();
      await tablet.sync();
      expect(shown(tablet)).toEqual(['first', 'refused']);
      // The next start of the app still says so.
      tablet.appStore.setState({ refusedShootings: [] });
      await tablet.loadStoredData();
      expect(tablet.state).toMatchObject({
        pendingChangesDataLoss: 0,
        refusedShootings: [{ athleteId: athlete.id, date: session().session_date }],
      });
      await phone.sync();
      expect(shown(phone)).toEqual(['first']);

      await database.deleteFrom('shares').where('item_id', '=', athlete.id).execute();
      const late = { ...session(), id: `late ${testNumber}` };
      await tablet.storage.addShootingSession(late, [
        shot('late', { shooting_session_id: late.id }),
      ]);
      await tablet.sync();
      expect(tablet.state).toMatchObject({ athletes: [], shootingSessions: [], shots: [] });
      expect(refused(tablet)).toEqual([['refused'], ['late']]);
    });

    test.each([{ isEdited: false }, { isEdited: true }])(
      'are kept to read when the athlete (edited here: $isEdited) was deleted',
      async (given) => {
        await record(tablet, shot('first'), shot('tablet', { shot_number: 2 }));
        if (given.isEdited)
          await tablet.storage.updateAthlete(athlete.id, { notes: 'Left-handed' });
        await phone.storage.deleteAthlete(athlete.id);
        await phone.sync();
        await tablet.syncManager.forceSync();
        expect(tablet.state).toMatchObject({ athletes: [], shootingSessions: [], shots: [] });
        expect(refused(tablet)).toContainEqual(['tablet']);
      },
    );

    test('ask when one was moved', async () => {
      await record(tablet, shot('first', { position_x: 5 }));
      await tablet.sync();
      await record(phone, shot('first'), shot('phone', { shot_number: 2 }));
      expect((await phone.sync()).conflicts).toMatchObject([{ reason: 'modified_on_server' }]);
    });

    test.each(['once', 'again, since an answer got lost'])(
      'go on in a session of the same day when it was deleted, sent %s',
      async (when) => {
        await record(phone, shot('first'), shot('phone', { shot_number: 2 }));
        await tablet.storage.deleteShootingSession(session().id);
        await tablet.sync();
        if (when !== 'once') {
          phone.faults.losesAnswerTo = (path) => path === '/sync';
          expect((await phone.sync()).success).toBe(false);
          phone.faults.losesAnswerTo = null;
        }
        expect(await phone.sync()).toEqual(done);
        await tablet.sync();
        for (const device of [phone, tablet]) {
          expect(device.state.shootingSessions).toMatchObject([
            { session_date: session().session_date, athlete_id: athlete.id },
          ]);
          expect(shown(device)).toEqual(['first', 'phone']);
        }
      },
    );

    test('go on without one that was removed before the session was deleted', async () => {
      await record(phone, shot('first'), shot('phone', { shot_number: 2 }));
      await record(tablet, { ...shot('first'), deleted: true });
      await tablet.sync();
      await tablet.storage.deleteShootingSession(session().id);
      await tablet.sync();
      expect(await phone.sync()).toEqual(done);
      expect(shown(phone)).toEqual(['phone']);
    });

    test('do not bring a deleted session back when it had them all', async () => {
      await record(phone, shot('first'));
      await tablet.storage.deleteShootingSession(session().id);
      await tablet.sync();
      expect((await phone.sync()).conflicts).toMatchObject([{ reason: 'deleted' }]);
    });
  });

  test.each(['has', 'has never seen'])(
    'what was written for an athlete and an event that the server %s goes with them',
    async (knowledge) => {
      const event = own(makeEvent());
      await phone.storage.addAthlete(athlete);
      await phone.storage.addEvent(event);
      const shooting = own(makeShootingSession());
      await phone.storage.addShootingSession(shooting, []);
      if (knowledge === 'has') {
        await phone.sync();
        await tablet.sync();
      }
      const known = phone.state.shootingSessions[0];
      await phone.storage.addShootingSession({ ...shooting, ...known }, [own(makeShot())]);
      await phone.storage.addDiaryEntry({ ...own(makeDiaryEntry()), is_dirty: true });
      await phone.storage.addZeroingGroup(own(makeZeroingGroup()));
      await phone.storage.deleteAthlete(athlete.id);
      await phone.storage.deleteEvent(event.id);
      expect(await phone.sync()).toEqual(done);
      await tablet.sync();
      for (const { state } of [phone, tablet]) {
        expect(state).toMatchObject({
          athletes: [],
          events: [],
          shootingSessions: [],
          diaryEntries: [],
          zeroingGroups: [],
          refusedChanges: [],
        });
      }
      expect(await phone.pending()).toEqual([]);
    },
  );

  test('a refused record holds nobody up, and one without consent waits', async () => {
    await phone.storage.addEventAthlete(own(makeEventAthlete({ athlete_id: 'unknown' })));
    await phone.storage.addShootingSession(own(makeShootingSession({ athlete_id: 'unknown' })), []);
    await phone.storage.addAthlete(athlete);
    await servers[0]!.database.deleteFrom('consents').where('type', '=', 'health_data').execute();
    const night = {
      athlete_id: athlete.id,
      date: '2026-01-10',
      sleep_hours: 8,
      id: `night ${testNumber}`,
    };
    const stamps = { user_id: '', source: 'manual', is_dirty: true, synced_at: null } as const;
    await phone.storage.addDailySleep({ ...night, ...stamps });

    const { success, conflicts } = await phone.sync();
    expect(success).toBe(true);
    expect(conflicts.map(({ reason }) => reason).sort()).toEqual([
      'athlete_not_found',
      'event_not_found',
    ]);
    expect((await phone.pending()).map(({ type }) => type)).toEqual([
      'event_athlete',
      'daily_sleep',
    ]);
    expect(phone.state).toMatchObject({
      refusedChanges: [{ type: 'shooting_session', reason: 'athlete_not_found' }],
      pendingConsentRequest: { consentType: 'health_data', blockedTypes: ['daily_sleep'] },
    });
    await tablet.sync();
    expect(tablet.state.athletes).toHaveLength(1);
  });

  test('invalid records are set aside, and the rest goes with the next run', async () => {
    await phone.storage.addAthlete(athlete);
    await phone.storage.addShootingSession(
      own(makeShootingSession({ event_id: true as unknown as string })),
      [],
    );
    expect((await phone.sync()).success).toBe(false);
    expect(phone.state.lastSyncErrorMessage).toBe('1 change not accepted');
    expect(await phone.storage.getRejectedChangesArchive()).toHaveLength(1);
    expect(await phone.sync()).toEqual(done);
    await tablet.sync();
    expect(tablet.state).toMatchObject({ athletes: [{}], shootingSessions: [] });
  });

  test('a long answer comes in parts, to devices that understand them', async () => {
    const texts = Array.from({ length: 30 }, (_, number) => `${number} ${'x'.repeat(900)}`);
    await phone.storage.addAthlete(athlete);
    for (const [number, content] of texts.entries()) {
      const id = `${athlete.id}-${number}`;
      await phone.storage.addDiaryEntry(own(makeDiaryEntry({ id, content, is_dirty: true })));
    }
    expect(await phone.sync()).toEqual(done);
    const answers: string[] = [];
    tablet.faults.losesAnswerTo = (path) => {
      answers.push(path);
      return false;
    };
    const { bytes } = answerParts;
    answerParts.bytes = 10_000;
    expect(await tablet.sync()).toEqual(done);
    answerParts.bytes = bytes;
    expect(answers.length).toBeGreaterThan(3);
    expect(tablet.state.diaryEntries.map(({ content }) => content).sort()).toEqual(texts.sort());
    answers.length = 0;
    await tablet.sync();
    expect(answers).toHaveLength(1);
  });

  test('a shooting keeps its place in the diary when its event is deleted', async () => {
    const race = own(makeEvent());
    const session = own(makeShootingSession({ event_id: race.id }));
    const entry = own(makeDiaryEntry());
    const link = { id: `link ${testNumber}`, diary_entry_id: entry.id };
    await phone.storage.addAthlete(athlete);
    await phone.storage.addEvent({ ...race, is_dirty: true });
    await phone.storage.addShootingSession(session, [own(makeShot())]);
    await phone.storage.addDiaryEntry({ ...entry, is_dirty: true });
    await phone.storage.addDiaryEntryShootingSession({
      ...link,
      shooting_session_id: session.id,
      is_dirty: true,
      synced_at: null,
    });
    await phone.sync();
    await tablet.sync();
    await phone.storage.deleteEvent(race.id);
    // Of a long answer the first part brings the event, and a later one the shooting.
    answerParts.bytes = 1;
    for (const device of [phone, tablet]) expect(await device.sync()).toEqual(done);
    answerParts.bytes = 24_000_000;
    for (const { state } of [phone, tablet]) {
      expect(state.events).toEqual([]);
      expect(state.shootingSessions).toMatchObject([{ id: session.id, event_id: null }]);
      expect(state.shots).toHaveLength(1);
      expect(state.diaryEntryShootingSessions).toMatchObject([link]);
    }
  });

  test('a plan keeps the weeks that are new here when another device’s edit arrives', async () => {
    const plan = own(makeTrainingPlan({ athlete_id: null }));
    await phone.storage.addTrainingPlan({ ...plan, is_dirty: true, synced_at: null });
    await phone.sync();
    await tablet.sync();
    expect(tablet.state.trainingPlans).toMatchObject([
      { weeks: [{ plannedSessions: [{ id: plan.weeks![0]!.plannedSessions![0]!.id }] }] },
    ]);
    await tablet.storage.updateTrainingPlan(plan.id, { weeks: [] });
    expect(await tablet.sync()).toEqual(done);
    await phone.sync();
    expect(phone.state.trainingPlans).toMatchObject([{ weeks: [] }]);
  });

  test('nothing of one user reaches the next one on the device', async () => {
    await shareAthlete();
    const other = await createUser(servers[0]!, 'Petr');
    await editNotes(phone, 'Jana’s');
    phone.faults.losesAnswerTo = (path) => {
      // The next user signs in before the answer arrives.
      if (path === '/sync') void phone.authService.logout();
      return false;
    };
    expect((await phone.sync()).success).toBe(false);
    phone.faults.losesAnswerTo = null;
    await phone.signIn(other.email);
    expect(await phone.sync()).toEqual(done);
    expect(phone.state.athletes).toEqual([]);
    expect(await phone.storage.getAthletes()).toEqual([]);
  });
});
