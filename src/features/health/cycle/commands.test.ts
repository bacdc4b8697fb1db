/*
 * Runs the cycle and temperature commands against the storage and compares what is stored
 * afterwards. Cycles are written as short lines of text, so that one expectation covers the dates
 * and lengths of all neighbours, not just those of the cycle a command was called for. `queued`
 * shows which records wait to be sent, which reveals needless writes. Each test begins with
 * `startAnew`, and each group then adds its own records.
 */
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { makeBbtReading, makeFemaleCycle } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import type { BbtReading } from '../model/femaleCycle';
import {
  changeCycle,
  deleteCycle,
  logPeriodEnd,
  logPeriodStart,
  type ReadingFields,
  repairCycles,
  saveReading,
} from './commands';

const athleteId = 'eva';
const queued = async () =>
  (await storage.getPendingChanges()).map(({ type, id }) => `${type} ${id}`);

/** "start, end of the period, end, days of the cycle and of the period", oldest first. */
const cycles = async () =>
  (await storage.getFemaleCycles())
    .sort((a, b) => a.start_date.localeCompare(b.start_date))
    .map((cycle) =>
      [
        cycle.start_date,
        cycle.period_end_date,
        cycle.end_date,
        cycle.cycle_length,
        cycle.period_length,
      ]
        .map((value) => String(value ?? '-').replace('2026-', ''))
        .join(' '),
    );
/**
 * The ids are generated, so a cycle is found by its start. The assertion holds only for days on
 * which a test has made one.
 */
const cycleFrom = async (day: string) =>
  (await storage.getFemaleCycles()).find(({ start_date }) => start_date === day)!;

beforeEach(startAnew);

describe('two cycles', () => {
  // The second start closes the first cycle: from 03-01 to 03-28 it has 28 days. The second stays
  // open, without end or length.
  beforeEach(async () => {
    await logPeriodStart(athleteId, '2026-03-01');
    await logPeriodStart(athleteId, '2026-03-29');
  });

  // Passes the cycle as it is stored now as `shown`, as a form would after opening it.
  const change = async (day: string, changes: object) => {
    const shown = await cycleFrom(day);
    await changeCycle({ id: shown.id, userId: '', shown, changes });
  };

  // Each row has a title, an action and all cycles expected after it. Period lengths count both
  // ends: 03-29 to 04-02 is 5 days. An end on 04-30 is too late for the cycle of 03-29, so one
  // from 04-26 is made, and the cycle before it ends on 04-25. From 03-29 to 08-01 it is 125 days,
  // so that cycle gets an end but no length.
  test.each<[string, () => Promise<void>, string[]]>([
    ['stand side by side', async () => {}, ['03-01 - 03-28 28 -', '03-29 - - - -']],
    [
      'make room for one between them',
      () => logPeriodStart(athleteId, '2026-03-15'),
      ['03-01 - 03-14 14 -', '03-15 - 03-28 14 -', '03-29 - - - -'],
    ],
    [
      'ignore a start that is there',
      () => logPeriodStart(athleteId, '2026-03-29'),
      ['03-01 - 03-28 28 -', '03-29 - - - -'],
    ],
    [
      'follow a corrected start',
      () => change('2026-03-29', { start_date: '2026-03-31' }),
      ['03-01 - 03-30 30 -', '03-31 - - - -'],
    ],
    [
      'open again when the last start was a mistake',
      async () => deleteCycle(await cycleFrom('2026-03-29')),
      ['03-01 - - - -'],
    ],
    [
      'take the end of a period',
      () => logPeriodEnd(athleteId, '2026-04-02'),
      ['03-01 - 03-28 28 -', '03-29 04-02 - - 5'],
    ],
    [
      'are followed by a new one when its period ended and its start was never logged',
      () => logPeriodEnd(athleteId, '2026-04-30'),
      ['03-01 - 03-28 28 -', '03-29 - 04-25 28 -', '04-26 04-30 - - 5'],
    ],
    [
      'have no length after a pause of more than 100 days',
      () => logPeriodStart(athleteId, '2026-08-01'),
      ['03-01 - 03-28 28 -', '03-29 - 07-31 - -', '08-01 - - - -'],
    ],
  ])('%s', async (_, act, expected) => {
    await act();
    expect(await cycles()).toEqual(expected);
  });

  // Logging the two starts has queued changes, which are removed first so that only those of the
  // repair are counted. Fitting cycles then queue nothing. After a length of 0 is stored as
  // already sent, just that one cycle is corrected and queued.
  test('are repaired where they don’t fit, and nothing else is written', async () => {
    await storage.removePendingChanges(await storage.getPendingChanges());
    await repairCycles(athleteId);
    expect(await queued()).toEqual([]);
    const { id } = await cycleFrom('2026-03-01');
    await storage.updateFemaleCycle(id, { cycle_length: 0, is_dirty: false });
    await repairCycles(athleteId);
    expect(await queued()).toEqual([`female_cycle ${id}`]);
    expect(await cycles()).toEqual(['03-01 - 03-28 28 -', '03-29 - - - -']);
  });
});

describe('a temperature', () => {
  const typed = makeBbtReading({
    id: 'typed',
    athlete_id: athleteId,
    date: '2026-03-02',
    temperature: 36.5,
  });
  // Differs from the typed one in its id, its day and where it came from, so each test can tell by
  // the source which of them is left.
  const imported: BbtReading = {
    ...typed,
    id: 'phone',
    date: '2026-03-03',
    source: 'health_connect',
  };
  const readings = async () =>
    (await storage.getFemaleCycleBbt())
      .map(({ date, temperature, source }) => `${date} ${temperature} ${source}`)
      .sort();
  // For corrections. A new reading is saved without `shown`, as the first test below does.
  const save = (shown: BbtReading, changes: Partial<ReadingFields>) =>
    saveReading(athleteId, { id: shown.id, userId: '', shown, changes });

  beforeEach(async () => {
    await storage.setFemaleCycles([
      makeFemaleCycle({ id: 'march', athlete_id: athleteId, start_date: '2026-03-01' }),
    ]);
    // Both count as already sent, so whatever is queued later comes from the test.
    await storage.setFemaleCycleBbt([typed, imported].map((row) => ({ ...row, is_dirty: false })));
  });

  // First a new reading takes the place of the typed one on 03-02 and gets the cycle covering that
  // day. Moved to 03-03, it also replaces the imported one, which leaves a single row.
  test('replaces the one of its day, typed or moved there', async () => {
    const changes = { date: '2026-03-02', temperature: 36.9, measurement_time: null };
    await saveReading(athleteId, { id: 'new', userId: '', changes });
    expect(await readings()).toEqual(['2026-03-02 36.9 manual', '2026-03-03 36.5 health_connect']);
    const [stored] = (await storage.getFemaleCycleBbt()).filter(({ id }) => id === 'new');
    expect(stored!.cycle_id).toBe('march');
    await save(stored!, { date: '2026-03-03' });
    expect(await readings()).toEqual(['2026-03-03 36.9 manual']);
  });

  // The correction removes the imported row and adds a typed one with another id. That is why the
  // import for 03-03 brings nothing back although its id is new, and why a second edit through the
  // old id fails with `RecordGone`.
  test('counts as typed once it was corrected, and no import brings the old one back', async () => {
    await save(imported, { date: '2026-03-04', temperature: 36.7 });
    const isWanted = () => true;
    await storage.importHealthRecords(
      { femaleCycleBbt: [{ ...imported, id: 'again' }] },
      { isWanted },
    );
    expect(await readings()).toEqual(['2026-03-02 36.5 manual', '2026-03-04 36.7 manual']);
    await expect(save(imported, { temperature: 36.8 })).rejects.toThrow(RecordGone);
  });

  // Both readings lose their link to the cycle, but only the one that was still unsent is queued
  // along with the deletion. The imported one isn't sent just because of the link.
  test('stays when its cycle is deleted, and is sent without it', async () => {
    await storage.setFemaleCycleBbt([
      { ...typed, cycle_id: 'march', is_dirty: true },
      { ...imported, cycle_id: 'march', is_dirty: false },
    ]);
    await deleteCycle((await storage.getFemaleCycles())[0]!);
    expect((await storage.getFemaleCycleBbt()).map(({ cycle_id }) => cycle_id)).toEqual([
      null,
      null,
    ]);
    expect(await queued()).toEqual(['female_cycle_bbt typed', 'female_cycle march']);
  });
});
