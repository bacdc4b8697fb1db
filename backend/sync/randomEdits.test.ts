/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { type Backup, type Outcome, RandomEdits } from '../testing/randomEdits';
import { answerParts } from './changedRows';

// `npm run bench` sets both and reads what is printed.
const seeds = (process.env.RANDOM_SEEDS ?? '1 2').split(' ').map(Number);
jest.setTimeout(600_000);
const edits = Number(process.env.RANDOM_EDITS ?? 150);

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let servers: Server[];
  beforeAll(async () => {
    servers = [await database.startServer(), await database.startServer()];
  });

  const play = async (seed: number, backup?: Backup): Promise<Outcome> => {
    const outcome = await new RandomEdits(servers, seed, backup).run(edits);
    if (process.env.RANDOM_EDITS) process.stdout.write(`OUTCOME ${JSON.stringify(outcome)}\n`);
    return outcome;
  };

  test.each<number>(seeds)(
    'two users’ devices lose nothing and end alike, seed %s',
    async (seed) => {
      // Of every second one, all but the shortest answers come in parts.
      answerParts.bytes = seed % 2 === 0 ? 3000 : 12_000_000;
      const outcome = await play(seed);
      expect(outcome).toMatchObject({
        returnedParts: [],
        lostEdits: [],
        doubledRecords: [],
        differences: [],
        damage: [],
      });
      expect(outcome.falseConflicts).toBeLessThanOrEqual(edits / 50);
    },
  );

  test.each<number>(seeds)(
    'nor do they when the servers go on from an older copy, seed %s',
    async (seed) => {
      const outcome = await play(seed, database);
      expect(outcome).toMatchObject({
        damage: [],
        lostEdits: [],
        doubledRecords: [],
        differences: [],
      });
    },
  );
});
