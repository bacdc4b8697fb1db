/*
 * Counts the frames in which the drill's moving target stood still, and does the same for a bare
 * page, which shows what the machine misses by itself. countMissedFrames runs unchanged in both,
 * because it needs only an element with the test id moving-target that is moved by its inline
 * transform. Both pages are slowed down before the rounds start, and the two medians are returned
 * side by side.
 */
import type { Browser } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { openScreen } from '../e2e/openScreen';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { phone } from './recorder';
import { startServer } from './serveSquad';
import { benchId } from './squad';
import { median } from './timing';

const rounds = 5;

interface MissedFrames {
  missedFrames: number;
  missedFramesOfBarePage: number;
}

/**
 * The circle goes round the point 150, 150 at a radius of 100 px, one radian a second, so its
 * transform changes with each frame; at time 0 it is at 250, 150.
 */
const barePage = `
  <div data-testid="moving-target" style="width: 40px; height: 40px; border-radius: 20px; background: black"></div>
  <script>
    const { style } = document.querySelector('div');
    const move = (now) => {
      const [x, y] = [Math.cos, Math.sin].map((part) => 150 + 100 * part(now / 1000));
      style.transform = 'translate(' + x + 'px, ' + y + 'px)';
      requestAnimationFrame(move);
    };
    requestAnimationFrame(move);
  </script>`;

/** In which the target didn't move, of 180 on a slow phone; beside a page with one circle and nothing else. */
export async function measureTrackingDrill(browser: Browser): Promise<MissedFrames> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Coach');
  await (await signIn(server, user)).sync({
    athletes: [{ id: benchId(1, 1), firstname: 'Klára' }],
  });
  const drill = await openClient(browser, server.url, user.email, phone);
  await openScreen(drill, 'TrackingTraining', undefined);
  await drill.getByTestId('moving-target').waitFor();
  const bare = await browser.newPage(phone);
  await bare.setContent(barePage);
  const missed: [number[], number[]] = [[], []];
  for (const page of [drill, bare]) {
    const session = await page.context().newCDPSession(page);
    // Throttling is set for each page through its own session, and only once both have loaded, so
    // opening them isn't slowed.
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  }
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, page] of [drill, bare].entries()) {
      await page.bringToFront();
      const count = await page.evaluate(countMissedFrames);
      // The first round warms up.
      if (round > 0) missed[side]!.push(count);
    }
  }
  await bare.context().close();
  await drill.context().close();
  await close();
  return { missedFrames: median(missed[0]), missedFramesOfBarePage: median(missed[1]) };
}

/** In the page. */
async function countMissedFrames(): Promise<number> {
  // The style object is live, so one lookup does for the whole count, as long as the element isn't
  // replaced meanwhile.
  const { style } = document.querySelector<HTMLElement>('[data-testid=moving-target]')!;
  await new Promise((resolve) => setTimeout(resolve, 500));
  const start = await new Promise<number>(requestAnimationFrame);
  let place = style.transform;
  let now = start;
  let moves = 0;
  while (now < start + 3000) {
    now = await new Promise<number>(requestAnimationFrame);
    if (style.transform !== place) moves += 1;
    place = style.transform;
  }
  // The frames due are worked out from the time passed at 60 a second, since a dropped frame calls
  // nobody back: 3,000 ms make 180, and 171 moves leave 9 missed. A faster display can show more
  // moves than that, hence the floor of 0.
  return Math.max(0, Math.round((now - start) / (1000 / 60)) - moves);
}
