/*
 * Runs the store's session library against a test server whose requests wait until a test answers
 * or fails them, so that edits can be placed between a request and its answer. A test edits
 * through the store's actions, takes the waiting request with `next` and compares `shown` and
 * `deletes` with what should be left. All tests share one `appStore` and the variable `server`, so
 * each of them has to end with no request open.
 */
import { storage } from '@/data/storage/storage';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import { makeUser } from '@/testing/factories';
import { answerAll, type Request, settle, startServer } from '@/testing/sessionLibraryServer';
import { appStore } from './appStore';

/** The next request, once it is on its way. */
async function next(name: string): Promise<Request> {
  // Exactly one request may wait here, since creates and deletes go out one at a time. When a list
  // is under way beside one of them, tests pick from `server.waiting` themselves.
  await settle();
  expect(server.waiting.map((request) => request.name)).toEqual([name]);
  return server.waiting[0]!;
}

const session = (id: string, change: Partial<LibrarySession> = {}): LibrarySession => ({
  id,
  session_type: 'race',
  title: id,
  duration_minutes: 30,
  intensity: null,
  ...change,
});
const store = () => appStore.getState();
/**
 * Ids in the order of the library, with a star for what the server has not confirmed: `['new*',
 * 'b']`.
 */
const shown = () => store().sessionLibrary.map(({ id, is_dirty }) => (is_dirty ? `${id}*` : id));
const deletes = () => store().sessionLibraryDeletes;

/**
 * The helpers read this variable when they are called, so they follow the server that
 * `openLibrary` puts in its place.
 */
let server: ReturnType<typeof startServer>;

// Replacing the whole state empties the lists, but the slice keeps its request chain and its
// owner's id in a closure that outlives the test.
beforeEach(async () => {
  await storage.forgetValues();
  appStore.setState(appStore.getInitialState(), true);
  store().setUser(makeUser());
  server = startServer();
});

afterEach(async () => {
  // Empties the request chain, which the next test would otherwise have to wait for.
  await answerAll(server);
  await storage.forgetValues();
  // Every test thus also checks that its last edit was written to the device.
  expect([await storage.getSessionLibrary(), await storage.getSessionLibraryDeletes()]).toEqual([
    store().sessionLibrary,
    store().sessionLibraryDeletes,
  ]);
});

/** As after a start of the app: the sessions lie on the device and on the server. */
async function openLibrary(...ids: string[]): Promise<void> {
  // The sessions reach the store through an ordinary load, so they are confirmed and written. The
  // log is emptied afterwards and holds only what the test itself causes.
  server = startServer(ids.map((id) => session(id)));
  const load = store().loadSessionLibrary();
  await answerAll(server);
  await load;
  server.log.length = 0;
}

test('a session with a known title replaces the old one, under the id that the server keeps', async () => {
  await openLibrary('sprint', 'pursuit');
  // Titles are compared trimmed and in lower case, so ' SPRINT' replaces 'sprint'. The session
  // 'test' has that title too, but another type, and replaces nothing.
  store().addLibrarySession(session('new', { title: ' SPRINT', duration_minutes: 45 }));
  store().addLibrarySession(session('test', { title: 'sprint', session_type: 'test' }));
  expect(shown()).toEqual(['test*', 'new*', 'pursuit']);
  (await next('create new')).answer();
  await settle();
  // The answer carries the id 'sprint'. `confirmCreate` takes out 'new' and puts the answer in
  // front, even before the newer 'test'.
  expect(shown()).toEqual(['sprint', 'test*', 'pursuit']);
  expect(store().sessionLibrary[0]).toMatchObject({ duration_minutes: 45, is_dirty: false });
});

test('a session removed before the server has it is deleted there, by the id it got', async () => {
  await openLibrary('sprint');
  store().addLibrarySession(session('new', { title: 'sprint' }));
  const create = await next('create new');
  // The second removal adds no second entry. Both queued deletes of 'new' later find that id
  // replaced by 'sprint' and send nothing, so 'delete sprint' is the only request left.
  store().removeLibrarySession('new');
  store().removeLibrarySession('new');
  expect(deletes()).toEqual(['new']);
  create.answer();
  (await next('delete sprint')).answer();
  await settle();
  expect([shown(), deletes(), server.items()]).toEqual([[], [], []]);
});

test('a session saved again is not hit by the delete of its predecessor', async () => {
  await openLibrary('sprint');
  store().removeLibrarySession('sprint');
  store().addLibrarySession(session('new', { title: 'sprint' }));
  // A 503 is not final, so 'sprint' stays among the deletes. The create then gets that very id,
  // and `confirmCreate` has to strike it out, or the next load would delete the new session.
  (await next('delete sprint')).fail(503);
  (await next('create new')).answer();
  await settle();
  expect([shown(), deletes()]).toEqual([['sprint'], []]);
});

// A 4xx status is final and ends the delete, except for the four that may pass. An error without a
// status counts as an unreachable server, and the delete is kept for the next load.
test.each([
  { status: 404, left: [] },
  { status: 403, left: [] },
  { status: 401, left: ['a'] },
  { status: 408, left: ['a'] },
  { status: 426, left: ['a'] },
  { status: 429, left: ['a'] },
  { status: 503, left: ['a'] },
  { status: undefined, left: ['a'] },
])('a delete that fails with $status leaves $left to delete', async ({ status, left }) => {
  await openLibrary('a');
  store().removeLibrarySession('a');
  (await next('delete a')).fail(status);
  await settle();
  expect(deletes()).toEqual(left);
  expect(shown()).toEqual([]);
});

test('the list brings back neither a removed session nor what an unsent one replaced', async () => {
  await openLibrary('a', 'b', 'sprint');
  store().addLibrarySession(session('new', { title: 'sprint' }));
  (await next('create new')).fail();
  const load = store().loadSessionLibrary();
  // The load has gone through its deletes by now, so the delete of 'a' queues behind this create
  // and the load does not wait for it. The 422 is final and lets the load go on to the list.
  const create = await next('create new');
  store().removeLibrarySession('a');
  create.fail(422);
  await settle();
  // The list does not go through the request chain, so it waits beside 'delete a' and `next` would
  // not do.
  server.waiting.find(({ name }) => name === 'list')!.answer();
  await load;
  expect([shown(), deletes()]).toEqual([['new*', 'b'], ['a']]);
});

test('what was edited while the server made its list is newer than the list', async () => {
  await openLibrary('a', 'b', 'c');
  store().removeLibrarySession('c');
  (await next('delete c')).fail();
  const load = store().loadSessionLibrary();
  (await next('delete c')).answer();
  const list = await next('list');
  // The server's list is settled here with 'a' and 'b', while its answer is still to come.
  list.arrive();
  store().removeLibrarySession('a');
  store().addLibrarySession(session('saved'));
  store().addLibrarySession(session('unsent'));
  await settle();
  // The list stays at place 0, so place 1 is the request that the chain has just let out.
  server.waiting[1]!.answer();
  await settle();
  server.waiting[1]!.answer();
  await settle();
  expect(server.log.slice(-3)).toEqual(['delete a', 'create saved', 'create unsent']);
  list.answer();
  await load;
  // The edits and confirmations are repeated on the list in their order: 'a' goes, 'saved' and
  // 'unsent' come in front, and the confirmed 'saved' moves to the top.
  expect([shown(), deletes()]).toEqual([['saved', 'unsent*', 'b'], []]);
});

describe('a load', () => {
  beforeEach(async () => {
    await storage.setSessionLibrary([
      session('new', { is_dirty: true }),
      session('newer', { is_dirty: true }),
      session('old'),
    ]);
    await storage.setSessionLibraryDeletes(['gone', 'going']);
    server = startServer([session('going'), session('from elsewhere')]);
  });

  test('sends deletes, then creates, then fetches', async () => {
    const load = store().loadSessionLibrary();
    await settle();
    expect(shown()).toEqual(['new*', 'newer*', 'old']);
    await answerAll(server);
    await load;
    expect(server.log).toEqual([
      'delete gone',
      'delete going',
      'create new',
      'create newer',
      'list',
    ]);
    // Nothing is unsent any more, so the server's list stands as it is, and 'old', which is not on
    // it, goes.
    expect([shown(), deletes()]).toEqual([['newer', 'new', 'from elsewhere'], []]);
  });

  test.each([
    { request: 'delete going', status: undefined, asked: 0 },
    { request: 'create new', status: 503, asked: 0 },
    // The others must not wait for a session that the server will never take.
    { request: 'create new', status: 422, asked: 2 },
    { request: 'list', status: undefined, asked: 0 },
  ])('asks $asked times more after "$request" failed with $status', async (given) => {
    const load = store().loadSessionLibrary();
    await settle();
    // Answers whatever comes before the request in question. The log already holds that one when
    // it is counted, so `asked` covers only later requests: after a 422 these are 'create newer'
    // and 'list'.
    while (server.waiting[0]!.name !== given.request) {
      server.waiting[0]!.answer();
      await settle();
    }
    const count = server.log.length;
    server.waiting[0]!.fail(given.status);
    await answerAll(server);
    await load;
    expect(server.log).toHaveLength(count + given.asked);
    // Only a failed list comes after the create was confirmed. Otherwise 'new' is still unsent,
    // after a 422 too.
    expect(shown()).toContain(given.request === 'list' ? 'new' : 'new*');
  });

  test('keeps what is saved while it reads the device', async () => {
    const load = store().loadSessionLibrary();
    // Both edits fall into the reading and are repeated on what it brings, so 'old' goes and 'at
    // once' stands in front.
    store().addLibrarySession(session('at once'));
    store().removeLibrarySession('old');
    await settle();
    expect(shown()).toEqual(['at once*', 'new*', 'newer*']);
    await answerAll(server);
    await load;
    expect(server.items().map(({ id }) => id)).toContain('at once');
  });
});

test.each([
  ['delete a', 'create c'],
  ['create c', 'delete a'],
])('the next user has nothing to do with the last one, whose "%s" is under way', async (first) => {
  await openLibrary('a', 'b');
  const remove = () => store().removeLibrarySession('a');
  const save = () => store().addLibrarySession(session('c'));
  for (const edit of first === 'delete a' ? [remove, save] : [save, remove]) edit();
  const underWay = await next(first);
  // The second edit is still queued. It finds another user when its turn comes and sends nothing,
  // and the answer to the first changes no list.
  store().logout();
  await storage.clearAll();
  store().setUser(makeUser({ id: 'next user' }));
  underWay.answer();
  await settle();
  expect(server.log).toEqual([first]);
  expect([await storage.getSessionLibrary(), await storage.getSessionLibraryDeletes()]).toEqual([
    [],
    [],
  ]);

  server = startServer();
  // With the device unreadable, only the emptying at the start of the load can remove the last
  // user's lists. It happens before the first await, so it shows at once.
  jest.spyOn(storage, 'getSessionLibrary').mockRejectedValueOnce(new Error('unreadable'));
  const load = store().loadSessionLibrary();
  expect([shown(), deletes()]).toEqual([[], []]);
  await answerAll(server);
  await load;
  expect(server.log).toEqual(['list']);
});

/** The same numbers for the same seed, 0..1. */
function randomFrom(seed: number): () => number {
  // The seed must not be 0, which would give nothing but 0. Seed 7919 gives 382258049 / 2147483647
  // first, about 0.178.
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

// Each seed gives 25 random steps, in which edits, loads, answers and failures mix. `wanted` keeps
// the minutes for each title as the user left them.
test('whatever order the answers come in, the library ends as the user left it', async () => {
  for (let seed = 1; seed <= 60; seed += 1) {
    await openLibrary('kept', 'removed');
    const random = randomFrom(seed * 7919);
    const wanted = new Map([['kept', 30]]);
    store().removeLibrarySession('removed');
    const loads: Promise<void>[] = [];
    for (let step = 0; step < 25; step += 1) {
      const action = random();
      // Undefined when nothing waits, and the step then passes without effect.
      const request = server.waiting[Math.floor(random() * server.waiting.length)];
      if (action < 0.15) {
        store().addLibrarySession(session(`${seed} ${step}`));
        wanted.set(`${seed} ${step}`, 30);
      } else if (action < 0.25) {
        // The same title once more.
        const change = { title: 'kept', duration_minutes: step };
        store().addLibrarySession(session(`${seed} ${step}`, change));
        wanted.set('kept', step);
      } else if (action < 0.35) {
        const removed = store().sessionLibrary.find(({ title }) => title !== 'kept');
        if (removed) store().removeLibrarySession(removed.id);
        wanted.delete(removed?.title ?? '');
      } else if (action < 0.45) loads.push(store().loadSessionLibrary());
      else if (action < 0.6) request?.arrive();
      else if (action < 0.75) request?.fail();
      else request?.answer();
      // Each `await null` lets pending promise callbacks run, so the next step falls at a varying
      // point within the slice's work.
      for (let tick = random() * 60; tick > 0; tick -= 1) await null;
    }
    await answerAll(server);
    await Promise.all(loads);
    // Failures here have no status, so what they left unsent is sent again by this last load,
    // which nothing disturbs.
    const load = store().loadSessionLibrary();
    await answerAll(server);
    await load;
    const lengths = (sessions: LibrarySession[]) =>
      Object.fromEntries(sessions.map((each) => [each.title, each.duration_minutes]));
    // The seed is compared with itself only to appear in the message of a failure.
    expect([seed, lengths(store().sessionLibrary)]).toEqual([seed, Object.fromEntries(wanted)]);
    expect(lengths(server.items())).toEqual(Object.fromEntries(wanted));
    // `lengths` would merge two sessions with one title, so the count is checked as well.
    expect([store().sessionLibrary.length, deletes()]).toEqual([wanted.size, []]);
  }
});
