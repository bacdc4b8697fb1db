/*
 * Times the app's own data work against a minimal page with the same functions, both in one
 * browser. Each side is bundled, served and filled once, then the two take turns through reload,
 * open, edit and send. Index 0 is the app and index 1 the floor, in the pages as in the lists of
 * times, and the ratios at the end rely on that order.
 */
import { rmSync } from 'node:fs';
import type { Browser, Page } from 'playwright-core';
import { password } from '../backend/testing/signIn';
import { bundleForPage } from '../e2e/bundleForPage';
import { makePage, servePage, serveSquad } from './serveSquad';
import { benchId } from './squad';
import { median, type Result } from './timing';

const rounds = 5;
const athleteId = benchId(1, 39);
const recordsOfAthlete = 525;

/**
 * Puts the module on globalThis, because call() reaches its functions by name through a string
 * evaluated in the page.
 */
const scriptOf = (name: string) =>
  bundleForPage(`import * as work from './bench/${name}'; globalThis.work = work;`);

/** The app's own work in a browser beside the least that does the same. */
export async function measureAgainstFloor(browser: Browser): Promise<Result[]> {
  const client = makePage(await scriptOf('appPage'));
  const squad = await serveSquad(client);
  const floor = await servePage(await scriptOf('floorPage'));
  const pages = [await openPage(browser, squad.url), await openPage(browser, floor.url)];
  const call = (page: Page, name: string, ...values: unknown[]) =>
    page.evaluate(`work.${name}(${values.map((value) => JSON.stringify(value)).join()})`);
  await call(pages[0]!, 'fill', squad.email, password);
  await call(pages[1]!, 'fill');

  const times = { open: [[], []] as number[][], send: [[], []] as number[][] };
  // Runs six rounds for five samples, as round 0 is dropped.
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of pages.entries()) {
      await page.bringToFront();
      await page.reload();
      const count = await call(page, 'open', athleteId);
      if (count !== recordsOfAthlete) throw new Error(`${count} records are there`);
      // The reload set this clock back to zero, so the value covers loading the page and its
      // script as well as open().
      const opened = (await page.evaluate('performance.now()')) as number;
      await call(page, 'edit', round);
      // Measured inside the page, so that the way between Playwright and the browser does not
      // count. The edits before it are not timed.
      const sent = await page.evaluate(
        'performance.mark("send"), work.send().then(() => performance.measure("sent", "send").duration)',
      );
      // The first round warms up.
      if (round === 0) continue;
      times.open[side]!.push(opened);
      times.send[side]!.push(sent as number);
    }
  }
  for (const page of pages) await page.context().close();
  await floor.close();
  await squad.close();
  rmSync(client, { recursive: true });
  const ratio = ([own, least]: number[][]) => median(own!) / median(least!);
  return [
    {
      name: "Opening one athlete's years of a squad, against plain IndexedDB",
      aim: 3,
      ratio: ratio(times.open),
    },
    {
      name: 'Sending 1,000 edits made offline, against a single request',
      aim: 2,
      ratio: ratio(times.send),
    },
  ];
}

async function openPage(browser: Browser, url: string): Promise<Page> {
  const page = await (await browser.newContext()).newPage();
  page.setDefaultTimeout(120_000);
  page.on('pageerror', (error) => console.error(error));
  await page.goto(url);
  return page;
}
