/** @jest-environment node */
import { authenticatorCode } from '../accounts/authenticator';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { openLiveMapPage } from '../testing/liveMapPage';
import { newRow } from '../testing/newRow';
import { createUser, password, signIn } from '../testing/signIn';

/**
 * This is the UTC day, since toISOString writes UTC. It dates the event so that eventsToShow,
 * which drops events about a day and a half old, still lists it.
 */
const today = new Date().toISOString().slice(0, 10);
/**
 * Positive seconds lie ahead of now and negative ones behind it. The longitude moves with the
 * time, so pointAt(10) lies at 15.011 and two points can be told apart by place as well as by
 * time. The fields are spread last, so a test can replace any value, even with an unusable one.
 */
const pointAt = (seconds: number, fields: object = {}) => ({
  captured_at: new Date(Date.now() + seconds * 1000).toISOString(),
  lat: 50.67,
  lng: 15.01 + seconds / 10_000,
  accuracy_m: 5,
  distance_m: null,
  elapsed_seconds: null,
  ...fields,
});

// The whole suite runs once per engine, and its tests share one server and one database. Rows of
// earlier tests therefore remain, which is why the tests create their own users and filter what
// they read by user.
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  /** What the server does by itself. */
  let aMinuteLater: () => Promise<void>;
  beforeAll(async () => {
    // The spy must be in place before the server starts, because timers set earlier would not be
    // recorded. It still calls the real setInterval.
    const timers = jest.spyOn(globalThis, 'setInterval');
    server = await database.startServer();
    // Only work that repeats each minute is kept, such as the deletion from scheduleMapEnds. Its
    // callbacks are picked out before the spy is restored, which also clears its recorded calls.
    const work = timers.mock.calls.filter(([, interval]) => interval === 60_000);
    timers.mockRestore();
    // Runs the recorded callbacks by hand, one after the other, so that no test has to wait for a
    // real minute.
    aMinuteLater = async () => {
      for (const [run] of work) await run();
    };
  });

  // Reads the points of all riders on the server, oldest first. Callers narrow them down to their
  // own rider.
  const stored = () =>
    server.database
      .selectFrom('live_map_points')
      .innerJoin('live_map_riders', 'live_map_riders.id', 'rider_id')
      .select(['user_id', 'captured_at', 'lat', 'lng'])
      .orderBy('captured_at')
      .execute();

  /** A coach with a running map, and a rider on it. */
  async function startWithRider() {
    // The name Eva is what the tests later look for on the page, so it must not occur there for
    // another reason.
    const [coach, rider] = [await createUser(server, 'Jana'), await createUser(server, 'Eva')];
    const laptop = await signIn(server, coach);
    const phone = await signIn(server, rider);
    // The angle brackets let a later test check that the page escapes event names.
    const event = newRow({ name: 'Cup <1>', event_date: today, event_type: 'competition' });
    // The event has to reach the server before the page starts a map: startMap looks it up among
    // the coach's records and does nothing if it isn't there.
    await laptop.sync({ events: [event] });
    const page = openLiveMapPage(server);
    await page.signIn(coach);
    const token = await page.start(event.id);
    const { data } = (await phone.call('POST /live-maps/join', { token })).body;
    // Takes unknown values and returns the answer unchecked, so tests can send no points,
    // malformed ones or too many, and judge the status themselves.
    const send = (...points: unknown[]) =>
      phone.call(`POST /live-maps/${data.live_map_id}/positions`, { points });
    const leave = () => phone.call(`POST /live-maps/${data.live_map_id}/leave`);
    return { coach, rider, laptop, phone, event, page, token, joined: data, send, leave };
  }

  test('riders join by the code, under their own name, and are the same after leaving', async () => {
    const { phone, token, joined, send, leave, page } = await startWithRider();
    expect(joined).toEqual({
      live_map_id: expect.any(String),
      participant_id: expect.any(String),
      display_name: 'Eva',
      event_name: 'Cup <1>',
      starts_at: expect.any(String),
      ends_at: expect.any(String),
      broadcast_interval_seconds: 10,
      precision_mode: 'exact',
    });
    expect(Date.parse(joined.ends_at) - Date.parse(joined.starts_at)).toBe(24 * 3_600_000);
    // This code has the right form, 32 hex digits like those from startMap, but belongs to no map.
    expect((await phone.call('POST /live-maps/join', { token: 'f'.repeat(32) })).status).toBe(404);

    await send(pointAt(0));
    expect(await page.load()).toContain('Eva');
    // Leaving twice must succeed both times, so a phone can repeat the request.
    for (let time = 1; time <= 2; time++) expect((await leave()).status).toBe(204);
    expect(await page.load()).not.toContain('Eva');
    // A rider who has left is refused like a stranger until joining again, and then gets the same
    // participant back.
    expect((await send(pointAt(10))).status).toBe(404);
    const again = (await phone.call('POST /live-maps/join', { token })).body.data;
    expect(again.participant_id).toBe(joined.participant_id);
    expect((await send(pointAt(20))).status).toBe(204);
  });

  test('each point is kept once, and bad ones cost no others', async () => {
    const { rider, send } = await startWithRider();
    const [first, second] = [pointAt(0), pointAt(10)];
    await send(first);
    // Four ways to be unusable: no object at all, a latitude beyond 90, a time that can't be
    // parsed, and missing fields.
    const bad = [null, { ...second, lat: 91 }, pointAt(5, { captured_at: 'noon' }), { lat: 1 }];
    // Seven entries go out: one already stored, four bad ones, and the second point twice. The
    // request still succeeds, and just two points may remain.
    expect((await send(first, ...bad, second, second)).status).toBe(204);
    const points = (await stored()).filter(({ user_id }) => user_id === rider.id);
    expect(points.map(({ captured_at, lat, lng }) => ({ captured_at, lat, lng }))).toEqual(
      [first, second].map(({ captured_at, lat, lng }) => ({ captured_at, lat, lng })),
    );
    expect((await send()).status).toBe(422);
    // Both ends of the batch size are refused as a whole: an empty list above, and 61 points here.
    expect((await send(...Array(61).fill(first))).status).toBe(422);
  });

  test('more than thirty requests a minute have to wait', async () => {
    const { send } = await startWithRider();
    for (let request = 1; request <= 30; request++) {
      expect((await send(pointAt(request))).status).toBe(204);
    }
    const refused = await send(pointAt(31));
    expect(refused.status).toBe(429);
    // A missing header would give Number(null), which is 0, and fail here too.
    expect(Number(refused.headers.get('Retry-After'))).toBeGreaterThan(0);
  });

  test('others are served while many screens show a map with many riders', async () => {
    const { rider, phone, page, joined } = await startWithRider();
    const { database } = server;
    // The rider's row serves as a template, so the copies have all columns filled; only id and
    // email differ.
    const user = await database
      .selectFrom('users')
      .selectAll()
      .where('email', '=', rider.email)
      .executeTakeFirstOrThrow();
    const now = new Date().toISOString();
    // 600 points, ten seconds apart, reach back 5,990 seconds. With 40 riders that makes 24,000
    // points for each page to read. They are inserted directly, as the request limit would refuse
    // so many.
    const points = Array.from({ length: 600 }, (_, index) => pointAt(-10 * index));
    for (let number = 1; number <= 40; number++) {
      const id = `${joined.live_map_id}-${number}`;
      await database
        .insertInto('users')
        .values({ ...user, id, email: `${id}@example.org` })
        .execute();
      const place = { live_map_id: joined.live_map_id, joined_at: now, placed_at: now };
      await database
        .insertInto('live_map_riders')
        .values({ id, user_id: id, number, left_at: null, ...place })
        .execute();
      await database
        .insertInto('live_map_points')
        .values(points.map((each) => ({ ...each, rider_id: id })))
        .execute();
    }
    const begun = performance.now();
    let isShown = false;
    const screens = Promise.all(Array.from({ length: 16 }, page.load)).then(() => {
      isShown = true;
    });
    let longest = 0;
    // One small request follows another for as long as the sixteen pages load, and the slowest is
    // remembered.
    while (!isShown) {
      const asked = performance.now();
      await phone.call('GET /auth/user');
      longest = Math.max(longest, performance.now() - asked);
    }
    await screens;
    // The bound is relative, so it holds on slow and fast machines: if the pages took six seconds,
    // no small request may have taken two. Work that blocked the server throughout would push one
    // request close to the full time.
    expect(longest).toBeLessThan((performance.now() - begun) / 3);
  });

  test('nobody but the event’s owner sees where the riders are', async () => {
    const { rider, event, page, send, joined } = await startWithRider();
    await send(pointAt(0));
    const others = openLiveMapPage(server);
    expect(await others.load()).toContain('type="password"');
    // The rider may sign in here with their own account, but the page lists only their own events.
    expect(await others.signIn(rider)).not.toContain('Cup');
    // startMap searches only the events of the signed-in user, so somebody else's event id starts
    // nothing.
    expect(await others.start(event.id)).toBeUndefined();
    // endMap deletes by the signed-in user's id. The next check shows that the coach's map is
    // still running, with its name escaped.
    await others.send({ action: 'end' });
    expect(await page.load()).toContain('Cup &#60;1&#62;');

    const stranger = await signIn(server, await createUser(server, 'Petr'));
    const points = [pointAt(0)];
    const address = `POST /live-maps/${joined.live_map_id}/positions`;
    // Knowing the id of the map is not enough to send positions; one must have joined.
    expect((await stranger.call(address, { points })).status).toBe(404);
  });

  // Moves the end without waiting. Zero hours ends the map at once, as runningMaps wants an end
  // later than now; 300 days lies beyond its upper bound of two days.
  const setEnd = ({ live_map_id }: { live_map_id: string }, hours: number) =>
    server.database
      .updateTable('live_maps')
      .set({ ends_at: new Date(Date.now() + hours * 3_600_000).toISOString() })
      .where('id', '=', live_map_id)
      .execute();

  // Each row pairs a name with a way to end the map, given what startWithRider returned.
  test.each([
    ['its owner ends it', ({ page }) => page.send({ action: 'end' })],
    [
      'its event is deleted',
      ({ laptop, event }) => laptop.sync({ events: [{ id: event.id, deleted: true }] }),
    ],
    ['a day is over', ({ joined }) => setEnd(joined, 0)],
    ['the clock that it began by was far ahead', ({ joined }) => setEnd(joined, 300 * 24)],
    [
      'the owner’s account is deleted',
      ({ laptop }) => laptop.call('DELETE /auth/account', { password, confirm_deletion: true }),
    ],
  ] satisfies [string, (given: Awaited<ReturnType<typeof startWithRider>>) => Promise<unknown>][])(
    'when %s, the map ends and no position stays',
    async (_, end) => {
      const given = await startWithRider();
      await given.send(pointAt(0));
      await end(given);
      // Sending and joining are refused before the regular work has run, so the refusal must not
      // depend on the rows being gone already.
      expect((await given.send(pointAt(10))).status).toBe(404);
      expect((await given.phone.call('POST /live-maps/join', { token: given.token })).status).toBe(
        404,
      );
      await aMinuteLater();
      const left = (await stored()).filter(({ user_id }) => user_id === given.rider.id);
      expect(left).toEqual([]);
    },
  );

  test('riders take their positions along, and delete them with their account', async () => {
    const { rider, phone, send, joined, page } = await startWithRider();
    // Distance and time are filled in here, so that the export is shown to return them along with
    // the place.
    const point = pointAt(0, { distance_m: 1200, elapsed_seconds: 300 });
    await send(point);
    const exported = (await phone.call('GET /auth/export-data')).body.live_maps;
    expect(exported.joined).toMatchObject([{ positions: [point] }]);
    await phone.call('DELETE /auth/account', { password, confirm_deletion: true });
    expect((await stored()).filter(({ user_id }) => user_id === rider.id)).toEqual([]);
    // Only the rider disappears; the coach's map goes on.
    expect(await page.load()).toContain(joined.live_map_id);
    expect(await page.load()).not.toContain('Eva');
  });

  test('the page’s sign-in asks for the second factor, and opens nothing else', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const { secret } = (await phone.call('POST /auth/two-factor')).body;
    // A code belongs to a step of 30 seconds. Confirming with the step before, code(-1), leaves
    // the current code unused for the page's sign-in below.
    const code = (ahead: number) => authenticatorCode(secret, Date.now() + ahead * 30_000);
    await phone.call('POST /auth/two-factor/confirm', { code: code(-1) });

    const page = openLiveMapPage(server);
    expect(await page.send({ action: 'sign-in', email: coach.email, password: 'guess' })).toContain(
      'not right',
    );
    const asked = await page.signIn(coach);
    // Reads the hidden field that codePage writes. The same token is sent with both tries, so a
    // wrong code must not use it up.
    const two_factor_token = /name="two_factor_token" value="(\w+)"/.exec(asked)![1]!;
    const enter = (typed: string) => page.send({ action: 'code', two_factor_token, code: typed });
    expect(await enter('000000')).toContain('name="code"');
    // The sign-out form is on the pages for signed-in users only, so its name proves the sign-in.
    expect(await enter(code(0))).toContain('sign-out');

    // Signing out the other devices in the app also ends the page's sign-in.
    await phone.call('DELETE /auth/devices/others');
    expect(await page.load()).toContain('type="password"');
  });

  test('the cookie is no session of the app', async () => {
    const coach = await createUser(server, 'Jana');
    const body = new FormData();
    const fields = { action: 'sign-in', email: coach.email, password };
    for (const [name, text] of Object.entries(fields)) body.append(name, text);
    // The redirect is not followed, because the cookie is in the headers of this first answer.
    const answer = await fetch(`${server.url}/api/live-maps`, {
      method: 'POST',
      body,
      redirect: 'manual',
    });
    const cookie = answer.headers.get('Set-Cookie')!;
    // The pattern is anchored at the end, so it also shows that Secure is left out when the public
    // address is not https.
    expect(cookie).toMatch(/; Path=\/api\/live-maps; Max-Age=86400; HttpOnly; SameSite=Strict$/);
    const token = /=(\w+)/.exec(cookie)![1];
    const used = await fetch(`${server.url}/api/auth/user`, {
      headers: { Authorization: `Bearer ${token}` },
    });
    expect(used.status).toBe(401);
  });
});
