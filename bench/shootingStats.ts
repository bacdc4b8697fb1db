/*
 * Measures the shooting statistics of an athlete with 600 sessions against one with 60, then the
 * recorder opened above a comparison of the large athlete's sessions, and last the insights alone.
 * shoot fills an account for each size, and each page waits at its athlete between rounds. A round
 * opens the statistics, presses a filter and goes back, so the next one starts from the same
 * place. The presses are timed in the page itself, by watching the text of the figures.
 */
import type { Browser, Locator, Page } from 'playwright-core';
import { addDays, toDateString } from '@/shared/days';
import type { Server } from '../backend/createServer';
import { createUser, signIn } from '../backend/testing/signIn';
import { bundleForPage } from '../e2e/bundleForPage';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { measureTaps, phone, type TapTimes } from './recorder';
import { servePage, startServer } from './serveSquad';
import { benchId, makeShots } from './squad';
import { median, type Result } from './timing';

const rounds = 7;
/**
 * measureTaps adds five taps to warm up, so the target gets 20 shots, in rows of eight.
 */
const taps = 15;
const sizes = [600, 60];
/** The statistics open with the last six months: all sessions lie in them. */
const days = 170;

interface ShootingStatsTimes {
  results: Result[];
  /** The longest time for which the insights kept the page from anything else. */
  longestStepMs: number;
  /** Of the recorder above a comparison of all sessions. */
  recorder: TapTimes;
}

/** The shooting statistics of an athlete of many sessions, against those of one with a tenth of them. */
export async function measureShootingStats(browser: Browser): Promise<ShootingStatsTimes> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const pages: Page[] = [];
  for (const [side, size] of sizes.entries()) {
    const page = await openClient(browser, server.url, await shoot(server, side, size), phone);
    await page.getByTestId('tab-athletes').click();
    await page.getByRole('button', { name: /^Eva/ }).click();
    pages.push(page);
  }
  const times = { open: [[], []] as number[][], filter: [[], []] as number[][] };
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of pages.entries()) {
      await page.bringToFront();
      const press = (button: Locator) => button.evaluate(pressUntilFiguresChange);
      // No figures are on the page yet, so the text before the press is undefined and their first
      // appearance counts as the change.
      const opened = await press(page.getByRole('button', { name: 'View Stats' }));
      // The insights follow in their own time.
      await page.waitForTimeout(500);
      // The filter has to alter the figures, since the wait ends on nothing but a new text. One
      // session in three is standing, so choosing prone leaves those out.
      const filtered = await press(page.getByRole('tab', { name: 'Prone' }));
      await page.getByRole('button', { name: 'Go Back' }).last().click();
      // Figures still on the page would be taken for the old text at the next opening, and the
      // wait would go on past them.
      await page.getByTestId('stats-figures').waitFor({ state: 'detached' });
      // The first round warms up.
      if (round === 0) continue;
      times.open[side]!.push(opened);
      times.filter[side]!.push(filtered);
    }
  }
  // Has to follow the rounds: measureTaps slows the page's processor to a quarter and leaves it
  // so, and the page ends at the recorder instead of the athlete.
  const recorder = await recordAboveComparison(browser, pages[0]!);
  for (const page of pages) await page.context().close();
  await close();
  const result = (name: string, [many, few]: number[][]): Result => ({
    name: `${name} of 600 sessions (${median(many!).toFixed(0)} ms), against 60`,
    aim: 2,
    ratio: median(many!) / median(few!),
  });
  // The insights are measured while this object is built, when the app's pages and server are
  // already closed and can't take time from them.
  return {
    results: [
      result('Opening the shooting statistics', times.open),
      result('Changing a filter in the shooting statistics', times.filter),
    ],
    longestStepMs: await measureInsights(browser),
    recorder,
  };
}

/** Twenty shots a session. Gives the address of the account that it belongs to. */
async function shoot(server: Server, side: number, size: number): Promise<string> {
  const { email } = await createUser(server, 'Coach');
  const athlete_id = benchId(1, side);
  // Both sizes spread over the same 170 days: the last of 600 sessions falls 169 days ago, the
  // last of 60 falls 167. The number given to makeShots moves on by 20 a session, the count of its
  // shots, and starts at 20,000 for the second side, above the 11,980 that ends the first.
  const sessions = Array.from({ length: size }, (_, number) => {
    const id = benchId(3, side * 1000 + number);
    const stance = number % 3 ? 'prone' : 'standing';
    return {
      id,
      athlete_id,
      type: 'race',
      stance,
      session_date: toDateString(addDays(new Date(), -Math.floor((number * days) / size))),
      shots: makeShots(id, 20, 20 * (side * 1000 + number)).map((shot) => ({ ...shot, stance })),
    };
  });
  await (await signIn(server, { email })).sync({
    athletes: [{ id: athlete_id, firstname: 'Eva', lastname: 'Malá' }],
    shooting_sessions: sessions,
  });
  return email;
}

async function recordAboveComparison(browser: Browser, page: Page): Promise<TapTimes> {
  await page.bringToFront();
  await page.getByRole('button', { name: /^Shootings, / }).click();
  await page.getByRole('button', { name: 'Select Shootings' }).click();
  await page.getByRole('button', { name: 'Select All' }).click();
  await page.getByRole('button', { name: 'View Stats' }).last().click();
  await page
    .getByRole('button', { name: /^Race session, .* accuracy/ })
    .first()
    .click();
  await page.getByTestId('recorder-target').waitFor();
  return measureTaps(browser, page, taps);
}

async function measureInsights(browser: Browser): Promise<number> {
  // A bundle keeps its names to itself, so the function is put on globalThis, where the text
  // evaluated below can find it.
  const script = await bundleForPage(
    "import { longestStep } from './bench/insights.bench'; globalThis.longestStep = longestStep;",
  );
  const { url, close } = await servePage(script);
  const page = await browser.newPage();
  await page.goto(url);
  const time = (await page.evaluate('longestStep()')) as number;
  await page.close();
  await close();
  return time;
}

/** Lives in the page. */
async function pressUntilFiguresChange(button: HTMLElement | SVGElement): Promise<number> {
  // Kept inside the function, because only its own source is sent to the page and constants of the
  // module would be unknown there.
  const figures = '[data-testid="stats-figures"]';
  const before = document.querySelector(figures)?.textContent;
  const start = performance.now();
  (button as HTMLElement).click();
  while (document.querySelector(figures)?.textContent === before) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - start;
}
