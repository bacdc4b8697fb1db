import type { Browser, Page } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { startServer } from './serveSquad';
import { benchId, makeShots } from './squad';
import { median } from './timing';

const sessionCount = 600;
const warmUps = 5;
const taps = 50;
const openings = 7;

const phone = { viewport: { width: 390, height: 844 }, hasTouch: true };

export interface RecorderTimes {
  /** From lifting the finger until the shot is seen, against a page that adds one element. */
  medianRatio: number;
  worstRatio: number;
  medianMs: number;
  /** The longest time for which saving kept the page from anything else. */
  saveBlockMs: number;
  /** Opening, for an athlete with years of sessions against one without. */
  openingRatio: number;
}

/** A coach on a slow phone records somebody who has shot for years. */
export async function measureRecorder(browser: Browser): Promise<RecorderTimes> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Coach');
  const [veteran, novice] = [benchId(1, 0), benchId(1, 1)];
  await (await signIn(server, user)).sync({
    athletes: [
      { id: veteran, firstname: 'Klára', lastname: 'Nováková' },
      { id: novice, firstname: 'Ida', lastname: 'Malá' },
    ],
    shooting_sessions: Array.from({ length: sessionCount }, (_, number) => ({
      id: benchId(3, number),
      athlete_id: veteran,
      session_date: new Date(Date.UTC(2023, 0, 1 + number)).toISOString().slice(0, 10),
      type: 'training',
      shots: makeShots(benchId(3, number), 10, number * 10),
    })),
  });
  const page = await openClient(browser, server.url, user.email, phone);

  const opening: [number[], number[]] = [[], []];
  for (let round = 0; round <= openings; round += 1) {
    for (const [side, name] of ['Klára Nováková', 'Ida Malá'].entries()) {
      const time = await openRecorder(page, name);
      // The first round warms up.
      if (round > 0) opening[side]!.push(time);
      await page.getByTestId('recorder-back').click();
      await page.getByTestId('recorder-back').waitFor({ state: 'detached' });
    }
  }
  await openRecorder(page, 'Klára Nováková');
  const saveBlockMs = await measureSaves(page);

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
  await page.context().close();
  await bare.context().close();
  await close();
  const [shots, elements] = times;
  return {
    medianRatio: median(shots) / median(elements),
    worstRatio: Math.max(...shots) / median(elements),
    medianMs: median(shots),
    saveBlockMs,
    openingRatio: median(opening[0]) / median(opening[1]),
  };
}

async function openRecorder(page: Page, athlete: string): Promise<number> {
  await page.getByTestId('tab-athletes').click();
  await page.getByTestId('tab-athletes').click();
  await page.getByRole('button', { name: new RegExp(`^${athlete}`) }).click();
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

/** From lifting the finger until the text at this place was on the screen. */
function timeOfText({ x, y }: { x: number; y: number }): number {
  const { watched } = window as unknown as { watched: Watched };
  const shown = watched.painted.find((entry) => {
    const { intersectionRect, renderTime } = entry as PerformanceEntry & {
      intersectionRect: DOMRect;
      renderTime: number;
    };
    const { left, right, top, bottom } = intersectionRect;
    const isThere = left <= x + 1 && x - 1 <= right && top <= y + 1 && y - 1 <= bottom;
    return isThere && renderTime > watched.lifted;
  }) as (PerformanceEntry & { renderTime: number }) | undefined;
  if (!shown) throw new Error(`Nothing new at ${x}, ${y}`);
  return shown.renderTime - watched.lifted;
}
