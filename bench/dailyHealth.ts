/*
 * Compares how fast three views appear for an athlete with five years of health data and for one
 * with a month. Both accounts live on one server and are filled through the sync before their
 * pages open. Each round reloads a page, times the home tab from the load, then walks to the
 * athlete and times the two health pages from the press of their buttons. Side 0 has the long
 * history and side 1 the short one, in the sizes, the pages and the lists of times.
 */
import type { Browser, Page } from 'playwright-core';
import { ALL_METRIC_TYPES } from '@/features/health/model/fitnessMetric';
import { METRIC_UNITS } from '@/features/health/model/metricTypes';
import { addDays, dayAfter, toDateString } from '@/shared/days';
import type { Server } from '../backend/createServer';
import { createUser, signIn } from '../backend/testing/signIn';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { pressUntilSeen } from './pressUntilSeen';
import { phone } from './recorder';
import { startServer } from './serveSquad';
import { benchId, makeShots } from './squad';
import { median, type Result } from './timing';

const rounds = 9;
const shotsPerSession = 20;
/** Five years with 60,000 shots, against a month. */
const sizes = [
  { days: 5 * 365, sessions: 3000 },
  { days: 30, sessions: 30 },
];
const rowsPerRequest = 1000;
const CYCLE_DAYS = 28;

/** The pages that an athlete opens every morning, and the home tab with its readiness. */
export async function measureDailyHealth(browser: Browser): Promise<Result[]> {
  // The server hands out the folder that this fills, so the build has to be finished first.
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const pages: Page[] = [];
  for (const [side, size] of sizes.entries()) {
    // The account gets its data before the client opens with it.
    const email = await measure(server, side, size);
    pages.push(await openClient(browser, server.url, email, phone));
  }
  const times = {
    page: [[], []] as number[][],
    home: [[], []] as number[][],
    cycle: [[], []] as number[][],
  };
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of pages.entries()) {
      // A page behind another one draws no frames.
      await page.bringToFront();
      // Starts the page's clock again, which waitUntilSeen() reads, and brings the next round back
      // from the cycle page.
      await page.reload();
      const home = await page.evaluate(waitUntilSeen, '[aria-label^="Training Readiness"]');
      await page.getByTestId('tab-athletes').click();
      await page.getByRole('button', { name: /^Eva/ }).click();
      const way = page.getByRole('button', { name: 'Daily Health', exact: true });
      // What the page does after the last step is no part of this one.
      await page.waitForTimeout(1000);
      // Runs in the page with the button as its element, so finding the button is not part of the
      // time.
      const opened = await way.evaluate(pressUntilSeen, '[data-testid=health-values]');
      const wayToCycle = page.getByRole('button', { name: /^Cycle Tracking/ });
      await page.waitForTimeout(1000);
      const cycle = await wayToCycle.evaluate(pressUntilSeen, '[aria-label="Temperature Chart"]');
      // The first round warms up.
      if (round === 0) continue;
      times.home[side]!.push(home);
      times.page[side]!.push(opened);
      times.cycle[side]!.push(cycle);
    }
  }
  for (const page of pages) await page.context().close();
  await close();
  // Takes the long history first: medians of 300 ms and 200 ms give a ratio of 1.5.
  const result = (name: string, [many, few]: number[][]): Result => ({
    name: `${name} with five years of health data (${median(many!).toFixed(0)} ms), against a month`,
    aim: 1.5,
    ratio: median(many!) / median(few!),
  });
  return [
    result('Opening "Daily Health"', times.page),
    result('Starting on the home tab', times.home),
    result('Opening "Cycle Tracking"', times.cycle),
  ];
}

/** Lives in the page. Milliseconds since it was loaded. */
async function waitUntilSeen(selector: string): Promise<number> {
  // A missing element gives undefined, so the loop goes on until the element exists and is
  // visible. It looks once per frame. The function is sent to the page as text and can use nothing
  // from this module.
  while (!document.querySelector(selector)?.checkVisibility({ visibilityProperty: true })) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now();
}

/** A night, a temperature and all values every day up to today. Gives the address of the athlete's account. */
async function measure(server: Server, side: number, size: (typeof sizes)[0]): Promise<string> {
  const { email } = await createUser(server, 'Eva');
  const device = await signIn(server, { email });
  const athlete_id = benchId(1, side);
  await device.sync({
    athletes: [{ id: athlete_id, firstname: 'Eva', lastname: 'Malá', gender: 'female' }],
  });
  // Comes after the sync, since the athlete has to exist before the account can claim it as its
  // own.
  await device.call(`PUT /athletes/${athlete_id}/set-my-athlete`, {});
  // Keeps the two sides apart as long as a kind has fewer than 100,000 records on a side: night 2
  // of side 1 has number 100,002.
  const idOf = (kind: number, number: number) => benchId(kind, side * 100_000 + number);
  const dayOf = (number: number) => addDays(new Date(), -number);

  const nights = Array.from({ length: size.days }, (_, day) => ({
    id: idOf(5, day),
    athlete_id,
    date: toDateString(dayOf(day)),
    sleep_hours: 7 + (day % 5) / 2,
    bedtime: '22:30',
    wake_time: '06:30',
    deep_sleep_minutes: 80,
    rem_sleep_minutes: 100,
    light_sleep_minutes: 240,
    awake_minutes: 20,
    source: 'health_connect',
  }));
  // One value of each type per day, numbered without gaps. If there were ten types, type 3 on day
  // 2 would have number 23.
  const values = nights.flatMap((_, day) =>
    ALL_METRIC_TYPES.map((metric_type, type) => ({
      id: idOf(6, day * ALL_METRIC_TYPES.length + type),
      athlete_id,
      metric_type,
      value: 50 + (day % 7),
      unit: METRIC_UNITS[metric_type],
      measured_at: dayOf(day).toISOString(),
      source: 'health_connect',
    })),
  );
  const temperatures = nights.map(({ date }, day) => ({
    ...{ id: idOf(8, day), athlete_id, date },
    ...{ temperature: 36.4 + (day % 3) / 10, source: 'manual' },
  }));
  // Counts back from today. Cycle 0 began 20 days ago and is still open, cycle 1 began 48 days ago
  // and ended 21 days ago, the day before cycle 0. Five years make 66 cycles, a month makes two.
  const cycles = Array.from({ length: Math.ceil(size.days / CYCLE_DAYS) }, (_, number) => {
    const start_date = toDateString(dayOf(CYCLE_DAYS * (number + 1) - 8));
    const end = { end_date: dayAfter(start_date, CYCLE_DAYS - 1), cycle_length: CYCLE_DAYS };
    const open = { end_date: null, cycle_length: null };
    return { id: idOf(7, number), athlete_id, start_date, ...(number > 0 ? end : open) };
  });
  // The remainder spreads the sessions over the days: 3,000 on 1,825 days put two on each of the
  // latest 1,175. The last argument of makeShots() moves on by 20 per session and starts at
  // 200,000 for side 1, beyond the 60,000 shots of side 0.
  const sessions = Array.from({ length: size.sessions }, (_, number) => ({
    id: idOf(3, number),
    athlete_id,
    session_date: toDateString(dayOf(number % size.days)),
    type: 'training',
    stance: 'prone',
    shots: makeShots(idOf(3, number), shotsPerSession, (side * 10_000 + number) * shotsPerSession),
  }));
  const lists = {
    daily_sleeps: nights,
    fitness_metrics: values,
    female_cycles: cycles,
    female_cycle_bbt: temperatures,
    shooting_sessions: sessions,
  };
  for (const [list, rows] of Object.entries(lists)) {
    // Each list goes in slices of its own, so 3,000 sessions take three requests.
    for (let start = 0; start < rows.length; start += rowsPerRequest) {
      await device.sync({ [list]: rows.slice(start, start + rowsPerRequest) });
    }
  }
  return email;
}
