import assert from 'node:assert/strict';
import { bundleForPage } from './bundleForPage';
import type { Device } from './device';
import type { Films } from './filmPage';
import { makeFilm } from './films';
import { journey } from './journey';

declare const films: Films;

const FRAMES = 90;

async function analyse(device: Device, buffer: Buffer): Promise<void> {
  await device.press('New analysis');
  await device.press('Import video');
  const choosing = device.page.waitForEvent('filechooser');
  await device.press('Browse files');
  await (await choosing).setFiles({ name: 'clip.mp4', mimeType: 'video/mp4', buffer });
  await device.press('30 frames per second');
}

journey(
  'what is drawn on a film moves with it, also after a reload without a network',
  async (kestrova) => {
    const device = await kestrova.openDevice();
    await device.signIn(await kestrova.createUser('Jana'));
    const { page } = device;
    // What makes the clip and reads its pictures brings the library a second time.
    device.expectOnConsole(/Mediabunny was loaded twice/);
    await page.addInitScript({ content: await bundleForPage("import './e2e/filmPage';") });
    await page.reload();
    const clip = await page.evaluate(async (count) => {
      const times = Array.from({ length: count + 1 }, (_, index) => index / 30);
      return films.read(await films.make('clip.mp4', { width: 640, height: 360, times }));
    }, FRAMES);

    const openAnalyzer = async () => {
      await device.press('Tools');
      await device.press('Video Analyzer');
    };
    const picture = page.locator('main canvas');
    const seeFrame = async (index: number) => {
      await picture.waitFor();
      await page.waitForFunction((number) => films.shown() === number, index);
    };
    const timeline = page.getByRole('slider', { name: 'Timeline scrubber' });
    /** From the middle, and for both ends beyond them; gives the frame that is shown then. */
    const scrubTo = async (share: number) => {
      const { x, y, width, height } = (await timeline.boundingBox())!;
      await page.mouse.move(x + width / 2, y + height / 2);
      await page.mouse.down();
      await page.mouse.move(x + width * (share * 1.1 - 0.05), y + height / 2, { steps: 5 });
      await page.mouse.up();
      const frame = Number(await timeline.getAttribute('aria-valuenow'));
      await seeFrame(frame);
      return frame;
    };
    const label = page.locator('svg').getByText('hip').last();
    const placeOfLabel = async () => {
      const [film, text] = [(await picture.boundingBox())!, (await label.boundingBox())!];
      return (text.x - film.x) / film.width;
    };

    /** The place of the last press is covered for a moment. */
    const becomesFree = (x: number, y: number) =>
      page.waitForFunction(
        ([x, y]) => document.elementFromPoint(x!, y!)?.tagName === 'svg',
        [x, y],
      );
    const dragRight = async (x: number, y: number) => {
      await becomesFree(x, y);
      await page.mouse.move(x, y);
      await page.mouse.down();
      await page.mouse.move(x + 150, y, { steps: 5 });
      await page.mouse.up();
    };

    await openAnalyzer();
    await analyse(device, Buffer.from(clip, 'base64'));
    await seeFrame(0);

    await device.press('Text');
    const film = (await picture.boundingBox())!;
    await page.mouse.click(film.x + 60, film.y + film.height / 2 + 50);
    await page.getByLabel('Enter label').fill('hip');
    await page.keyboard.press('Enter');
    await label.waitFor();
    const first = await placeOfLabel();

    await scrubTo(1);
    await seeFrame(FRAMES - 1);
    await device.press('Select');
    // One motion selects and moves it.
    const from = (await label.boundingBox())!;
    await dragRight(from.x, from.y + from.height);
    const last = await placeOfLabel();
    assert.ok(last > first + 0.3, `${last} isn’t far from ${first}`);

    const checkMoves = async () => {
      for (const share of [1, 0.4, 0]) {
        const frame = await scrubTo(share);
        const wanted = first + (frame / (FRAMES - 1)) * (last - first);
        assert.ok(Math.abs((await placeOfLabel()) - wanted) < 0.01);
      }
    };
    await checkMoves();
    await scrubTo(0);
    await device.press('Step forward one frame');
    await seeFrame(1);

    const line = page.locator('svg polyline');
    const lineTool = page.getByRole('button', { name: 'Line', exact: true });
    await lineTool.click();
    await dragRight(film.x + 60, film.y + film.height / 2);
    await line.waitFor({ state: 'attached' });
    // A tap draws nothing that "Undo" would have to take back first.
    await device.press('Draw');
    const beside = [film.x + 250, film.y + film.height / 2 + 60] as const;
    await becomesFree(...beside);
    await page.mouse.click(...beside);
    await device.press('Undo');
    await line.waitFor({ state: 'detached' });
    await device.press('Draw');

    // The browser's player starts late, and the drawings wait for it.
    await device.press('Play');
    await page.waitForFunction(() => films.shown() > 20);
    const ahead = await timeline.evaluate(
      (track) => Number(track.getAttribute('aria-valuenow')) - films.shown(),
    );
    assert.ok(Math.abs(ahead) <= 3, `The drawings are ${ahead} frames ahead`);

    await device.loseNetwork();
    await page.reload();
    await openAnalyzer();
    await device.press('New analysis, Single');
    await seeFrame(0);
    await checkMoves();
  },
);

journey('a palm or a thumb on the film costs no drawing', async (kestrova) => {
  const device = await kestrova.openDevice({ hasTouch: true });
  const times = Array.from({ length: 31 }, (_, index) => index / 30);
  const clip = await makeFilm(kestrova, { width: 640, height: 360, times });
  await device.signIn(await kestrova.createUser('Jana'));
  const { page, context } = device;
  await device.press('Tools');
  await device.press('Video Analyzer');
  await analyse(device, clip);
  const picture = page.locator('main canvas');
  await picture.waitFor();
  await device.press('Draw');
  const film = (await picture.boundingBox())!;
  const [x, y] = [film.x, film.y + film.height / 2];
  const isFree = ([x, y]: number[]) => document.elementFromPoint(x!, y!)?.tagName === 'svg';
  await page.waitForFunction(isFree, [x + 100, y]);

  const glass = await context.newCDPSession(page);
  /** Each finger that is down, so far to the right; at the end those that leave. */
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: (number | null)[]) =>
    glass.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.flatMap((place, id) =>
        place === null ? [] : [{ id, x: x + place, y: y + 40 * id }],
      ),
    });
  const seeStrokes = (count: number) =>
    page.waitForFunction(
      (count) =>
        document.querySelectorAll('path[stroke-width="3"][fill="none"]:not([d=""])').length ===
        count,
      count,
    );

  // A palm comes while a finger draws, and goes with it.
  await touch('touchStart', 40);
  for (const place of [60, 90, 120]) await touch('touchMove', place);
  await touch('touchStart', 120, 250);
  await touch('touchMove', 180, 252);
  await touch('touchEnd');
  await seeStrokes(1);

  // A thumb rests while another finger draws twice.
  await touch('touchStart', 10);
  await page.waitForTimeout(400);
  for (const count of [2, 3]) {
    await touch('touchStart', 10, 60);
    for (const place of [90, 120, 150]) await touch('touchMove', 11, place);
    await touch('touchEnd', null, 150);
    await seeStrokes(count);
  }
  // Beside the film it presses buttons.
  const thumb = { id: 0, x: x + 10, y };
  for (const place of [60, 90, 120]) {
    const finger = { id: 1, x: x + place, y: film.y + 10 };
    const type = place === 60 ? 'touchStart' : 'touchMove';
    await glass.send('Input.dispatchTouchEvent', { type, touchPoints: [thumb, finger] });
  }
  await touch('touchEnd', null, 120);
  await touch('touchEnd');
  await seeStrokes(3);

  // Two fingers that tap.
  await touch('touchStart', 40);
  await touch('touchStart', 40, 100);
  await touch('touchEnd');
  await seeStrokes(2);
});
