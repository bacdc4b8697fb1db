/*
 * Measures how the request for the coach's readiness board grows with the number of athletes and
 * with the length of their history. One server on a temporary folder holds three coaches, each
 * with a squad of their own. openBoard() fills a squad through the sync and hands back a function
 * that only requests the board, so the filling stays outside what compare() is given. The smallest
 * squad is the baseline of both comparisons.
 */
import { randomUUID } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { lastNDayKeys, parseDate } from '@/shared/days';
import { createServer, type Server } from '../backend/createServer';
import { createUser, signIn } from '../backend/testing/signIn';
import { compare, type Result } from './timing';

/** How long a coach waits for the squad's readiness board. */
export async function measureCoachBoard(): Promise<Result[]> {
  const dataDir = mkdtempSync(join(tmpdir(), 'kestrova-bench-'));
  // Port 0 lets the system choose a free port.
  const server = await createServer({
    host: '127.0.0.1',
    port: 0,
    appVersions: { minimum: '1.0.0', latest: '1.0.0' },
    dataDir,
  });
  try {
    const small = await openBoard(server, 10, 182);
    const large = await openBoard(server, 40, 182);
    // 1,825 days for the same ten athletes, so that only the length of the history differs from
    // the baseline.
    const old = await openBoard(server, 10, 5 * 365);
    return [
      await compare({
        name: 'The readiness board of 40 athletes, against 10',
        ...{ aim: 5, rounds: 15, measured: large, baseline: small },
      }),
      await compare({
        name: 'With five years of records, against half a year',
        ...{ aim: 1.5, rounds: 15, measured: old, baseline: small },
      }),
    ];
  } finally {
    // The server closes before its folder is deleted, also when a measurement throws.
    await server.close();
    rmSync(dataDir, { recursive: true, force: true });
  }
}

/** Of a coach whose athletes have recorded something on each of the last days. */
async function openBoard(server: Server, athleteCount: number, days: number) {
  const phone = await signIn(server, await createUser(server, 'Coach'));
  const dayKeys = lastNDayKeys(days, parseDate(new Date().toISOString().slice(0, 10)));
  for (let number = 0; number < athleteCount; number += 1) {
    const athlete = { id: randomUUID(), firstname: `Athlete ${number}` };
    // The athlete goes first, because the records that follow refer to its id.
    await phone.sync({ athletes: [athlete] });
    // The server takes no more records at once.
    for (let start = 0; start < days; start += 250) {
      // 250 days make 250 entries, 250 activities, 250 metrics and 84 sessions, which is 834
      // records without the shots.
      await phone.sync(recordsOf(athlete.id, dayKeys.slice(start, start + 250)));
    }
    // One plan for every 182 days: a history of 182 days gets a single plan, at index 0, and one
    // of 1,825 days gets eleven, at 0, 182 and so on up to 1,820.
    const plans = dayKeys.filter((_, day) => day % 182 === 0).map((day) => planOf(athlete.id, day));
    await phone.sync({ training_plans: plans });
  }
  return async () => {
    const { status, body } = await phone.call('GET /coach/readiness-board');
    // A board that lacks an athlete would be quicker to build and distort the ratio, so it stops
    // the bench.
    if (status !== 200 || body.data.rows.length !== athleteCount) throw new Error('No board');
  };
}

function recordsOf(athlete_id: string, days: readonly string[]) {
  const entries = days.map((entry_date) => ({
    id: randomUUID(),
    ...{ athlete_id, entry_date, entry_type: 'training', visibility: 'coach' },
    content: 'Easy run along the river, then ten minutes of holding drills.',
  }));
  // The activities take the ids of the entries made above, one for each. Shots fill four targets
  // of five: index 7 is shot 3 on target 2, at x 59.
  return {
    diary_entries: entries,
    diary_activities: entries.map(({ id }) => ({
      id: randomUUID(),
      ...{ diary_entry_id: id, activity_type: 'skiing', duration_minutes: 60, intensity: 5 },
    })),
    fitness_metrics: days.map((day) => ({
      id: randomUUID(),
      ...{ athlete_id, metric_type: 'hrv', value: 60, unit: 'ms', source: 'manual' },
      measured_at: `${day}T06:00:00.000Z`,
    })),
    shooting_sessions: days
      .filter((_, index) => index % 3 === 0)
      .map((session_date) => ({
        id: randomUUID(),
        ...{ athlete_id, session_date, type: 'training', stance: 'prone' },
        shots: Array.from({ length: 20 }, (_, index) => ({
          id: randomUUID(),
          target_number: 1 + Math.floor(index / 5),
          shot_number: 1 + (index % 5),
          ...{ position_x: 50 + ((index * 7) % 20), position_y: 50 },
        })),
      })),
  };
}

/** Half a year long; the last one runs. */
function planOf(athlete_id: string, start_date: string) {
  const weeks = Array.from({ length: 26 }, (_, week) => ({
    id: randomUUID(),
    week_number: week + 1,
    planned_sessions: Array.from({ length: 6 }, (_, day) => ({
      id: randomUUID(),
      ...{ day_of_week: day + 1, session_type: 'endurance_lsd', duration_minutes: 60 },
    })),
  }));
  // 181 days after the start makes 182 with both ends counted, which is the step between two plans
  // in openBoard(), so they do not overlap.
  const [end_date] = lastNDayKeys(1, new Date(Date.parse(start_date) + 181 * 86_400_000));
  // Dates written as year, month and day compare correctly as text. A plan that ends today is
  // still active.
  const status = end_date! < new Date().toISOString().slice(0, 10) ? 'completed' : 'active';
  return {
    id: randomUUID(),
    ...{ athlete_id, name: 'Winter', type: 'build', is_template: false },
    ...{ start_date, end_date, status, weeks },
  };
}
