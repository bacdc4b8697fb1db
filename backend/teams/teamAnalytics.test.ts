/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { TeamAnalyticsDetail } from '@/features/teams/reports/teamReports';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

type Caller = Awaited<ReturnType<typeof signIn>>;

const newRow = <Fields extends object>(fields: Fields) => ({ id: randomUUID(), ...fields });
const today = new Date().toISOString().slice(0, 10);

/** Hits and misses on boards of five. */
function shoot(athlete: { id: string }, day: string, hits: number, shots: number) {
  const slots = Array.from({ length: shots }, (_, index) => index < hits);
  return newRow({
    ...{ athlete_id: athlete.id, type: 'training', stance: 'prone', session_date: day },
    dry_fire_results: Array.from({ length: shots / 5 }, (_, target) => ({
      target_number: target + 1,
      hits: slots.slice(5 * target, 5 * target + 5),
    })),
  });
}

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const memberOf = (team: { id: string }, athlete: { id: string }) =>
    newRow({ team_id: team.id, athlete_id: athlete.id });
  const report = async (caller: Caller, path: string) =>
    (await caller.call(`GET /team-analytics/${path}`)).body.data;
  const reportOn = async (
    caller: Caller,
    team: { id: string },
    query = '',
  ): Promise<TeamAnalyticsDetail> => report(caller, `teams/${team.id}${query}`);

  /** Jana's team. Each of its athletes has shot and trained today; Max is nobody but a profile. */
  async function openSquad() {
    const names = ['Jana', 'Petr', 'Eva', 'Ida', 'Lea', 'Karel'] as const;
    const users = Object.fromEntries(
      await Promise.all(names.map(async (name) => [name, await createUser(server, name)])),
    ) as Record<(typeof names)[number], { id: string; email: string }>;
    const jana = await signIn(server, users.Jana);
    const sharing = { share_training_load: true, share_hrv: true };
    const eva = newRow({ firstname: 'Eva', health_sharing_settings: sharing });
    const ida = newRow({ firstname: 'Ida', health_sharing_settings: {} });
    const lea = newRow({ firstname: 'Lea', health_sharing_settings: sharing });
    const max = newRow({ firstname: 'Max', health_sharing_settings: {} });
    const athletes = [eva, ida, lea, max];
    const team = newRow({ name: 'Juniors', color: '#112233' });
    const entries = athletes.map(({ id }) =>
      newRow({ athlete_id: id, entry_date: today, entry_type: 'training', visibility: 'coach' }),
    );
    const hour = { activity_type: 'skiing', duration_minutes: 60, intensity: 5, distance_km: 12 };
    await jana.sync({
      athletes,
      teams: [team],
      athlete_teams: athletes.map((athlete) => memberOf(team, athlete)),
      shooting_sessions: athletes.map((athlete, index) => shoot(athlete, today, 9 - index, 10)),
      diary_entries: entries,
      diary_activities: entries.map(({ id }) => newRow({ diary_entry_id: id, ...hour })),
    });
    await connectAthlete(server, eva.id, users.Eva);
    await connectAthlete(server, ida.id, users.Ida);
    await connectAthlete(server, lea.id, users.Lea);
    await shareItem(server, 'team', team.id, users.Petr, 'edit');
    await shareItem(server, 'team', team.id, users.Karel, 'view');
    const restricted = await signIn(server, users.Lea);
    await restricted.call('POST /consent/restriction', { purposes: ['analytics'] });
    return { users, jana, team };
  }

  test.each([
    { reader: 'Jana', loads: { Eva: 55, Ida: 0, Max: 55 } },
    { reader: 'Petr', loads: { Eva: 55, Ida: 0, Max: 0 } },
    { reader: 'Karel', loads: { Eva: 0, Ida: 0, Max: 0 } },
  ] as const)('$reader sees loads of $loads', async ({ reader, loads }) => {
    const { users, team } = await openSquad();
    const caller = await signIn(server, users[reader]);
    const { overview, rows, leaderboard, hidden_count } = await reportOn(caller, team);
    const total = Object.values(loads).reduce<number>((sum, load) => sum + load, 0);
    expect(Object.fromEntries(rows.map(({ name, load }) => [name, load]))).toEqual(loads);
    expect(hidden_count).toBe(1);
    expect(overview).toMatchObject({
      ...{ athletes: 3, active: 3, sessions_week: 3, avg_accuracy: 77 },
      ...{ total_load: total, total_km: (total / 55) * 12 },
    });
    expect(leaderboard.map(({ name, accuracy }) => [name, accuracy])).toEqual([
      ['Eva', 90],
      ['Ida', 80],
      ['Max', 60],
    ]);
    expect(await report(caller, 'overview')).toMatchObject({
      ...{ total_athletes: 3, active_athletes: 3, average_accuracy: 76.7 },
    });
    const leaders = (await report(caller, 'leaderboard?limit=2')).leaderboard;
    expect(leaders.map(({ name }: { name: string }) => name)).toEqual(['Eva', 'Ida']);
    expect((await report(caller, 'trends?period=90d')).team_trend.at(-1)).toEqual({
      ...{ accuracy: 76.7, sessions_count: 3 },
    });
  });
});
