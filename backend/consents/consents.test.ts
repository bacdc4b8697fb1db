/** @jest-environment node */
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const mark = (my_athlete_id: string, user: { id: string }) =>
    server.database.updateTable('users').set({ my_athlete_id }).where('id', '=', user.id).execute();

  test('consents have a history, and are asked for again when a policy changes', async () => {
    const user = await createUser(server, 'Jana', ['terms_privacy']);
    const phone = await signIn(server, user);
    const grant = (...consents: object[]) =>
      phone.call('POST /consent/grant', { consents, source: 'app', app_version: '1.0.0' });
    const withdraw = (consent_type: string) =>
      phone.call('POST /consent/withdraw', { consent_type, source: 'app', app_version: '1.0.0' });
    // The second time because the answer was lost.
    for (let time = 1; time <= 2; time++) {
      const { body } = await grant({ type: 'marketing' });
      expect(body.status.consents.marketing).toMatchObject({
        granted: true,
        policy_version: '1.0',
      });
    }
    for (let time = 1; time <= 2; time++) {
      const { status, body } = await withdraw('marketing');
      expect([status, body.status.consents.marketing.granted]).toEqual([200, false]);
    }
    expect((await withdraw('terms_privacy')).body.errors.consent_type).toHaveLength(1);
    expect((await withdraw('health_data')).body.errors.confirm_data_deletion).toHaveLength(1);

    const later = await database.startServer({ policyVersions: { terms_privacy: '1.1' } });
    const login = await callApi(later, 'POST /auth/login', { email: user.email, password });
    expect(login.body.consent_updates_required).toEqual([
      { consent_type: 'terms_privacy', previous_version: '1.0', current_version: '1.1' },
    ]);
    await grant({ type: 'terms_privacy', policy_version: '1.1' });
    const headers = { Authorization: `Bearer ${phone.token}` };
    const { consents } = (await callApi(later, 'GET /consent/status', undefined, headers)).body;
    expect(consents.terms_privacy).toMatchObject({ granted: true, requires_update: false });

    const { history } = (await phone.call('GET /consent/audit?limit=3')).body;
    expect(history.map((row: Record<string, string>) => [row.consent_type, row.action])).toEqual([
      ['terms_privacy', 'updated'],
      ['marketing', 'withdrawn'],
      ['marketing', 'granted'],
    ]);
    const ofTerms = await phone.call('GET /consent/audit?consent_type=terms_privacy');
    expect(ofTerms.body.history).toHaveLength(2);
  });

  test.each([
    { who: 'the owner', isErased: true, seenAgain: ['squad'] },
    {
      who: 'the owner of a connected athlete',
      isErased: false,
      seenAgain: ['self', 'squad'],
    },
    { who: 'the connected athlete', isErased: true, seenAgain: [] },
    { who: 'the connected athlete with an older mark', isErased: true, seenAgain: [] },
    { who: 'an editor', isErased: false, seenAgain: [] },
  ])('$who withdraws the consent: erased $isErased', async ({ who, isErased, seenAgain }) => {
    const coach = await createUser(server, 'Jana');
    const other = await createUser(server, 'Petr');
    const phone = await signIn(server, coach);
    const health_sharing_settings = { share_vo2max: true };
    const [self, squad] = [newRow({ gender: 'female', health_sharing_settings }), newRow()];
    const values = { metric_type: 'weight', value: 61.5, measured_at: '2026-01-10T07:00' };
    await phone.sync({
      athletes: [self, squad],
      fitness_metrics: [self, squad].map(({ id }) => newRow({ athlete_id: id, ...values })),
      female_cycles: [newRow({ athlete_id: self.id, start_date: '2026-01-01' })],
    });
    const caller = who.startsWith('the owner') ? coach : other;
    if (who.includes('connected')) await connectAthlete(server, self.id, other);
    if (who === 'an editor') await shareItem(server, 'athlete', self.id, other, 'edit');
    // Each of them says to be this athlete, or was another before.
    await mark(who.endsWith('older mark') ? squad.id : self.id, caller);
    const device = await signIn(server, caller);
    await device.sync();

    const withdrawal = { consent_type: 'health_data', confirm_data_deletion: true };
    expect((await device.call('POST /consent/withdraw', withdrawal)).status).toBe(200);
    const liveOwners = async () => {
      const { fitness_metrics = [] } = (await device.sync()).changes;
      const live = fitness_metrics.filter(({ deleted_at }) => !deleted_at);
      return live.map(({ athlete_id }) => (athlete_id === self.id ? 'self' : 'squad')).sort();
    };
    expect(await liveOwners()).toEqual([]);
    const kept = await server.database
      .selectFrom('records')
      .select('data')
      .where('athlete_id', '=', self.id)
      .orderBy('type')
      .execute();
    expect(kept.map(({ data }) => data)).toEqual([
      expect.stringContaining('start_date'),
      isErased ? '{}' : expect.stringContaining('61.5'),
    ]);
    await device.call('POST /consent/grant', { consents: [{ type: 'health_data' }] });
    expect(await liveOwners()).toEqual(seenAgain);
    phone.forget();
    const athletes = (await phone.sync()).changes.athletes!;
    expect(athletes.find(({ id }) => id === self.id)).toMatchObject({
      health_sharing_settings: isErased ? null : health_sharing_settings,
    });
  });

  test('what a phone imported into a profile that stood for its user before goes, too', async () => {
    const jana = await createUser(server, 'Jana');
    const phone = await signIn(server, jana);
    const [former, present] = [newRow(), newRow()];
    const night = { athlete_id: former.id, date: '2026-01-10' };
    const [imported, typed] = [
      newRow({ ...night, health_source_id: 'watch' }),
      newRow({ ...night, date: '2026-01-11' }),
    ];
    await phone.sync({ athletes: [former, present], daily_sleeps: [imported, typed] });
    await mark(present.id, jana);
    const withdrawal = { consent_type: 'health_data', confirm_data_deletion: true };
    expect((await phone.call('POST /consent/withdraw', withdrawal)).status).toBe(200);
    const left = await server.database
      .selectFrom('records')
      .select('id')
      .where('athlete_id', '=', former.id)
      .where('data', '!=', '{}')
      .execute();
    expect(left).toEqual([{ id: typed.id }]);
  });

  /** What a user forbids, and what the others and the user then still see of the athlete. */
  test.each([
    {
      limit: 'restriction sharing',
      tells: false,
      sharer: false,
      team: false,
      coach: [],
      self: ['weight'],
    },
    {
      limit: 'restriction coach_access',
      tells: false,
      sharer: false,
      team: false,
      coach: [],
      self: ['weight'],
    },
    {
      limit: 'objection coach_sharing',
      tells: false,
      sharer: false,
      team: false,
      coach: [],
      self: ['weight'],
    },
    {
      limit: 'restriction health_sync',
      tells: true,
      sharer: true,
      team: true,
      coach: ['weight'],
      self: [],
    },
    {
      limit: 'objection marketing',
      tells: true,
      sharer: true,
      team: true,
      coach: ['weight'],
      self: ['weight'],
    },
  ])('the effect of a "$limit"', async ({ limit, ...expected }) => {
    const [coach, athleteUser, sharer, teammate] = await Promise.all(
      ['Jana', 'Eva', 'Petr', 'Iva'].map((name) => createUser(server, name)),
    );
    const devices = {
      coach: await signIn(server, coach!),
      self: await signIn(server, athleteUser!),
      sharer: await signIn(server, sharer!),
      team: await signIn(server, teammate!),
    };
    const [athlete, team] = [newRow(), newRow()];
    const weight = { metric_type: 'weight', value: 61.5, measured_at: '2026-01-10T07:00' };
    await devices.coach.sync({
      athletes: [athlete],
      teams: [team],
      athlete_teams: [newRow({ athlete_id: athlete.id, team_id: team.id })],
      fitness_metrics: [newRow({ athlete_id: athlete.id, ...weight })],
    });
    await connectAthlete(server, athlete.id, athleteUser!);
    await shareItem(server, 'athlete', athlete.id, sharer!);
    await shareItem(server, 'team', team.id, teammate!);
    for (const device of Object.values(devices)) await device.sync();
    await devices.self.sync({
      athletes: [{ ...athlete, health_sharing_settings: { share_weight: true } }],
    });

    const [kind, purpose] = limit.split(' ');
    const body = kind === 'restriction' ? { purposes: [purpose] } : { types: [purpose] };
    expect(
      (await devices.self.call(`POST /consent/${kind}`, { ...body, reason: 'mine' })).status,
    ).toBe(200);

    /** From the beginning, as a device that signs in now. */
    const seen = async () => {
      for (const device of Object.values(devices)) device.forget();
      const metrics = async (device: typeof devices.self) =>
        ((await device.sync()).changes.fitness_metrics ?? [])
          .filter(({ deleted_at }) => !deleted_at)
          .map(({ metric_type }) => metric_type);
      const hasAthlete = async (device: typeof devices.self) =>
        (await device.sync()).changes.athletes!.some(({ share_revoked }) => !share_revoked);
      const known = (await devices.coach.sync()).changes.athletes![0]!;
      devices.coach.forget();
      return {
        tells: known.health_sharing_settings !== null,
        sharer: await hasAthlete(devices.sharer),
        team: await hasAthlete(devices.team),
        coach: await metrics(devices.coach),
        self: await metrics(devices.self),
      };
    };
    expect(await seen()).toEqual(expected);

    await devices.self.call(`DELETE /consent/${kind}`, body);
    expect(await seen()).toEqual({
      tells: true,
      sharer: true,
      team: true,
      coach: ['weight'],
      self: ['weight'],
    });
  });

  test.each(['restriction coach_access', 'restriction sharing', 'objection coach_sharing'])(
    'what she writes during a "%s" reaches the coach after its end',
    async (limit) => {
      const [coach, eva] = [await createUser(server, 'Jana'), await createUser(server, 'Eva')];
      const [phone, own] = [await signIn(server, coach), await signIn(server, eva)];
      const athlete = newRow();
      await phone.sync({ athletes: [athlete] });
      await connectAthlete(server, athlete.id, eva);
      await own.sync();
      const write = (device: typeof phone, title: string) =>
        device.sync({
          diary_entries: [newRow({ athlete_id: athlete.id, visibility: 'coach', title })],
          shooting_sessions: [newRow({ athlete_id: athlete.id, notes: title })],
        });
      const news = async () => {
        const { diary_entries = [], shooting_sessions = [] } = (await phone.sync()).changes;
        return [...diary_entries, ...shooting_sessions].map((row) =>
          row.deleted_at ? 'gone' : (row.title ?? row.notes),
        );
      };
      await write(own, 'before');
      const [known] = (await phone.sync()).changes.diary_entries!;

      const [kind, purpose] = limit.split(' ');
      const body = kind === 'restriction' ? { purposes: [purpose] } : { types: [purpose] };
      await own.call(`POST /consent/${kind}`, body);
      await write(own, 'during');
      // He hears nothing of what is new, and his change of what he had waits.
      expect(await news()).toEqual(['gone', 'gone']);
      const edit = { ...known!, title: 'his' };
      expect((await phone.sync({ diary_entries: [edit] })).reasons).toEqual([
        'processing_restricted',
      ]);
      const removal = { ...known!, deleted: true };
      expect((await phone.sync({ diary_entries: [removal] })).reasons).toEqual([
        'processing_restricted',
      ]);
      expect((await write(phone, 'his own')).reasons).toEqual([]);
      phone.forget();
      expect((await news()).sort()).toEqual(['gone', 'gone', 'his own', 'his own']);

      await own.call(`DELETE /consent/${kind}`, body);
      expect((await news()).sort()).toEqual(
        ['before', 'during', 'his own'].flatMap((title) => [title, title]),
      );
    },
  );

  test('an owner who restricts sharing keeps all items from others, and can say why', async () => {
    const coach = await createUser(server, 'Jana');
    const other = await createUser(server, 'Petr');
    const phone = await signIn(server, coach);
    const laptop = await signIn(server, other);
    const event = newRow({ name: 'Sprint' });
    await phone.sync({ events: [event] });
    await shareItem(server, 'event', event.id, other, 'edit');
    await laptop.sync();
    await phone.call('POST /consent/restriction', { purposes: ['marketing'] });
    const { body } = await phone.call('POST /consent/restriction', { purposes: ['sharing'] });
    expect(body).toEqual({ is_restricted: true, restricted_purposes: ['sharing'] });
    expect((await laptop.sync()).changes.events).toEqual([{ id: event.id, share_revoked: true }]);
    expect((await laptop.sync({ events: [event] })).reasons).toEqual(['unauthorized_event']);
    await phone.call('DELETE /consent/restriction');
    expect((await laptop.sync()).changes.events).toMatchObject([event]);

    await phone.call('POST /consent/objection', { types: ['profiling'], reason: 'No machines.' });
    const { objections, objection_reason } = (await phone.call('GET /consent/objection')).body;
    expect(objections).toMatchObject({ profiling: expect.any(String), coach_sharing: null });
    expect(objection_reason).toBe('No machines.');
  });

  test('a restriction keeps its beginning and its reason when another one joins it', async () => {
    const user = await createUser(server, 'Jana');
    const phone = await signIn(server, user);
    const restrict = async (purposes: string[], reason?: string) => {
      await phone.call('POST /consent/restriction', { purposes, reason });
      const limits = (await phone.call('GET /auth/export-data')).body.restrictions_and_objections;
      return Object.fromEntries(limits.map((limit: { purpose: string }) => [limit.purpose, limit]));
    };
    const { analytics } = await restrict(['analytics', 'marketing'], 'Wrong numbers');
    const joined = await restrict(['analytics', 'sharing']);
    expect(joined).toEqual({ analytics, sharing: expect.objectContaining({ reason: null }) });
    const explained = await restrict(['analytics'], 'Still wrong');
    expect(explained).toEqual({ analytics: { ...analytics, reason: 'Still wrong' } });
    expect(await restrict([])).toEqual(explained);
  });
});
