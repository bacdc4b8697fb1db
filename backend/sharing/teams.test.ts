/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

/** Jana's team with her athlete, which Petr may edit; he has put an athlete of his own into it. */
async function openTeam(server: Server) {
  const [jana, petr] = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
  const [head, assistant] = [await signIn(server, jana), await signIn(server, petr)];
  const [hers, his] = [newRow({ firstname: 'Eva' }), newRow({ firstname: 'Ida' })];
  const team = newRow({ name: 'Juniors' });
  const memberOf = ({ id }: { id: string }) => newRow({ team_id: team.id, athlete_id: id });
  const membership = memberOf(hers);
  await head.sync({ athletes: [hers], teams: [team], athlete_teams: [membership] });
  await shareItem(server, 'team', team.id, petr, 'edit');
  await assistant.sync({ athletes: [his], athlete_teams: [memberOf(his)] });
  return { jana, petr, head, assistant, hers, his, team, memberOf, membership };
}

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('the owner of a team sees whom its editors add, until they leave it', async () => {
    const { head, assistant, hers, his, team } = await openTeam(server);
    expect((await head.sync()).changes.athletes).toMatchObject([
      { id: his.id, firstname: 'Ida', is_owner: false, shared_permission: 'edit' },
    ]);

    const leave = () => assistant.call(`DELETE /teams/${team.id}/detach`);
    expect((await leave()).status).toBe(204);
    expect((await leave()).status).toBe(404);
    expect((await assistant.sync()).changes).toMatchObject({
      athletes: [{ id: hers.id, share_revoked: true }],
      teams: [{ id: team.id, deleted_at: expect.any(String) }],
    });
    expect((await head.sync()).changes.athletes).toEqual([{ id: his.id, share_revoked: true }]);
    assistant.forget();
    const { athletes = [] } = (await assistant.sync()).changes;
    expect(athletes.filter(({ share_revoked }) => !share_revoked)).toMatchObject([his]);
  });

  test('a team that is shared again with whoever left it doesn’t bring their athletes back', async () => {
    const { petr, head, assistant, hers, his, team, memberOf } = await openTeam(server);
    await assistant.call(`DELETE /teams/${team.id}/detach`);
    await head.call(`POST /teams/${team.id}/share`, { email: petr.email, permission: 'edit' });
    const seen = async () => {
      head.forget();
      const { athletes = [] } = (await head.sync()).changes;
      return athletes.flatMap(({ id, share_revoked }) => (share_revoked ? [] : id)).sort();
    };
    expect(await seen()).toEqual([hers.id]);
    await assistant.sync({ athlete_teams: [memberOf(his)] });
    expect(await seen()).toEqual([hers.id, his.id].sort());
  });

  type Opened = Awaited<ReturnType<typeof openTeam>>;
  const ends: Record<string, (opened: Opened) => Promise<unknown>> = {
    'its author leaves the team': ({ assistant, team }) =>
      assistant.call(`DELETE /teams/${team.id}/detach`),
    'its author deletes the team on a device': ({ assistant, team }) =>
      assistant.sync({ teams: [{ id: team.id, deleted: true }] }),
    'its author is put out of the team': ({ head, team, petr }) =>
      head.call(`DELETE /teams/${team.id}/share/${petr.id}`),
    'its author may only look at the team': ({ head, team, petr: { email } }) =>
      head.call(`POST /teams/${team.id}/share`, { email, permission: 'view' }),
    'the athlete leaves the team': ({ head, membership }) =>
      head.sync({ athlete_teams: [{ id: membership.id, deleted: true }] }),
    'there is no team any more': ({ head, team }) =>
      head.sync({ teams: [{ id: team.id, deleted: true }] }),
  };

  test.each(Object.keys(ends))('a plan goes to the athlete’s owner when %s', async (end) => {
    const opened = await openTeam(server);
    const { head, assistant, hers, his } = opened;
    const [left, kept] = [newRow({ athlete_id: hers.id }), newRow({ athlete_id: his.id })];
    await assistant.sync({ training_plans: [left, kept] });
    await ends[end]!(opened);
    expect((await head.call(`DELETE /training-plans/${left.id}`)).status).toBe(204);
    expect((await assistant.call(`DELETE /training-plans/${kept.id}`)).status).toBe(204);
  });

  test('nobody loses a plan while the owner of the team restricts what others see', async () => {
    const { head, assistant, hers } = await openTeam(server);
    const plan = newRow({ athlete_id: hers.id });
    await assistant.sync({ training_plans: [plan] });
    await head.call('POST /consent/restriction', { purposes: ['sharing'] });
    await assistant.sync();
    await head.call('DELETE /consent/restriction');
    expect((await assistant.call(`DELETE /training-plans/${plan.id}`)).status).toBe(204);
  });

  test('nobody loses a plan by leaving a team while its athlete restricts what others see', async () => {
    const { petr, head, assistant, hers, team } = await openTeam(server);
    await shareItem(server, 'athlete', hers.id, petr, 'edit');
    const plan = newRow({ athlete_id: hers.id });
    await assistant.sync({ training_plans: [plan] });
    await head.call('POST /consent/restriction', { purposes: ['sharing'] });
    await assistant.call(`DELETE /teams/${team.id}/detach`);
    await head.call('DELETE /consent/restriction');
    expect((await assistant.call(`DELETE /training-plans/${plan.id}`)).status).toBe(204);
  });

  test('who edits an athlete only through a team passes her on to nobody', async () => {
    const { head, assistant, petr, hers, team } = await openTeam(server);
    const path = `/athletes/${hers.id}`;
    const offer = { email: petr.email, permission: 'edit' };
    const code = { type: 'athlete', item_id: hers.id, permission: 'edit' };
    expect((await assistant.call(`POST ${path}/share`, offer)).status).toBe(403);
    expect((await assistant.call('POST /share-tokens', code)).status).toBe(403);
    expect((await assistant.call(`GET ${path}/shares`)).status).toBe(403);
    // The profile's own page names him all the same, once, also when he sees another athlete by the team's id.
    await head.sync({ athletes: [{ id: team.id }] });
    await shareItem(server, 'athlete', team.id, petr);
    const readers = async () => (await head.call(`GET ${path}/shares`)).body;
    const reader = { user_id: petr.id, name: 'Petr', permission: 'edit' };
    const { name: team_name } = team;
    expect(await readers()).toMatchObject({
      ...{ data: [], is_withheld: false, through_teams: [{ ...reader, team_name }] },
    });
    expect((await head.call(`POST ${path}/share`, offer)).status).toBe(200);
    expect(await readers()).toMatchObject({ data: [{ permission: 'edit' }], through_teams: [] });
    expect((await assistant.call('POST /share-tokens', code)).status).toBe(200);
  });

  test('of two memberships the one stays that passes the athlete on', async () => {
    const { jana, head, assistant, hers, his, team, memberOf } = await openTeam(server);
    const doubled = memberOf(hers);
    const { changes } = await head.sync({ athlete_teams: [doubled] });
    expect(changes.athlete_teams).toContainEqual(
      expect.objectContaining({ id: doubled.id, deleted_at: expect.any(String) }),
    );

    await assistant.call(`DELETE /teams/${team.id}/detach`);
    await shareItem(server, 'athlete', his.id, jana, 'edit');
    await head.sync({ athlete_teams: [memberOf(his)] });
    const viewer = await createUser(server, 'Karel');
    await shareItem(server, 'team', team.id, viewer);
    const seen = (await (await signIn(server, viewer)).sync()).changes;
    expect(seen.athletes!.map(({ id }) => id).sort()).toEqual([hers.id, his.id].sort());
    expect(seen.athlete_teams!.filter(({ deleted_at }) => !deleted_at)).toHaveLength(2);
  });

  test.each([1, 100])(
    'a team is deleted after the last edits of an athlete seen through it, in requests of %d changes',
    async (maxBatchSize) => {
      const { jana, assistant, his, team } = await openTeam(server);
      const phone = openDevice(server);
      Object.assign(phone.syncConfig, { maxBatchSize });
      await phone.signIn(jana.email);
      await phone.sync();
      await phone.storage.deleteTeam(team.id);
      await phone.storage.updateAthlete(his.id, { notes: 'from Jana' });
      expect(await phone.sync()).toEqual({ success: true, conflicts: [] });
      expect(await phone.pending()).toEqual([]);
      assistant.forget();
      const { athletes } = (await assistant.sync()).changes;
      expect(athletes).toContainEqual(expect.objectContaining({ id: his.id, notes: 'from Jana' }));
    },
  );
});
