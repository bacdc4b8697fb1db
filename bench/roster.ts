import type { Browser, Page } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { largeEvent } from './recorder';
import { startServer } from './serveSquad';
import { benchId } from './squad';
import { median } from './timing';

const rowCount = 300;
const rounds = 5;

export interface LateFrames {
  lateFrames: number;
  lateFramesOfPlainRows: number;
}

interface RosterTimes extends LateFrames {
  searchMs: number;
}

/** A large squad in the real client, against rows that are nothing but a line of text. */
export async function measureRoster(browser: Browser): Promise<RosterTimes> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Coach');
  const athletes = Array.from({ length: rowCount }, (_, number) => ({
    id: benchId(1, number),
    firstname: ['Klára', 'Ida', 'Jan', 'Petr', 'Maximilian'][number % 5],
    lastname: `Athlete ${number}`,
    weight: 60,
    height: 170,
  }));
  await (await signIn(server, user)).sync({ athletes });
  const roster = await openClient(browser, server.url, user.email);
  await roster.setViewportSize({ width: 390, height: 844 });
  await roster.getByTestId('tab-athletes').click();
  await roster.getByPlaceholder('Search athletes').waitFor();
  // How each athlete is today, as the server sees it.
  await roster.getByText('No data').first().waitFor();

  const late = await compareScrolling(browser, roster, rowCount);
  const typed = ['k', 'kl', 'klá', 'i', 'id', 'athlete 2', 'athlete 29', 'x', ''];
  const searchMs = await measureSearch(roster, 'Search athletes', typed);
  await roster.context().close();
  await close();
  return { ...late, searchMs };
}

/** An event's page, whose start list is as long as its field. */
export async function measureStartList(browser: Browser): Promise<LateFrames> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Coach');
  const { records, full } = largeEvent();
  await (await signIn(server, user)).sync(records);
  const event = await openClient(browser, server.url, user.email);
  await event.setViewportSize({ width: 390, height: 844 });
  await event.getByTestId('tab-calendar').click();
  await event.getByRole('button', { name: new RegExp(`^${full}`) }).click();
  await event.getByRole('button', { name: 'Start Shooting' }).waitFor();
  const late = await compareScrolling(browser, event, records!.event_athletes!.length - 1);
  await event.context().close();
  await close();
  return late;
}

/** The app's list that is open, against so many rows of text. */
export async function compareScrolling(
  browser: Browser,
  app: Page,
  count: number,
): Promise<LateFrames> {
  const plain = await browser.newPage({ viewport: app.viewportSize() });
  const row = '<div style="height: 88px">Klára Nováková</div>';
  await plain.setContent(`<div style="height: 600px; overflow: auto">${row.repeat(count)}</div>`);
  const late: [number[], number[]] = [[], []];
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of [app, plain].entries()) {
      await page.bringToFront();
      const lateFrames = await page.evaluate(countLateFrames);
      // The first round warms up.
      if (round > 0) late[side]!.push(lateFrames);
    }
  }
  await plain.context().close();
  await app.bringToFront();
  return { lateFrames: median(late[0]), lateFramesOfPlainRows: median(late[1]) };
}

export async function measureSearch(
  page: Page,
  placeholder: string,
  texts: readonly string[],
): Promise<number> {
  const times: number[] = [];
  for (const text of texts) times.push(await page.evaluate(search, { placeholder, text }));
  return median(times);
}

// What follows lives in the page, where functions with names of their own would not be known.

/** Scrolls the longest list to its end, or for some seconds, some rows in ten frames. */
async function countLateFrames(): Promise<number> {
  const list = [...document.querySelectorAll('div')]
    .filter((element) => /auto|scroll/.test(getComputedStyle(element).overflowY))
    .sort((one, other) => other.scrollHeight - one.scrollHeight)[0]!;
  list.scrollTop = 0;
  await new Promise((resolve) => setTimeout(resolve, 500));
  let count = 0;
  let last = await new Promise<number>(requestAnimationFrame);
  const start = last;
  while (list.scrollTop + list.clientHeight < Math.min(list.scrollHeight - 1, 12_000)) {
    if (last - start > 60_000) throw new Error(`The list stays at ${list.scrollTop}`);
    list.scrollTop += 60;
    const now = await new Promise<number>(requestAnimationFrame);
    // A frame takes 16.7 ms.
    if (now - last > 25) count += 1;
    last = now;
  }
  return count;
}

/** From the keystroke until the list is drawn anew. */
async function search({ placeholder, text }: Record<string, string>): Promise<number> {
  const field = document.querySelector<HTMLInputElement>(`input[placeholder^="${placeholder}"]`)!;
  const setter = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!;
  await new Promise((resolve) => setTimeout(resolve, 300));
  const start = performance.now();
  setter.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
  await Promise.resolve();
  // Makes the browser lay the page out now.
  document.body.getBoundingClientRect();
  return performance.now() - start;
}
