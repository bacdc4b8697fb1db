/*
 * Compares how busy a page is while a stopwatch with 200 laps runs and while one without laps
 * does. Each side has its own user and page on one server, and finds its running stopwatch in the
 * device's storage. The browser's count of task time is read before and after a fixed wait, the
 * sides taking turns, and the medians make the ratio.
 */
import type { Browser, CDPSession } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { Device } from '../e2e/device';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { phone } from './recorder';
import { startServer } from './serveSquad';
import { benchId } from './squad';
import { median, type Result } from './timing';

const rounds = 7;
/** Some twenty ticks. */
const roundMs = 2000;
const lapMs = 40_000;

/**
 * The start lies one lap further back than the laps add up to: 200 laps make 8,000,000 ms, and the
 * stopwatch started 8,040,000 ms ago.
 */
const stateOf = (laps: number) => ({
  id: 'bench',
  status: 'running',
  started_at: Date.now() - (laps + 1) * lapMs,
  accumulated_ms: 0,
  laps: Array.from({ length: laps }, (_, index) => ({
    lap_number: index + 1,
    lap_time_ms: lapMs,
    total_time_ms: (index + 1) * lapMs,
    created_at: 0,
  })),
});

/** What the page does while the stopwatch runs above 200 laps, against one without any. */
export async function measureStopwatch(browser: Browser): Promise<Result> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const sides: { device: Device; devTools: CDPSession }[] = [];
  for (const laps of [200, 0]) {
    const user = await createUser(server, 'Coach');
    const athlete = { id: benchId(1, laps), firstname: 'Klára' };
    await (await signIn(server, user)).sync({ athletes: [athlete] });
    const page = await openClient(browser, server.url, user.email, phone);
    const device = Object.assign(new Device(page.context()), { page });
    // Written while the Stopwatch screen is still closed, so the state is there when it opens.
    await device.setStoredValue('@stopwatch_state', JSON.stringify(stateOf(laps)));
    await device.press('Tools');
    await device.press('Stopwatch');
    await page.getByRole('timer').waitFor();
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Performance.enable');
    sides.push({ device, devTools });
  }
  const times: [number[], number[]] = [[], []];
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, { device, devTools }] of sides.entries()) {
      await device.page.bringToFront();
      const start = await busySeconds(devTools);
      await device.page.waitForTimeout(roundMs);
      // The first round warms up.
      if (round > 0) times[side]!.push((await busySeconds(devTools)) - start);
    }
  }
  for (const { device } of sides) await device.context.close();
  await close();
  // Seconds of work per round become milliseconds per tick of 100 ms: 0.1 s in a round of 2,000 ms
  // is 0.1 / 2000 * 100 * 1000 = 5 ms.
  const tickMs = (median(times[0]) / roundMs) * 100 * 1000;
  return {
    name: `A tick of the stopwatch above 200 laps (${tickMs.toFixed(1)} ms), against one without`,
    aim: 1.5,
    ratio: median(times[0]) / median(times[1]),
  };
}

/**
 * TaskDuration is a running total in seconds, so only the difference of two readings tells
 * anything. The metrics have to be enabled on the session first.
 */
async function busySeconds(devTools: CDPSession): Promise<number> {
  const { metrics } = await devTools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')!.value;
}
