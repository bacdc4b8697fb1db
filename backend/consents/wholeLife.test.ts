/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { shareItem } from '../testing/sharing';
import { createUser, password, type Row, signIn } from '../testing/signIn';
import { tablesWith } from '../testing/tablesWith';

type Device = Awaited<ReturnType<typeof signIn>>;

const HER_WEIGHT = 61.0625;

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  let day = 0;
  const nextDay = () => {
    day += 1;
    return new Date(Date.UTC(2025, 0, day)).toISOString().slice(0, 10);
  };

  const night = (athlete: Row, notes: string, fields: object = {}) =>
    newRow({ athlete_id: athlete.id, date: nextDay(), source: 'manual', notes, ...fields });

  async function send(device: Device, changes: Record<string, Row[]>) {
    expect((await device.sync(changes)).reasons).toEqual([]);
  }

  async function call(device: Device, route: string, body?: object) {
    const answer = await device.call(route, body);
    expect([200, 204]).toContain(answer.status);
    return answer.body;
  }

  const mark = (device: Device, { id }: Row) => call(device, `PUT /athletes/${id}/set-my-athlete`);

  /** One of each that she records of herself: typed, imported, and one that she deletes again. */
  async function recordHerself(phone: Device, athlete: Row) {
    const of = { athlete_id: athlete.id };
    const deleted = night(athlete, 'her own');
    await send(phone, {
      athletes: [
        { ...athlete, weight: HER_WEIGHT, health_sharing_settings: { share_sleep: true } },
      ],
      daily_sleeps: [
        deleted,
        night(athlete, 'her own'),
        night(athlete, 'her own', { source: 'health_connect', health_source_id: `her own ${day}` }),
      ],
      fitness_metrics: [
        newRow({
          ...of,
          metric_type: 'weight',
          value: HER_WEIGHT,
          measured_at: '2026-01-09T07:00',
        }),
      ],
    });
    await send(phone, { daily_sleeps: [{ ...deleted, deleted: true }] });
  }

  const recordCycle = (phone: Device, { id: athlete_id }: Row) =>
    send(phone, {
      female_cycles: [newRow({ athlete_id, start_date: '2026-01-02', notes: 'her own' })],
      female_cycle_bbt: [
        newRow({ athlete_id, date: '2026-01-02', temperature: 36.5, notes: 'her own' }),
      ],
    });

  test.each(['withdraws her consents', 'deletes her account'])(
    'nothing is left that an athlete recorded of herself when she %s',
    async (end) => {
      const [eva, jana, petr] = [
        await createUser(server, 'Eva'),
        await createUser(server, 'Jana'),
        await createUser(server, 'Petr'),
      ];
      const [phone, coach, nextCoach] = [
        await signIn(server, eva),
        await signIn(server, jana),
        await signIn(server, petr),
      ];
      const profile = () => newRow({ firstname: 'Eva', gender: 'female' });

      // Without a network she typed a night before the server knew whose profile it is.
      const first = profile();
      await send(phone, { athletes: [first], daily_sleeps: [night(first, 'her own')] });
      await mark(phone, first);
      await recordHerself(phone, first);
      await recordCycle(phone, first);

      // She trains a girl, whom she once marked by mistake.
      const girl = newRow({ firstname: 'Ida' });
      await send(phone, { athletes: [girl], daily_sleeps: [night(girl, 'of the girl')] });
      await mark(phone, girl);
      await mark(phone, first);
      await send(phone, { daily_sleeps: [night(girl, 'of the girl')] });

      // A coach connects her with his profile, which is her from then on; later they part.
      const second = profile();
      const coachsNight = night(second, 'by the coach');
      await send(coach, {
        athletes: [second],
        daily_sleeps: [coachsNight, night(second, 'by the coach')],
      });
      const invitation = await call(coach, `POST /athletes/${second.id}/connection/invite`, {
        email: eva.email,
      });
      await call(phone, 'DELETE /user/my-athlete');
      await call(phone, `POST /my-connections/${invitation.data.id}/accept`);
      await phone.sync();
      await recordHerself(phone, second);
      await recordCycle(phone, second);
      await send(phone, { daily_sleeps: [{ ...coachsNight, notes: 'her own' }] });
      await call(phone, `DELETE /my-connections/${invitation.data.id}`);

      // The next one only shares his profile with her.
      const third = { ...profile(), health_sharing_settings: { share_sleep: true } };
      const nextCoachsNight = night(third, 'by the coach');
      await send(nextCoach, {
        athletes: [third],
        daily_sleeps: [nextCoachsNight, night(third, 'by the coach')],
      });
      await shareItem(server, 'athlete', third.id, eva, 'edit');
      await phone.sync();
      await mark(phone, third);
      await send(phone, {
        daily_sleeps: [night(third, 'her own'), { ...nextCoachsNight, notes: 'her own' }],
      });
      await call(phone, 'DELETE /user/my-athlete');

      for (const device of [coach, nextCoach]) await device.sync();
      if (end === 'deletes her account') {
        await shareItem(server, 'athlete', first.id, jana, 'edit');
        await shareItem(server, 'athlete', girl.id, jana, 'edit');
        const ownership_transfers = [first, girl].map(({ id }) => ({
          athlete_id: id,
          new_owner_id: jana.id,
        }));
        const deletion = { password, confirm_deletion: true, ownership_transfers };
        await call(phone, 'DELETE /auth/account', deletion);
      } else {
        for (const consent_type of ['health_data', 'cycle_data']) {
          const withdrawal = { consent_type, confirm_data_deletion: true };
          await call(phone, 'POST /consent/withdraw', withdrawal);
        }
      }

      expect(await tablesWith(server, 'her own')).toEqual([]);
      expect(await tablesWith(server, String(HER_WEIGHT))).toEqual([]);
      const kept = await server.database
        .selectFrom('records')
        .select(['athlete_id', 'data'])
        .where('type', '=', 'daily_sleep')
        .where(
          'athlete_id',
          'in',
          [first, girl, second, third].map(({ id }) => id),
        )
        .where('deleted_at', 'is', null)
        .execute();
      expect(kept.map(({ data }) => JSON.parse(data).notes).sort()).toEqual([
        'by the coach',
        'by the coach',
        'of the girl',
        'of the girl',
      ]);
    },
  );
});
