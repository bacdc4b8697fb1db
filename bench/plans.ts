/*
 * Compares how fast three screens open for a coach whose squad has 45,000 logged sessions and for
 * one whose squad has 450. measurePlans starts one server, has writePlans fill an account for each
 * size, and keeps a signed-in page open for each. For every screen it then goes back to the
 * roster, walks to the button and times the press inside the page, taking the two pages in turn.
 * The side, 0 for the large squad and 1 for the small, ties sizes, pages, times and record ids
 * together.
 */
import type { Browser, Locator, Page } from 'playwright-core';
import { planForServer } from '@/server/sync/wireForms';
import { addDays, toDateString } from '@/shared/days';
import type { Server } from '../backend/createServer';
import { createUser, signIn } from '../backend/testing/signIn';
import { buildClient, clientFolder } from '../scripts/client';
import { makeLongPlan } from './longPlans';
import { openClient } from './openClient';
import { pressUntilSeen } from './pressUntilSeen';
import { startServer } from './serveSquad';
import { benchId } from './squad';
import { median, type Result } from './timing';

const rounds = 5;
/**
 * The order counts: the ratio divides the times of the first size by those of the second. The
 * names of the results spell both numbers out, so they have to change along with these.
 */
const sizes = [45_000, 450];
const athleteCount = 40;
/**
 * More plans than athletes, so they wrap round: plans 0 to 39 are this year's, 40 to 79 last
 * year's, and 80 to 89 give the first ten athletes a third.
 */
const planCount = 90;

/** What is opened, from where, and what shows that it is there. */
const screens: { name: string; findButton: (page: Page) => Promise<Locator>; seen: string }[] = [
  {
    name: 'the home tab',
    findButton: async (page) => page.getByTestId('tab-home'),
    seen: '[role=button][aria-label^=Athletes]',
  },
  {
    name: "an athlete's plans",
    findButton: async (page) => {
      await openRoster(page);
      await page.getByRole('button', { name: /^Eva Athlete 0/ }).click();
      return page.getByRole('button', { name: /^Training Plans, / });
    },
    seen: 'input[placeholder^="Search plans"]',
  },
  {
    name: "the squad's week",
    findButton: async (page) => {
      await openRoster(page);
      await page.getByRole('button', { name: 'Squad Tools' }).click();
      await page.getByRole('button', { name: 'Training Plans', exact: true }).click();
      return page.getByRole('button', { name: 'This Week' });
    },
    seen: '[role=img][aria-label^="Monday"]',
  },
];

/** A squad that has logged its planned sessions for years, against one with the same plans that has just begun. */
export async function measurePlans(browser: Browser): Promise<Result[]> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const pages: Page[] = [];
  for (const [side, size] of sizes.entries()) {
    const page = await openClient(browser, server.url, await writePlans(server, side, size));
    await page.setViewportSize({ width: 390, height: 844 });
    pages.push(page);
  }
  const results: Result[] = [];
  for (const { name, findButton, seen } of screens) {
    const times: [number[], number[]] = [[], []];
    for (let round = 0; round <= rounds; round += 1) {
      for (const [side, page] of pages.entries()) {
        // Browsers hold back animation frames in a page that is hidden, and pressUntilSeen waits
        // for them.
        await page.bringToFront();
        // Leaves the screen that the round before opened. Were its selector still visible,
        // pressUntilSeen would end at once and report next to nothing.
        await openRoster(page);
        const button = await findButton(page);
        await button.waitFor();
        // What the page does after the last press is no part of this one.
        await page.waitForTimeout(300);
        const time = await button.evaluate(pressUntilSeen, seen);
        // The first round warms up.
        if (round > 0) times[side]!.push(time);
      }
    }
    results.push({
      name: `Opening ${name} with 45,000 logged sessions (${median(times[0]).toFixed(0)} ms), against 450`,
      aim: 1.5,
      ratio: median(times[0]) / median(times[1]),
    });
  }
  for (const page of pages) await page.context().close();
  await close();
  return results;
}

/** Twice leads back to it from wherever the tab was. */
async function openRoster(page: Page): Promise<void> {
  await page.getByTestId('tab-athletes').click();
  await page.getByTestId('tab-athletes').click();
  await page.getByPlaceholder('Search athletes').waitFor();
}

/**
 * 40 athletes with the plans of some years, one of which runs today, and so many logs. Gives the
 * address of the account that they belong to.
 */
export async function writePlans(server: Server, side: number, logCount: number): Promise<string> {
  const { email } = await createUser(server, 'Coach');
  const device = await signIn(server, { email });
  // Both squads live on one server, so the side keeps their ids apart: athlete 5 is number 5 in
  // the first and 1005 in the second.
  const athletes = Array.from({ length: athleteCount }, (_, number) => ({
    id: benchId(1, side * 1000 + number),
    firstname: 'Eva',
    lastname: `Athlete ${number}`,
  }));
  await device.sync({ athletes });

  const plans = Array.from({ length: planCount }, (_, number) => {
    const yearsAgo = Math.floor(number / athleteCount);
    // The newest plan runs from 100 days ago to 263 days ahead, so today lies within it. The one
    // before runs from 465 to 102 days ago and ends before the newer one starts, so the plans of
    // an athlete don't overlap.
    const start = addDays(new Date(), -100 - yearsAgo * 365);
    return {
      ...makeLongPlan(side * 1000 + number),
      athlete_id: athletes[number % athleteCount]!.id,
      status: yearsAgo === 0 ? ('active' as const) : ('completed' as const),
      start_date: toDateString(start),
      end_date: toDateString(addDays(start, 363)),
    };
  });
  // The server takes no more at once.
  for (let first = 0; first < planCount; first += 5) {
    const sent = plans
      .slice(first, first + 5)
      .map((plan) => ({ ...planForServer({ ...plan }), id: plan.id }));
    await device.sync({ training_plans: sent });
  }
  const sessions = plans.flatMap(({ weeks = [] }) =>
    weeks.flatMap((week) => week.plannedSessions!),
  );
  // The plans must hold at least logCount sessions, for 45,000 logs an average of 500 in each of
  // the 90 plans; with fewer, slice gives fewer logs without an error. Ids of the second side
  // start at 100,000, beyond the last of the first. The dates repeat every 900 logs, which makes
  // 50 a day for the large squad.
  const logs = sessions.slice(0, logCount).map(({ id }, number) => ({
    id: benchId(23, side * 100_000 + number),
    planned_session_id: id,
    completed_date: toDateString(addDays(new Date(), -(number % 900))),
    status: 'completed',
    actual_duration_minutes: 60,
  }));
  for (let first = 0; first < logCount; first += 1000) {
    await device.sync({ plan_completions: logs.slice(first, first + 1000) });
  }
  return email;
}
