/*
 * Times opening the diary's statistics and changing their period, for a diary of 4,000 entries and
 * one of 60, and returns a ratio of medians for both actions. A client is opened for each size
 * before any timing, and both stay open, so that every round presses in the one and then in the
 * other and a drift of the machine falls on both. The index `side` ties sizes, pages and times
 * together: 0 is the long diary, 1 the short one.
 */
import type { Browser, Page } from 'playwright-core';
import { buildClient, clientFolder } from '../scripts/client';
import { writeDiary } from './diaryFeed';
import { openClient } from './openClient';
import { pressUntilSeen } from './pressUntilSeen';
import { startServer } from './serveSquad';
import { median, type Result } from './timing';

const rounds = 12;
const sizes = [4000, 60];

/** The statistics of a diary of many years, against those of one that has just been begun. */
export async function measureDiaryStats(browser: Browser): Promise<Result[]> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const pages: Page[] = [];
  for (const [side, size] of sizes.entries()) {
    const page = await openClient(browser, server.url, await writeDiary(server, side, size));
    await page.setViewportSize({ width: 390, height: 844 });
    await page.getByTestId('tab-athletes').click();
    await page.getByRole('button', { name: /^Eva/ }).click();
    await page.getByRole('button', { name: 'Diary', exact: true }).click();
    pages.push(page);
  }
  const times = { open: [[], []] as number[][], period: [[], []] as number[][] };
  // Round 0 to round 12 makes 13 passes; the times of round 0 are dropped, which leaves 12 on
  // either side.
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of pages.entries()) {
      // Browsers hold back animation frames in a page that is in the background, and the wait for
      // new totals goes from frame to frame.
      await page.bringToFront();
      const choose = (period: string) =>
        page.getByRole('tab', { name: period, exact: true }).evaluate(pressUntilTotalsChange);
      const opened = await page
        .getByRole('tab', { name: /^Stats/ })
        .evaluate(pressUntilSeen, '[data-testid="stats-totals"]');
      // What the server reckons arrives in its own time.
      await page.getByTestId('load-form').waitFor();
      // The wait ends only when the text of the totals differs, so two periods chosen one after
      // the other must have different totals; equal ones would end in the error after 60 seconds.
      const changed = await choose('Year');
      // The statistics keep their period while the feed is seen.
      await choose('30 Days');
      // Leaves the statistics, so that the next round has to open them again.
      await page.getByRole('tab', { name: /^Feed/ }).click();
      // The first round warms up.
      if (round === 0) continue;
      times.open[side]!.push(opened);
      times.period[side]!.push(changed);
    }
  }
  for (const page of pages) await page.context().close();
  await close();
  const result = (name: string, [many, few]: number[][]): Result => ({
    name: `${name} of 4,000 entries (${median(many!).toFixed(0)} ms), against 60`,
    aim: 2,
    ratio: median(many!) / median(few!),
  });
  return [
    result('Opening the statistics', times.open),
    result('Changing the period in the statistics', times.period),
  ];
}

/** Lives in the page. */
async function pressUntilTotalsChange(button: HTMLElement | SVGElement): Promise<number> {
  // Playwright sends the function to the page as text, so it can't reach constants of this module
  // and keeps its selector inside.
  const totals = '[data-testid="stats-totals"]';
  const before = document.querySelector(totals)?.textContent;
  const start = performance.now();
  (button as HTMLElement).click();
  // The text is looked at right after the click, so a change made during the click costs no frame.
  // Totals that leave the page also end the wait, as `undefined` differs from the old text.
  while (document.querySelector(totals)?.textContent === before) {
    if (performance.now() - start > 60_000) throw new Error('The totals stay as they were');
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - start;
}
