/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { makeAthlete, makeDiaryEntry } from '@/testing/factories';
import type { Server } from '../createServer';
import { inTransaction } from '../database/transaction';
import { freshDatabase } from '../testing/freshDatabase';
import { createUser, signIn } from '../testing/signIn';
import { ChangeSet } from './changeSet';
import { raiseClock } from './clock';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

test('what a request has changed or not read is neither written over nor emptied by its next steps', async () => {
  const athlete = makeAthlete({ id: randomUUID() });
  const entry = makeDiaryEntry({ id: randomUUID(), athlete_id: athlete.id, content: 'Windy.' });
  const phone = await signIn(server, await createUser(server, 'Jana'));
  await phone.sync({ athletes: [{ ...athlete }], diary_entries: [{ ...entry }] });

  await inTransaction(server.database, async (transaction) => {
    const records = new ChangeSet(transaction, await raiseClock(transaction), 'phone');
    await records.load([athlete.id]);
    const stored = records.find('athlete', athlete.id)!;
    // They have their athlete's id, and nothing hangs on them.
    await records.bury({ ...stored, type: 'cycle_settings' });
    const [child] = await records.childrenOf([stored]);
    expect(child!.data).toMatchObject({ content: 'Windy.' });

    records.put({ ...child!, data: { ...child!.data, content: 'Calm.' } });
    await records.load([entry.id]);
    expect(records.find('diary_entry', entry.id)!.data).toMatchObject({ content: 'Calm.' });
  });
});
