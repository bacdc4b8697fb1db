/** @jest-environment node */

import type { SharedReadiness } from '@/features/health/model/sharedReadiness';
import type { CoachBoard } from '@/features/teams/model/readinessBoard';
import { addDays, parseDate, toDateString } from '@/shared/days';
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

const today = new Date().toISOString().slice(0, 10);
const daysAgo = (days: number) => toDateString(addDays(parseDate(today), -days));
const fortnight = Array.from({ length: 14 }, (_, day) => daysAgo(day));

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  }, 60_000);

  /** Eva has an account and measures herself; Jana owns the profile, and Petr and Ida share it. */
  async function begin() {
    const [jana, petr, ida, eva] = await Promise.all(
      ['Jana', 'Petr', 'Ida', 'Eva'].map((name) => createUser(server, name)),
    );
    const [owner, editor, viewer, own] = await Promise.all(
      [jana!, petr!, ida!, eva!].map((user) => signIn(server, user)),
    );
    const athlete = newRow({ firstname: 'Eva', gender: 'female' });
    await owner!.sync({ athletes: [athlete] });
    await connectAthlete(server, athlete.id, eva!);
    await shareItem(server, 'athlete', athlete.id, petr!, 'edit');
    await shareItem(server, 'athlete', athlete.id, ida!, 'view');
    const of = { athlete_id: athlete.id, source: 'health_connect' };
    const measure = (metric_type: string, usual: number, now: number) =>
      fortnight.map((day, ago) =>
        newRow({
          ...{ ...of, metric_type, value: ago < 2 ? now : usual },
          measured_at: `${day}T06:00:00.000Z`,
        }),
      );
    const entries = fortnight.map((entry_date, ago) =>
      newRow({
        ...{ athlete_id: athlete.id, entry_date, visibility: 'coach' },
        ...{ entry_type: 'daily_check_in', mood: ago === 0 ? 2 : 4, energy_level: 4 },
      }),
    );
    const hard = { activity_type: 'skiing', duration_minutes: 240, intensity: 9 };
    // Long enough ago for a form, and nobody else's to read.
    const first = newRow({
      ...{ athlete_id: athlete.id, entry_date: daysAgo(60), visibility: 'private' },
      entry_type: 'training',
    });
    await own!.sync({
      fitness_metrics: [...measure('hrv', 60, 45), ...measure('resting_hr', 50, 56)],
      daily_sleeps: fortnight.map((date) =>
        newRow({ ...of, date, sleep_hours: 6, timezone_offset_minutes: 0 }),
      ),
      female_cycles: [newRow({ athlete_id: athlete.id, start_date: daysAgo(1) })],
      diary_entries: [...entries, first],
      diary_activities: [...entries, first].map(({ id }) =>
        newRow({ diary_entry_id: id, ...hard }),
      ),
    });
    const share = (flags: object) =>
      own!.sync({ athletes: [{ ...athlete, health_sharing_settings: flags }] });
    const path = `GET /athletes/${athlete.id}/readiness`;
    return { athlete, own: own!, others: [owner!, editor!, viewer!], share, path };
  }

  test('whoever shares the readiness alone shares a score, and nothing that it rests on', async () => {
    const { athlete, own, others, share, path } = await begin();
    for (const reader of others) expect((await reader.call(path)).status).toBe(403);
    const all: SharedReadiness = (await own.call(path)).body.data;
    expect(all.score.presentFactors).toHaveLength(6);

    await share({ share_recovery: true });
    const answers: SharedReadiness[] = [];
    for (const reader of others) answers.push((await reader.call(path)).body.data);
    const [answer] = answers;
    expect(answers).toEqual([answer, answer, answer]);
    const { score, values, history } = answer!;
    // Nobody can work out from it where she is in her cycle.
    const hers: SharedReadiness = (await own.call(path)).body.data;
    expect(hers.score).toMatchObject({ score: score.score, factors: { cycle: null } });
    expect(score.score).not.toBe(all.score.score);
    expect(values).toMatchObject({
      ...{ currentHRV: null, currentRestingHR: null, lastSleep: null },
      ...{ cyclePhase: null, cycleDay: null, tsb: null },
    });
    expect(score).toMatchObject({
      ...{ hasScore: true, presentFactors: ['wellness'], cyclePhase: null },
      absentFactors: ['hrv', 'restingHr', 'sleep'],
      factors: {
        ...{ hrv: { status: 'noData', score: 0 }, restingHR: { status: 'noData', score: 0 } },
        ...{ sleep: { status: 'noData', score: 0 }, cycle: null, trainingLoad: null },
      },
    });
    expect(history).toHaveLength(30);
    expect(history.at(-1)).toEqual({ date: today, score: score.score, tsb: null });

    // Where the reader lives it may still be yesterday.
    const headers = { Authorization: `Bearer ${others[0]!.token}`, 'X-Today': daysAgo(1) };
    const { body } = await callApi(server, path, undefined, headers);
    expect(body.data).toEqual({ ...answer, date: daysAgo(1) });

    // The same score with its reasons.
    await share({ share_recovery: true, share_hrv: true, share_sleep: true });
    const withReasons: SharedReadiness = (await others[0]!.call(path)).body.data;
    expect(withReasons.score.score).toBe(score.score);
    expect(withReasons.values).toMatchObject({
      ...{ currentHRV: all.values.currentHRV, currentRestingHR: null },
      lastSleep: { sleep_hours: 6 },
    });
    expect(withReasons.score.factors.hrv).toEqual(hers.score.factors.hrv);
    await share({ share_recovery: true, share_training_load: true });
    const withForm: SharedReadiness = (await others[0]!.call(path)).body.data;
    expect(withForm.score.factors.trainingLoad).toMatchObject({
      status: all.score.factors.trainingLoad!.status,
    });
    expect(withForm.history.at(-1)!.tsb).toBe(all.history.at(-1)!.tsb);
    const phases = { id: athlete.id, athlete_id: athlete.id, share_phases_with_coach: true };
    await own.sync({ cycle_settings: [phases] });
    const withCycle: SharedReadiness = (await others[0]!.call(path)).body.data;
    expect(withCycle.score).toMatchObject({ score: all.score.score, cyclePhase: 'menstrual' });
    await own.sync({ cycle_settings: [{ ...phases, share_phases_with_coach: false }] });
    await share({ share_recovery: true, share_hrv: true });
    const states = history
      .slice(-14)
      .map(({ score }) => (score! >= 65 ? 'ready' : score! >= 45 ? 'caution' : 'rest'));
    for (const readersDay of [today, daysAgo(1)]) {
      const there = { ...headers, 'X-Today': readersDay };
      const answer = await callApi(server, 'GET /coach/readiness-board', undefined, there);
      const { heatmap }: CoachBoard = answer.body.data;
      const { cells } = heatmap.rows.find(({ id }) => id === athlete.id)!;
      expect(cells.map(({ state }) => state)).toEqual(states);
      expect(cells.at(-1)!.date).toBe(readersDay);
    }
  });

  test('a consent that is missing, or a limit, keeps it back', async () => {
    const { own, others, share, path } = await begin();
    const [owner, editor] = others;
    await share({ share_recovery: true });
    const health = { consent_type: 'health_data', confirm_data_deletion: true };
    await editor!.call('POST /consent/withdraw', health);
    expect((await editor!.call(path)).status).toBe(403);
    await owner!.call('POST /consent/restriction', { purposes: ['health_sync'] });
    expect((await owner!.call(path)).body).toEqual({ data: null });
    await own.call('POST /consent/objection', { types: ['profiling'] });
    expect((await others[2]!.call(path)).status).toBe(403);
  });
});
