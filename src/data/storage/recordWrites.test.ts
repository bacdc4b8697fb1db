/*
 * Drives the storage service the way the app does and checks two things after each write: the rows
 * that can be read back and the changes queued for the server. A fresh test storage is opened
 * before each test and kept in the shared `storage` variable, so no test sees rows or changes of
 * another. The `set…` calls lay down a starting state, the add, update and remove calls are what
 * is tested. Where a test makes two writes in a row, it may empty the queue in between to see what
 * the later one queues by itself.
 */
import {
  makeAthlete,
  makeAthleteAvailability,
  makeBbtReading,
  makeDailySleep,
  makeDiaryEntry,
  makeEquipment,
  makeFitnessMetric,
  makePlanCompletion,
  makeTeam,
  makeTrainingPlan,
} from '@/testing/factories';
import { emptyQueue, openTestStorage, queuedIn } from '@/testing/openTestStorage';
import { type CollectionName, collectionKeys } from './collections';
import type { StorageService } from './storage';

/**
 * Lies before the `updated_at` that the rows start with, so a result shows whether the patch's
 * stamp or the stored one was taken.
 */
const earlier = '2026-01-01T00:00:00.000Z';
/**
 * The stamps of a local edit that waits to be sent. It serves as input for methods that don't
 * stamp by themselves, and as expectation for the rest.
 */
const unsent = { is_dirty: true, synced_at: null };

let storage: StorageService;

beforeEach(() => {
  storage = openTestStorage();
});

describe('a record saved under a stored id', () => {
  const id = 'a';
  // `rows` counts what is stored after the second add, `action` is what that add queues. The two
  // are independent: a second athlete "a" replaces the first, which leaves one row, but still
  // queues "create", because the plain add doesn't look at whether something was replaced. An
  // availability with the same id is appended, which leaves two.
  test.each([
    {
      kind: 'athlete',
      rows: 1,
      action: 'create',
      add: () => storage.addAthlete(makeAthlete({ id })),
      read: () => storage.getAthletes(),
    },
    {
      kind: 'female_cycle_bbt',
      rows: 1,
      action: 'update',
      add: () => storage.addFemaleCycleBbt(makeBbtReading({ id })),
      read: () => storage.getFemaleCycleBbt(),
    },
    {
      kind: 'training_plan',
      rows: 1,
      action: 'update',
      // Plans are stored with the stamps they bring, so the test has to set them for the check of
      // the stored row to hold.
      add: () => storage.addTrainingPlan(makeTrainingPlan({ id, ...unsent })),
      read: () => storage.getTrainingPlans(),
    },
    {
      kind: 'diary_entry',
      rows: 1,
      action: 'update',
      // An undefined `is_dirty` counts as a local edit. With false the entry would be stored and
      // nothing queued.
      add: () => storage.addDiaryEntry({ ...makeDiaryEntry({ id }), is_dirty: undefined }),
      read: () => storage.getDiaryEntries(),
    },
    {
      kind: 'athlete_availability',
      rows: 2,
      action: 'create',
      add: () => storage.addAthleteAvailability(makeAthleteAvailability({ id })),
      read: () => storage.getAthleteAvailabilities(),
    },
    {
      kind: 'fitness_metric',
      rows: 2,
      action: 'create',
      add: () => storage.addFitnessMetric(makeFitnessMetric({ id })),
      read: () => storage.getFitnessMetrics(),
    },
  ])('$kind: $rows stored, "$action" queued', async ({ kind, rows, action, add, read }) => {
    await add();
    expect(await queuedIn(storage)).toEqual([`create ${kind} a`]);
    // Without the first change out of the way, the one read below couldn't be put down to the
    // second add alone.
    await emptyQueue(storage);
    await add();
    // Arrays have to be of equal length to match, so this checks the number of rows as well as
    // their stamps.
    expect(await read()).toMatchObject(Array(rows).fill({ id, ...unsent }));
    const [change] = await storage.getPendingChanges();
    // Where ids repeat, the new row stands at the end, so the queued data has to be that of the
    // last one.
    expect(change).toMatchObject({ type: kind, action, id, data: (await read()).at(-1) });
  });
});

test('six collections keep rows with equal ids, the others the last one of them', async () => {
  const rows = [{ id: 'a', note: 1 }, { id: 'b' }, { id: 'a', note: 2 }];
  const repeating: string[] = [];
  // Goes through the collections by their keys, so a new one is tested as soon as it is listed. It
  // needs a setter and a getter named after its key, like `setTeams` and `getTeams` for `teams`,
  // or the call throws.
  for (const name of Object.keys(collectionKeys) as CollectionName[]) {
    const accessor = name[0]!.toUpperCase() + name.slice(1);
    const methods = storage as unknown as Record<string, (rows?: unknown) => Promise<unknown>>;
    await methods[`set${accessor}`]!(rows);
    const stored = (await methods[`get${accessor}`]!()) as unknown[];
    // Where ids don't repeat, the later "a" takes the place of the earlier one: note 2 comes first
    // and "b" second.
    if (stored.length === 3) repeating.push(name);
    else expect(stored).toMatchObject([rows[2], rows[1]]);
  }
  // The order counts here too: it is that of the keys in `collectionKeys`.
  expect(repeating).toEqual([
    'trainingPlans',
    'planCompletions',
    'athleteAvailabilities',
    'dailySleeps',
    'fitnessMetrics',
    'fitnessAggregates',
  ]);
});

// `stored` is what the row's stamps must be afterwards, by default the patch itself. A local edit
// clears `synced_at` unless the patch brings one, as in the third case. A null `is_dirty`, unlike
// an undefined one, is no local edit: the row is marked clean, keeps its old `synced_at` and
// queues nothing.
test.each([
  { patch: {}, stored: unsent, isQueued: true },
  { patch: { is_dirty: undefined }, stored: unsent, isQueued: true },
  { patch: { is_dirty: true, synced_at: earlier }, isQueued: true },
  { patch: { is_dirty: false, synced_at: earlier }, isQueued: false },
  {
    patch: { is_dirty: null },
    stored: { is_dirty: false, synced_at: makeTeam().synced_at },
    isQueued: false,
  },
])('an update with $patch', async ({ patch, stored = patch, isQueued }) => {
  // The first team shows that other rows and their order stay as they are, and revision 7 has to
  // survive a patch that doesn't mention it.
  await storage.setTeams([makeTeam({ id: 'a' }), makeTeam({ id: 't', revision: 7 })]);
  await storage.updateTeam('t', { name: 'Seniors', ...patch } as object);
  const expected = { ...makeTeam({ id: 't', name: 'Seniors', revision: 7 }), ...stored };
  expect(await storage.getTeams()).toEqual([makeTeam({ id: 'a' }), expected]);
  const changes = await storage.getPendingChanges();
  expect(changes.map(({ action, data }) => [action, data])).toEqual(
    isQueued ? [['update', expected]] : [],
  );
});

// Covers both kinds of updater, the plain one and the one that logs a warning: neither makes a
// record out of a patch.
test('an update of an unknown record does nothing', async () => {
  await storage.updateTeam('t', { name: 'Seniors' });
  await storage.updateTrainingPlan('p', { name: 'Build' });
  expect([await storage.getTeams(), await storage.getTrainingPlans()]).toEqual([[], []]);
  expect(await queuedIn(storage)).toEqual([]);
});

describe('updated_at after an update', () => {
  const id = 'a';
  const stored = '2026-01-10T15:30:00.000Z';
  // One entry for each way of setting the stamp, with plans and completions sharing theirs. Each
  // stores a single row, patches it and reads the collection back.
  const kinds = {
    team: async (patch: object) => {
      await storage.setTeams([makeTeam({ id })]);
      await storage.updateTeam(id, patch);
      return storage.getTeams();
    },
    plan: async (patch: object) => {
      await storage.setTrainingPlans([makeTrainingPlan({ id })]);
      await storage.updateTrainingPlan(id, patch);
      return storage.getTrainingPlans();
    },
    completion: async (patch: object) => {
      await storage.setPlanCompletions([makePlanCompletion({ id })]);
      await storage.updatePlanCompletion(id, patch);
      return storage.getPlanCompletions();
    },
    night: async (patch: object) => {
      await storage.setDailySleeps([makeDailySleep({ id })]);
      await storage.updateDailySleep(id, patch);
      return storage.getDailySleeps();
    },
  };
  const own = { updated_at: earlier };
  const fromServer = { is_dirty: false };
  // Teams take the stamp from the patch or keep the old one. Plans and completions take the
  // patch's, else the current time for a local edit and the old stamp for a change from the
  // server; a null in the patch counts as none. Nights get the time of the write even if the patch
  // comes from the server with a stamp of its own.
  test.each<[keyof typeof kinds, object, string]>([
    ['team', {}, stored],
    ['team', own, earlier],
    ['plan', {}, 'now'],
    ['plan', own, earlier],
    ['plan', fromServer, stored],
    ['completion', { ...fromServer, updated_at: null }, stored],
    ['night', {}, 'now'],
    ['night', { ...fromServer, ...own }, 'now'],
  ])('%s with %j: %s', async (kind, patch, expected) => {
    // ISO strings in UTC sort as text in the order of time. The comparison allows equality, as the
    // write may fall into the same millisecond.
    const start = new Date().toISOString();
    const [row] = await kinds[kind](patch);
    if (expected === 'now') expect(row!.updated_at! >= start).toBe(true);
    else expect(row!.updated_at).toBe(expected);
  });
});

test('a delete tells the server which state was deleted, also of a record not stored here', async () => {
  // The cast lets a team stand in for a membership, since the test looks only at the id and the
  // revision.
  await storage.setAthleteTeams([{ ...makeTeam(), id: 'a', revision: 7 } as never]);
  await storage.removeAthleteTeam('a');
  await storage.removeAthleteTeam('unknown');
  expect(await storage.getAthleteTeams()).toEqual([]);
  // For the unknown record there is no revision to tell, yet its deletion is queued all the same.
  expect((await storage.getPendingChanges()).map(({ data }) => data)).toEqual([
    { id: 'a', deleted: true, revision: 7 },
    { id: 'unknown', deleted: true },
  ]);
});

test('a local removal takes the queued change along', async () => {
  await storage.addDailySleep(makeDailySleep({ id: 'a' }));
  // Has the same id as the night on purpose: the queued change is dropped by kind and id together,
  // so this one must stay.
  await storage.addFitnessMetric(makeFitnessMetric({ id: 'a' }));
  await storage.removeDailySleep('a');
  expect(await storage.getDailySleeps()).toEqual([]);
  expect(await queuedIn(storage)).toEqual(['create fitness_metric a']);
});

describe('a second night for the same day', () => {
  const byHand = { id: 'hand', source: 'manual' } as const;
  const imported = { id: 'phone', source: 'health_connect' } as const;
  // A night by hand replaces an import in place. As its id is another one, the old record is
  // queued for deletion before the new one is queued. The same import again is a plain update, and
  // an import after a night by hand changes and queues nothing.
  test.each([
    {
      stored: imported,
      next: byHand,
      queued: ['delete daily_sleep phone', 'update daily_sleep hand'],
    },
    { stored: imported, next: imported, queued: ['update daily_sleep phone'] },
    { stored: byHand, next: imported, queued: [] },
  ])('$next.id after $stored.id: $queued', async ({ stored, next, queued }) => {
    await storage.setDailySleeps([makeDailySleep({ ...stored, revision: 7 })]);
    await storage.addDailySleep(makeDailySleep({ ...next, notes: 'second' }));
    const nights = await storage.getDailySleeps();
    expect(nights).toMatchObject([queued.length > 0 ? { ...next, notes: 'second' } : stored]);
    // The revision belongs to the record on the server, so it passes on only under the same id:
    // "phone" after "phone" keeps 7, "hand" after "phone" has none.
    expect(nights[0]!.revision).toBe(nights[0]!.id === stored.id ? 7 : undefined);
    expect(await queuedIn(storage)).toEqual(queued);
  });
});

test('cycle settings are made, changed and marked as sent', async () => {
  const read = async () => (await storage.getCycleSettings()).a;
  await storage.updateCycleSettings('a', { share_phases_with_coach: true });
  expect(await read()).toMatchObject({ athlete_id: 'a', share_phases_with_coach: true, ...unsent });
  const [change] = await storage.getPendingChanges();
  // Settings are stored by athlete without an id of their own; the queued copy gets the athlete's
  // id as its id.
  expect(change).toMatchObject({ action: 'create', id: 'a', data: { id: 'a', ...(await read()) } });

  await emptyQueue(storage);
  const { updated_at } = (await read())!;
  // Stands for the confirmation after sending: it changes only the sync stamps, keeps `updated_at`
  // and must not queue the settings again.
  await storage.updateCycleSettings('a', { is_dirty: false, synced_at: earlier });
  expect(await read()).toEqual({
    athlete_id: 'a',
    share_phases_with_coach: true,
    updated_at,
    is_dirty: false,
    synced_at: earlier,
  });
  expect(await queuedIn(storage)).toEqual([]);
  await storage.updateCycleSettings('a', { share_phases_with_coach: false });
  expect(await queuedIn(storage)).toEqual(['update cycle_settings a']);
});

test('click values that a server sent as text are stored as numbers', async () => {
  await storage.addEquipment(makeEquipment({ correction_click_mm: '0.25' as never }));
  // The conversion comes before both storing and queueing, so the server gets the number as well.
  const [change] = await storage.getPendingChanges();
  expect(change!.data.correction_click_mm).toBe(0.25);
  expect((await storage.getEquipment())[0]!.correction_click_mm).toBe(0.25);
});

test('whoever is back is back from all that is open, and still away next month', async () => {
  // On the 10th only "ill" and "injured" are open and under way. "camp" has its own end, "later"
  // hasn't begun, and "other" belongs to another athlete.
  const blocks = [
    { id: 'ill', starts_on: '2026-01-05', ends_on: null },
    { id: 'injured', starts_on: '2026-01-08', ends_on: null },
    { id: 'camp', starts_on: '2026-01-08', ends_on: '2026-01-12' },
    { id: 'later', starts_on: '2026-02-01', ends_on: null },
    { id: 'other', starts_on: '2026-01-05', ends_on: null, athlete_id: 'somebody else' },
  ];
  for (const block of blocks) await storage.addAthleteAvailability(makeAthleteAvailability(block));
  const { athlete_id } = makeAthleteAvailability();
  await storage.endOpenAvailabilities(athlete_id, '2026-01-10');
  const ends = (await storage.getAthleteAvailabilities()).map(({ id, ends_on }) => [id, ends_on]);
  expect(Object.fromEntries(ends)).toEqual({
    ill: '2026-01-10',
    injured: '2026-01-10',
    camp: '2026-01-12',
    later: null,
    other: null,
  });
});
