import assert from 'node:assert/strict';
import { bundleForPage } from './bundleForPage';
import type { Films } from './filmPage';
import { makeFilm } from './films';
import { journey } from './journey';

declare const films: Films;
/** How many the page has begun to use. */
declare let decoders: number;

const size = { width: 640, height: 360 };
/** Three seconds. */
const filmedAt = (fps: number) => ({
  ...size,
  times: Array.from({ length: 3 * fps + 1 }, (_, index) => index / fps),
});

journey(
  'two clips of different frame rates are aligned, and exported as one film without a network',
  async (kestrova) => {
    const device = await kestrova.openDevice({ acceptDownloads: true, hasTouch: true });
    const { page } = device;
    const clips = [
      { fps: 30, buffer: await makeFilm(kestrova, filmedAt(30)) },
      { fps: 60, buffer: await makeFilm(kestrova, filmedAt(60)) },
    ];
    await device.signIn(await kestrova.createUser('Jana'));
    // What reads the pictures brings the library a second time.
    device.expectOnConsole(/Mediabunny was loaded twice/);
    await page.addInitScript({ content: await bundleForPage("import './e2e/filmPage';") });
    await page.addInitScript(() => {
      const { configure } = VideoDecoder.prototype;
      Object.assign(window, { decoders: 0 });
      VideoDecoder.prototype.configure = function (config) {
        decoders += 1;
        configure.call(this, config);
      };
    });
    await page.reload();

    const openAnalyzer = async () => {
      await device.openTab('home');
      await device.press('Tools');
      await device.press('Video Analyzer');
    };
    const seeFrames = (a: number, b: number) =>
      page.waitForFunction(([a, b]) => films.shown(0) === a && films.shown(1) === b, [a, b]);
    const step = async (clip: number, frames: number) => {
      await page.getByRole('slider', { name: 'Timeline scrubber' }).nth(clip).focus();
      for (let pressed = 0; pressed < frames; pressed += 1) await page.keyboard.press('ArrowRight');
    };

    await openAnalyzer();
    await device.press('Compare two clips');
    for (const { fps, buffer } of clips) {
      await device.press('Import video');
      const choosing = page.waitForEvent('filechooser');
      await device.press('Browse files…');
      await (await choosing).setFiles({ name: 'clip.mp4', mimeType: 'video/mp4', buffer });
      await device.press(`${fps} frames per second`);
      await page.getByRole('slider', { name: 'Timeline scrubber' }).waitFor();
    }
    await step(0, 3);
    await seeFrames(3, 6);

    // Another view begins with the pictures that are there: a new decoder would leave it black for a while.
    const before = await page.evaluate(() => decoders);
    for (const view of ['Overlay', 'Split', 'Independent']) {
      await device.showView(view);
      await seeFrames(3, 6);
    }
    assert.equal(await page.evaluate(() => decoders), before);
    await step(0, 7);
    await step(1, 40);
    await seeFrames(10, 46);
    await device.press('Video 1: Mark reference frame');
    await device.press('Video 2: Mark reference frame');
    // The tool goes along to the other clip, and the first one has its button back.
    await device.press('Line');
    const lines = page.locator('svg polyline');
    const one = (await page.locator('main canvas').first().boundingBox())!;
    const other = (await page.locator('main canvas').last().boundingBox())!;
    // A thumb that rests on one film costs no line on the other.
    const glass = await page.context().newCDPSession(page);
    const thumb = { id: 0, x: other.x + 10, y: other.y + other.height / 2 };
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', right: number) => {
      const finger = { id: 1, x: one.x + right, y: one.y + one.height / 2 };
      const touchPoints = type === 'touchEnd' ? [finger] : [thumb, finger];
      return glass.send('Input.dispatchTouchEvent', { type, touchPoints });
    };
    await glass.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [thumb] });
    await page.waitForTimeout(400);
    await touch('touchStart', 30);
    for (const right of [60, 90, 120]) await touch('touchMove', right);
    await touch('touchEnd', 120);
    await lines.waitFor({ state: 'attached' });
    await glass.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [thumb] });
    await device.press('Undo');
    await lines.waitFor({ state: 'detached' });
    // Whoever draws on the other film means that one.
    await page.mouse.move(other.x + 30, other.y + other.height / 2);
    await page.mouse.down();
    await page.mouse.move(other.x + 120, other.y + other.height / 2 + 10, { steps: 5 });
    await page.mouse.up();
    await lines.waitFor({ state: 'attached' });
    await page.getByRole('button', { name: 'Video 1: Reference set' }).waitFor();
    await device.press('Line');
    await device.showView('Linked');
    await device.press('Step forward one frame');
    await seeFrames(11, 48);

    await device.loseNetwork();
    await page.reload();
    await openAnalyzer();
    await device.press('New comparison, Comparison');
    await seeFrames(0, 0);
    await device.press('Options');
    const downloading = page.waitForEvent('download');
    await device.pressInDialog('Export');
    await device.see('Export ready');
    assert.equal((await downloading).suggestedFilename(), 'New comparison.mp4');
    const halves = [0, 0.5].map((left) => ({ left, top: 0, width: 0.5, height: 1 }));
    const [seenA, seenB] = await page.evaluate(async (halves) => {
      const [film] = await films.written();
      const looks = halves.map((half) => films.look(film!, 30, [0, 20], half));
      return (await Promise.all(looks)).map(({ seen }) => seen.map(Number));
    }, halves);
    assert.deepEqual(seenA, [0, 20]);
    // While clip A shows one picture, clip B shows two.
    assert.deepEqual(
      seenB!.map((number) => Math.floor((number - 26) / 2)),
      [0, 20],
    );
  },
);
