/*
 * Compares a diary of 3,000 entries with one of 30: opening it, coming back to it from an entry,
 * and scrolling the long one. Each diary belongs to its own account on a shared server and is
 * written before its page opens. Every round starts and ends on the athlete's page, from where the
 * diary button can be pressed again. An entry counts as shown when the newest row is seen.
 * writeDiary() is exported and needs only a running server.
 */
import type { Browser, Page } from 'playwright-core';
import { addDays, toDateString } from '@/shared/days';
import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import type { Server } from '../backend/createServer';
import { createUser, signIn } from '../backend/testing/signIn';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { pressUntilSeen } from './pressUntilSeen';
import { compareScrolling, type LateFrames } from './roster';
import { startServer } from './serveSquad';
import { benchId } from './squad';
import { median, type Result } from './timing';

const rounds = 5;
const sizes = [3000, 30];
// The row itself, not the buttons behind it.
const newest = '[aria-label^="Training"][aria-label*="Entry 0,"]';

/** A diary of many years, against one that has just been begun. */
export async function measureDiaryFeed(
  browser: Browser,
): Promise<LateFrames & { results: Result[] }> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const pages: Page[] = [];
  for (const [side, size] of sizes.entries()) {
    const email = await writeDiary(server, side, size);
    const page = await openClient(browser, server.url, email);
    await page.setViewportSize({ width: 390, height: 844 });
    // Leads to the athlete's page, the starting point of each round.
    await page.getByTestId('tab-athletes').click();
    await page.getByRole('button', { name: /^Eva/ }).click();
    pages.push(page);
  }
  const times = { open: [[], []] as number[][], back: [[], []] as number[][] };
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of pages.entries()) {
      await page.bringToFront();
      // Locators search again at each use. The same one therefore finds the button of the entry
      // first and that of the diary later.
      const goBack = page.getByRole('button', { name: 'Go Back' }).last();
      const diary = page.getByRole('button', { name: 'Diary', exact: true });
      // What the page does after the last round is no part of this one.
      await page.waitForTimeout(500);
      const opened = await diary.evaluate(pressUntilSeen, newest);
      await page.locator(newest).first().click();
      // While the list is still visible, the wait for the way back would find its row at once and
      // measure nothing.
      await page.locator(newest).first().waitFor({ state: 'hidden' });
      await page.waitForTimeout(500);
      const returned = await goBack.evaluate(pressUntilSeen, newest);
      // Leaves the diary, so that the next round finds its button on the athlete's page.
      await goBack.click();
      // The first round warms up.
      if (round === 0) continue;
      times.open[side]!.push(opened);
      times.back[side]!.push(returned);
    }
  }
  const [years] = pages;
  // The rounds ended on the athlete's page, so the long diary has to be opened once more before it
  // can be scrolled.
  await years!.getByRole('button', { name: 'Diary', exact: true }).click();
  await years!.locator(newest).first().waitFor();
  const lateFrames = await compareScrolling(browser, years!, sizes[0]!);
  for (const page of pages) await page.context().close();
  await close();
  const result = (name: string, [many, few]: number[][]): Result => ({
    name: `${name} of 3,000 entries (${median(many!).toFixed(0)} ms), against 30`,
    aim: 1.5,
    ratio: median(many!) / median(few!),
  });
  return {
    ...lateFrames,
    results: [
      result('Opening a diary', times.open),
      result('Coming back from an entry to a diary', times.back),
    ],
  };
}

/** An entry a day, up to today. Gives the address of the account that it belongs to. */
export async function writeDiary(server: Server, side: number, size: number): Promise<string> {
  const { email } = await createUser(server, 'Coach');
  const device = await signIn(server, { email });
  const athlete_id = benchId(1, side);
  await device.sync({ athletes: [{ id: athlete_id, firstname: 'Eva', lastname: 'Malá' }] });
  // Side 1 starts at 10,000, above the 3,000 numbers of side 0, so no ids meet.
  const idOf = (kind: number, number: number) => benchId(kind, side * 10_000 + number);
  const numbers = Array.from({ length: size }, (_, number) => number);
  // Number 0 is dated today and is the newest, the row that the bench looks for. Date and content
  // stand after the spread to replace those of the factory.
  const entries = numbers.map((number) => ({
    ...makeDiaryEntry({ id: idOf(2, number), athlete_id, title: `Entry ${number}` }),
    entry_date: toDateString(addDays(new Date(), -number)),
    content: 'Easy run along the river, then ten minutes of holding drills.',
  }));
  const activities = numbers.map((number) => ({
    ...makeDiaryActivity({ id: idOf(5, number), diary_entry_id: idOf(2, number) }),
  }));
  // The server takes no more records at once.
  for (let start = 0; start < size; start += 1000) {
    // Entries go before their activities, which refer to them by id. 3,000 entries take three
    // pairs of requests.
    await device.sync({ diary_entries: entries.slice(start, start + 1000) });
    await device.sync({ diary_activities: activities.slice(start, start + 1000) });
  }
  return email;
}
