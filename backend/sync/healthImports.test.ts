/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { createUser, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  async function twoPhones() {
    const user = await createUser(server, 'Ida');
    const phones = [await signIn(server, user), await signIn(server, user)] as const;
    const athlete = newRow({ firstname: 'Ida', lastname: 'Malá' });
    await phones[0].sync({ athletes: [athlete] });
    await phones[1].sync();
    const value = (fields: object) =>
      newRow({
        athlete_id: athlete.id,
        metric_type: 'steps',
        value: 8000,
        measured_at: '2026-01-05T11:00:00.000Z',
        health_source_id: 'steps_2026-01-05',
        source: 'health_connect',
        ...fields,
      });
    return { phones, value };
  }

  test('of the same value from two phones one stays, the corrected one before an import', async () => {
    const { phones, value } = await twoPhones();
    const weighing = { metric_type: 'weight', value: 70, measured_at: '2026-01-05T06:30:00.000Z' };
    const corrected = value({ value: 9000, source: 'manual' });
    const others = [value({ ...weighing, health_source_id: 'a' }), value({ metric_type: 'hrv' })];
    await phones[0].sync({ fitness_metrics: [corrected, ...others] });
    const later = { ...weighing, measured_at: '2026-01-05T18:00:00.000Z' };
    await phones[1].sync({
      fitness_metrics: [
        value({}),
        value({ ...weighing, health_source_id: 'b' }),
        value({ ...later, health_source_id: 'c' }),
      ],
    });
    phones[0].forget();
    const rows = (await phones[0].sync()).changes.fitness_metrics!;
    const live = rows.filter((row) => !row.deleted_at && row.metric_type);
    expect(live.map((row) => `${row.metric_type} ${row.value}`).sort()).toEqual([
      'hrv 8000',
      'steps 9000',
      'weight 70',
      'weight 70',
    ]);
  });

  test('a day’s value counts for its day, though a phone in New Zealand read it at another noon', async () => {
    const { phones, value } = await twoPhones();
    const there = value({ measured_at: '2026-01-04T23:00:00.000Z' });
    const days = () =>
      server.database
        .selectFrom('records')
        .select(['day', 'lookup'])
        .where('id', '=', there.id)
        .executeTakeFirst();
    const { changes } = await phones[0].sync({ fitness_metrics: [there] });
    expect(changes.fitness_aggregates).toMatchObject([{ date: '2026-01-05', avg_value: 8000 }]);

    const earlier = { day: '2026-01-04', lookup: '2026-01-04' };
    await server.database.updateTable('records').set(earlier).where('id', '=', there.id).execute();
    const name = 'imported values on their own days';
    await server.database.deleteFrom('migrations').where('name', '=', name).execute();
    await database.startServer();
    expect(await days()).toEqual({ day: '2026-01-05', lookup: '2026-01-05' });

    await phones[1].sync({ fitness_metrics: [value({})] });
    phones[1].forget();
    const rows = (await phones[1].sync()).changes.fitness_metrics!;
    expect(rows.filter((row) => !row.deleted_at && row.metric_type)).toHaveLength(1);
  });

  test('an import gives way to what was corrected or deleted meanwhile, without a question', async () => {
    const { phones, value } = await twoPhones();
    const [steps, gone] = [value({}), value({ health_source_id: 'steps_2026-01-06' })];
    const sent = await phones[0].sync({ fitness_metrics: [steps, gone] });
    const seen = sent.changes.fitness_metrics!;
    await phones[1].sync();
    await phones[1].sync({
      fitness_metrics: [
        { ...seen[0]!, value: 9000, source: 'manual' },
        { id: gone.id, deleted: true, revision: seen[1]!.revision },
      ],
    });
    const renewed = seen.map((row) => ({ ...row, value: 8500 }));
    const answer = await phones[0].sync({ fitness_metrics: renewed });
    expect(answer.conflicts).toEqual([]);
    const told = answer.changes.fitness_metrics!;
    expect(told.find(({ id }) => id === steps.id)).toMatchObject({ value: 9000 });
    expect(told.find(({ id }) => id === gone.id)!.deleted_at).toBeTruthy();
  });
});
