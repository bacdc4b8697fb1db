import { makeAthlete, makeDailySleep } from '@/testing/factories';
import { createMemoryKeyValueStore, withFaults } from '@/testing/memoryKeyValueStore';
import { openTestStorage } from '@/testing/openTestStorage';
import { CHUNK_SIZE } from './chunks';
import type { StorageService } from './storage';

/**
 * Random work on a device whose writes fail now and then, with restarts, against a plain model:
 * what was reported as saved stands, together with its queued change, and nothing else does.
 */
test.each([1, 2, 3])('random work with faults and restarts, seed %i', async (seed) => {
  const random = randomNumbers(seed);
  const text = 'x'.repeat(CHUNK_SIZE / 4);
  const rows = createMemoryKeyValueStore();
  let writesLeft = Number.POSITIVE_INFINITY;
  let starts = 0;
  /** What the run before was still writing ends with it. */
  const start = () => {
    starts += 1;
    const own = starts;
    const beforeWrite = () => {
      writesLeft -= 1;
      if (writesLeft < 0 || own < starts) throw new Error('full');
    };
    return openTestStorage(withFaults(rows, { beforeWrite }));
  };
  let model: Model = { athletes: {}, nights: {}, queue: {} };
  let storage = start();
  let failures = 0;
  for (let round = 0; round < 300; round += 1) {
    const id = String(random(8));
    const { work, after } = steps(id, `${round} ${text.slice(0, random(text.length))}`)[random(7)]!;
    writesLeft = random(3) === 0 ? random(4) : Number.POSITIVE_INFINITY;
    try {
      await work(storage, model);
      model = after(model);
    } catch (error) {
      expect(String(error)).toMatch(/full|rolled back/);
      failures += 1;
    }
    if (random(4) === 0) storage = start();
    writesLeft = Number.POSITIVE_INFINITY;
    expect(await modelOf(storage)).toEqual(model);
  }
  expect(failures).toBeGreaterThan(10);
});

interface Model {
  athletes: Record<string, string>;
  /** Each athlete has one night, under the same id. */
  nights: Record<string, string>;
  queue: Record<string, string>;
}

interface Step {
  work: (storage: StorageService, model: Model) => Promise<unknown>;
  after: (model: Model) => Model;
}

function steps(id: string, text: string): Step[] {
  const without = (record: Record<string, string>, ...keys: string[]) =>
    Object.fromEntries(Object.entries(record).filter(([key]) => !keys.includes(key)));
  const athlete = `athlete:${id}`;
  const night = `daily_sleep:${id}`;
  const saveAthlete: Step = {
    work: (to, { athletes }) =>
      id in athletes
        ? to.updateAthlete(id, { firstname: text })
        : to.addAthlete(makeAthlete({ id, firstname: text })),
    after: ({ athletes, nights, queue }) => ({
      athletes: { ...athletes, [id]: text },
      nights,
      queue: {
        ...queue,
        [athlete]: id in athletes && queue[athlete] !== 'create' ? 'update' : 'create',
      },
    }),
  };
  return [
    saveAthlete,
    saveAthlete,
    {
      work: (to) => to.addDailySleep(makeDailySleep({ id, athlete_id: id, notes: text })),
      after: ({ athletes, nights, queue }) => ({
        athletes,
        nights: { ...nights, [id]: text },
        queue: {
          ...queue,
          [night]: id in nights && queue[night] !== 'create' ? 'update' : 'create',
        },
      }),
    },
    {
      work: (to) => to.deleteAthlete(id),
      after: ({ athletes, nights, queue }) => ({
        athletes: without(athletes, id),
        nights: without(nights, id),
        queue: { ...queue, ...(id in nights && { [night]: 'delete' }), [athlete]: 'delete' },
      }),
    },
    {
      work: (to) => to.removeDailySleep(id),
      after: ({ athletes, nights, queue }) => ({
        athletes,
        nights: without(nights, id),
        queue: without(queue, night),
      }),
    },
    {
      work: (to) =>
        to.removePendingChanges([
          { type: 'athlete', id },
          { type: 'daily_sleep', id },
        ]),
      after: (model) => ({ ...model, queue: without(model.queue, athlete, night) }),
    },
    {
      work: (to) => to.clearHealthData(),
      after: ({ athletes, queue }) => ({
        athletes,
        nights: {},
        queue: without(queue, ...Object.keys(queue).filter((key) => key.startsWith('daily'))),
      }),
    },
  ];
}

async function modelOf(from: StorageService): Promise<Model> {
  const [athletes, nights, queue] = await Promise.all([
    from.getAthletes(),
    from.getDailySleeps(),
    from.getPendingChanges(),
  ]);
  return {
    athletes: Object.fromEntries(athletes.map((row) => [row.id, row.firstname])),
    nights: Object.fromEntries(nights.map((row) => [row.id, row.notes!])),
    queue: Object.fromEntries(queue.map(({ type, id, action }) => [`${type}:${id}`, action])),
  };
}

function randomNumbers(seed: number): (limit: number) => number {
  let state = seed;
  return (limit) => {
    state = (state * 48271) % 2147483647;
    return state % limit;
  };
}
