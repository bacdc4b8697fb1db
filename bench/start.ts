import type { Browser } from 'playwright-core';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { serveSquad } from './serveSquad';
import { median, type Result } from './timing';

const rounds = 7;

/** From a cold start to the first tap that the home tab answers, with years of records and without. */
export async function measureStart(browser: Browser): Promise<Result> {
  await buildClient();
  const { url, email, newcomerEmail, close } = await serveSquad(clientFolder);
  const pages = [
    await openClient(browser, url, email),
    await openClient(browser, url, newcomerEmail),
  ];
  const times: [number[], number[]] = [[], []];
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of pages.entries()) {
      // A page behind another one draws no frames.
      await page.bringToFront();
      await page.reload();
      const time = await page.evaluate(tapHomeTab);
      // The first round warms up.
      if (round > 0) times[side]!.push(time);
    }
  }
  for (const page of pages) await page.context().close();
  await close();
  const name = `Starting with a squad's records (${median(times[0]).toFixed(0)} ms), against an empty device`;
  return { name, aim: 2, ratio: median(times[0]) / median(times[1]) };
}

/** Lives in the page, where functions with names of their own would not be known. */
async function tapHomeTab(): Promise<number> {
  const athletes = '[role=button][aria-label^=Athletes]';
  while (!document.querySelector(athletes)) await new Promise(requestAnimationFrame);
  // Nobody taps what is not drawn yet; the app ignores it then.
  for (let frame = 0; frame < 2; frame += 1) await new Promise(requestAnimationFrame);
  document.querySelector<HTMLElement>(athletes)!.click();
  while (!document.querySelector('[data-testid=tab-athletes][aria-selected=true]')) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now();
}
