/*
 * Measures the time from the press on a team's row until its figures show, on a device with 3,000
 * sessions against one with 30. Each side is an account of its own on the same server, which shoot
 * fills through a signed-in device before a browser page opens with it. The rounds alternate
 * between the two pages, and each goes back to the list of teams so that the next press opens the
 * team anew.
 */
import type { Browser, Page } from 'playwright-core';
import { addDays, toDateString } from '@/shared/days';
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
const athleteCount = 10;
const shotsPerSession = 20;
/** A session a day: five years and more of them, against a month. */
const sizes = [3000, 30];
const sessionsPerRequest = 500;

/** A team's page with 60,000 shots on the device, against 600; both teams shot the same this month. */
export async function measureTeamPage(browser: Browser): Promise<Result> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const pages: Page[] = [];
  // The order of sizes decides the sides: 0 is the large account, whose median is divided by that
  // of side 1.
  for (const [side, size] of sizes.entries()) {
    const page = await openClient(browser, server.url, await shoot(server, side, size), phone);
    await page.getByTestId('tab-athletes').click();
    await page.getByRole('tab', { name: 'Teams' }).click();
    pages.push(page);
  }
  const times: [number[], number[]] = [[], []];
  const figures = '[data-testid=team-figures]';
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of pages.entries()) {
      await page.bringToFront();
      const row = page.getByRole('button', { name: /^Juniors/ });
      // Once the list has come to rest its rows are built anew: a press on the old one would be lost.
      await page.waitForTimeout(500);
      // Runs inside the page, with the row's element and the selector as its arguments.
      const time = await row.evaluate(pressUntilSeen, figures);
      await page.getByRole('button', { name: 'Go Back' }).last().click();
      // Figures left over from this round could be taken for those of the next press, so they have
      // to be gone from the document first.
      await page.locator(figures).waitFor({ state: 'detached' });
      // The first round warms up.
      if (round > 0) times[side]!.push(time);
    }
  }
  for (const page of pages) await page.context().close();
  await close();
  return {
    name: `Opening a team's page with 60,000 shots on the device (${median(times[0]).toFixed(0)} ms), against 600`,
    aim: 2,
    ratio: median(times[0]) / median(times[1]),
  };
}

/** Gives the address of the account that it belongs to. */
async function shoot(server: Server, side: number, size: number): Promise<string> {
  const { email } = await createUser(server, 'Coach');
  const device = await signIn(server, { email });
  // Both accounts share a server, so their ids must differ: side 0 has athletes 0 to 9 and side 1
  // has 10 to 19.
  const athletes = Array.from({ length: athleteCount }, (_, number) => ({
    id: benchId(1, side * athleteCount + number),
    firstname: 'Ida',
    lastname: `${number}`,
  }));
  const team = { id: benchId(2, side), name: 'Juniors' };
  await device.sync({
    athletes,
    teams: [team],
    athlete_teams: athletes.map(({ id }, number) => ({
      id: benchId(5, side * athleteCount + number),
      team_id: team.id,
      athlete_id: id,
    })),
  });
  const sessions = Array.from({ length: size }, (_, number) => {
    // Side 1 starts behind all of side 0's sessions, at 3,000, and its shots at 60,000. The dates
    // run back from today one day at a time, so each athlete shoots on every tenth day.
    const place = side * sizes[0]! + number;
    const id = benchId(3, place);
    return {
      id,
      athlete_id: athletes[number % athleteCount]!.id,
      type: 'training',
      stance: 'prone',
      session_date: toDateString(addDays(new Date(), -number)),
      shots: makeShots(id, shotsPerSession, place * shotsPerSession),
    };
  });
  // 3,000 sessions go in six requests of 10,000 shots each, and 30 in a single one, as slice stops
  // at the end of the array. The athletes that they name were synced before.
  for (let sent = 0; sent < size; sent += sessionsPerRequest) {
    await device.sync({ shooting_sessions: sessions.slice(sent, sent + sessionsPerRequest) });
  }
  return email;
}
