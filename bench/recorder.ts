import type { Browser, Page } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { startServer } from './serveSquad';
import { benchId, makeShots } from './squad';
import { median } from './timing';

const warmUps = 5;
const openings = 7;

export const phone = { viewport: { width: 390, height: 844 }, hasTouch: true };

export interface TapTimes {
  /** From lifting the finger until the shot is seen, against a page that adds one element. */
  medianRatio: number;
  worstRatio: number;
  medianMs: number;
}

interface RecorderTimes extends TapTimes {
  /** The longest time for which saving kept the page from anything else. */
  saveBlockMs: number;
  /** Opening where there is much, against where there is nothing. */
  openingRatio: number;
}

type Records = Parameters<Awaited<ReturnType<typeof signIn>>['sync']>[0];

/** Where a coach opens the recorder: with much in the lists, and with nothing. */
export interface Scene {
  name: string;
  records: Records;
  tab: 'athletes' | 'calendar';
  /** What the row of either is called. */
  full: string;
  empty: string;
}

const makeSessions = (count: number, fieldsOf: (number: number) => object) =>
  Array.from({ length: count }, (_, number) => ({
    id: benchId(3, number),
    session_date: new Date(Date.UTC(2023, 0, 1 + number)).toISOString().slice(0, 10),
    type: 'training',
    shots: makeShots(benchId(3, number), 10, number * 10),
    ...fieldsOf(number),
  }));

const makeAthletes = (count: number) =>
  Array.from({ length: count }, (_, number) => ({
    id: benchId(1, number),
    firstname: number === 0 ? 'Klára' : 'Ida',
    lastname: `Athlete ${number}`,
  }));

export const athleteOfYears: Scene = {
  name: 'after 600 sessions',
  records: {
    athletes: makeAthletes(2),
    shooting_sessions: makeSessions(600, () => ({ athlete_id: benchId(1, 0) })),
  },
  tab: 'athletes',
  full: 'Klára',
  empty: 'Ida',
};

const eventSize = { athletes: 150, sessions: 450 };

/** An event's roster of 150, each of whom has shot three times there; another event has one athlete. */
export function largeEvent(): Scene {
  const [race, training] = [benchId(6, 0), benchId(6, 1)];
  const event_date = new Date().toISOString().slice(0, 10);
  const entryOf = (event_id: string, number: number, athlete: number) => ({
    id: benchId(7, number),
    event_id,
    athlete_id: benchId(1, athlete),
    bib_number: String(athlete + 1),
  });
  return {
    name: 'at an event with 150 athletes and 450 sessions',
    records: {
      events: [
        { id: race, name: 'City Race', event_date, event_type: 'competition' },
        { id: training, name: 'Quiet Training', event_date, event_type: 'training' },
      ],
      athletes: makeAthletes(eventSize.athletes),
      event_athletes: [
        ...Array.from({ length: eventSize.athletes }, (_, number) => entryOf(race, number, number)),
        entryOf(training, eventSize.athletes, 0),
      ],
      shooting_sessions: makeSessions(eventSize.sessions, (number) => ({
        athlete_id: benchId(1, number % eventSize.athletes),
        event_id: race,
        session_date: event_date,
      })),
    },
    tab: 'calendar',
    full: 'City Race',
    empty: 'Quiet Training',
  };
}

/** A coach on a slow phone records somebody. */
export async function measureRecorder(browser: Browser, scene: Scene): Promise<RecorderTimes> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Coach');
  await (await signIn(server, user)).sync(scene.records);
  const page = await openClient(browser, server.url, user.email, phone);

  const opening: [number[], number[]] = [[], []];
  for (let round = 0; round <= openings; round += 1) {
    for (const [side, name] of [scene.full, scene.empty].entries()) {
      const time = await openRecorder(page, scene.tab, name);
      // The first round warms up.
      if (round > 0) opening[side]!.push(time);
      await page.getByTestId('recorder-back').click();
      await page.getByTestId('recorder-back').waitFor({ state: 'detached' });
    }
  }
  await openRecorder(page, scene.tab, scene.full);
  const saveBlockMs = await measureSaves(page);
  const shots = await measureTaps(browser, page, 50);
  await page.context().close();
  await close();
  return { ...shots, saveBlockMs, openingRatio: median(opening[0]) / median(opening[1]) };
}

/** On a slow phone. The page shows the recorder; its shots fall on a new target. */
export async function measureTaps(browser: Browser, page: Page, taps: number): Promise<TapTimes> {
  const bare = await browser.newPage(phone);
  await bare.setContent('<body style="margin: 0; height: 100vh; touch-action: none"></body>');
  await bare.evaluate(addElementsWhereTapped);
  await page.getByTestId('recorder-add-target').click();
  const times: [number[], number[]] = [[], []];
  const area = (await page.getByTestId('recorder-target').boundingBox())!;
  for (const tapped of [page, bare]) {
    const session = await tapped.context().newCDPSession(tapped);
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await tapped.evaluate(watchNewTexts);
  }
  for (let tap = 0; tap < warmUps + taps; tap += 1) {
    // Never twice at the same place.
    const x = area.x + area.width * (0.2 + 0.09 * (tap % 8));
    const y = area.y + area.height * (0.2 + 0.09 * Math.floor(tap / 8));
    for (const [side, tapped] of [page, bare].entries()) {
      await tapped.touchscreen.tap(x, y);
      await tapped.waitForTimeout(500);
      const time = await tapped.evaluate(timeOfText, { x, y });
      if (tap >= warmUps) times[side]!.push(time);
    }
  }
  await bare.context().close();
  const [shots, elements] = times;
  return {
    medianRatio: median(shots) / median(elements),
    worstRatio: Math.max(...shots) / median(elements),
    medianMs: median(shots),
  };
}

async function openRecorder(page: Page, tab: Scene['tab'], name: string): Promise<number> {
  // Twice leads back to the list from wherever the tab was.
  await page.getByTestId(`tab-${tab}`).click();
  await page.getByTestId(`tab-${tab}`).click();
  await page
    .getByRole('button', { name: new RegExp(`^${name}`) })
    .filter({ visible: true })
    .click();
  await page.getByRole('button', { name: 'Start Shooting' }).waitFor();
  return page.evaluate(startShooting);
}

async function measureSaves(page: Page): Promise<number> {
  const area = (await page.getByTestId('recorder-target').boundingBox())!;
  const blocks: number[] = [];
  for (let shot = 0; shot < 10; shot += 1) {
    await page.touchscreen.tap(area.x + area.width * (0.1 + 0.08 * shot), area.y + area.height / 2);
    blocks.push(await page.evaluate(longestBlockOfSave));
  }
  return median(blocks);
}

// What follows lives in the page, where functions with names of their own would not be known.

/** Ends when the target's face is drawn. */
async function startShooting(): Promise<number> {
  const start = performance.now();
  const buttons = [...document.querySelectorAll<HTMLElement>('[role=button]')];
  buttons.find(({ textContent }) => textContent?.includes('Start Shooting'))!.click();
  while (!document.querySelector('[data-testid=recorder-target]')) {
    await new Promise(requestAnimationFrame);
  }
  await new Promise(requestAnimationFrame);
  return performance.now() - start;
}

/** Begins after the frame that shows the shot, and ends long after it is saved. */
async function longestBlockOfSave(): Promise<number> {
  await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  const end = performance.now() + 2500;
  let longest = 0;
  for (let last = performance.now(); last < end; ) {
    // Faster ticks would be the page's main work, and bring the collector that they measure.
    await new Promise((resolve) => setTimeout(resolve, 4));
    const now = performance.now();
    longest = Math.max(longest, now - last - 4);
    last = now;
  }
  if (document.querySelector('[data-testid=recorder-save-state]')?.textContent !== '✓') {
    throw new Error('Nothing was saved');
  }
  return longest;
}

function addElementsWhereTapped(): void {
  let count = 0;
  document.addEventListener('touchend', ({ changedTouches: [finger] }) => {
    const element = document.createElement('div');
    element.textContent = String(++count);
    element.style.cssText = `position: absolute; left: ${finger!.clientX}px; top: ${finger!.clientY}px`;
    document.body.append(element);
  });
}

interface Watched {
  lifted: number;
  painted: PerformanceEntry[];
}

/** Has the browser tell when each new text is on the screen. */
function watchNewTexts(): void {
  const watched: Watched = { lifted: 0, painted: [] };
  Object.assign(window, { watched });
  window.addEventListener('touchend', (event) => (watched.lifted = event.timeStamp), true);
  new MutationObserver((changes) => {
    for (const { addedNodes } of changes) {
      for (const node of addedNodes) {
        if (node instanceof Element) node.setAttribute('elementtiming', 'new');
      }
    }
  }).observe(document.body, { childList: true, subtree: true });
  new PerformanceObserver((list) => watched.painted.push(...list.getEntries())).observe({
    type: 'element',
  });
}

/** From lifting the finger until the text at this place was on the screen. On a busy machine that may take seconds. */
async function timeOfText({ x, y }: { x: number; y: number }): Promise<number> {
  const { watched } = window as unknown as { watched: Watched };
  for (const end = performance.now() + 10_000; performance.now() < end; ) {
    const shown = watched.painted.find((entry) => {
      const { intersectionRect, renderTime } = entry as PerformanceEntry & {
        intersectionRect: DOMRect;
        renderTime: number;
      };
      const { left, right, top, bottom } = intersectionRect;
      const isThere = left <= x + 1 && x - 1 <= right && top <= y + 1 && y - 1 <= bottom;
      return isThere && renderTime > watched.lifted;
    }) as (PerformanceEntry & { renderTime: number }) | undefined;
    if (shown) return shown.renderTime - watched.lifted;
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  throw new Error(`Nothing new at ${x}, ${y}`);
}
