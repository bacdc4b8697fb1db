import assert from 'node:assert/strict';
import { bundleForPage } from './bundleForPage';
import type { Films } from './filmPage';
import { journey } from './journey';

declare const films: Films;

const size = { width: 640, height: 360 };
const whole = { left: 0, top: 0, ...size };
const evenly = (count: number, fps: number, from = 0) =>
  Array.from({ length: count + 1 }, (_, index) => from + index / fps);

journey('frames are the pictures that a clip shows at their time', async (kestrova) => {
  const { page } = await kestrova.openDevice();
  await page.addInitScript({ content: await bundleForPage("import './e2e/filmPage';") });
  await page.reload();
  const make = (name: string, times: number[], rotation?: 90) =>
    page.evaluate(([name, plan]) => films.make(name, plan), [
      name,
      { ...size, times, rotation },
    ] as const);
  const numbers = async (path: string, frames: number[]) =>
    (
      await page.evaluate(([path, frames]) => films.numbers(path, 30, frames), [
        path,
        frames,
      ] as const)
    ).numbers;

  const clip = await make('even.mp4', evenly(300, 30));
  assert.deepEqual(await numbers(clip, [0, 1, 150, 149, 299, 10]), [0, 1, 150, 149, 299, 10]);

  const turned = await make('turned.mp4', evenly(30, 30), 90);
  assert.deepEqual(await page.evaluate((path) => films.probe(path), turned), {
    ...size,
    rotation: 90,
    durationSec: 1,
  });

  const late = await make('late.mp4', evenly(60, 30, 0.5));
  assert.deepEqual(await numbers(late, [0, 14, 15, 16, 74]), [0, 0, 0, 1, 59]);

  const uneven = await make('uneven.mp4', [0, 0.03, 0.1, 0.11, 0.2, 0.25, 0.3]);
  assert.deepEqual(await numbers(uneven, [0, 1, 2, 3, 4, 5, 6, 7, 8]), [0, 1, 1, 3, 3, 3, 4, 5, 5]);

  const show = (index: number, live = false) =>
    page.evaluate((props) => films.show(props), { path: clip, fps: 30, index, live });
  const seeNumber = (wanted: number) =>
    page.waitForFunction((number) => films.shown() === number, wanted);
  for (const index of [42, 43, 41, 200]) {
    await show(index);
    await seeNumber(index);
  }
  await show(60, true);
  await page.waitForFunction(() => films.shown() > 70 && films.shown() < 200);
  await show(61);
  await seeNumber(61);

  const film = await page.evaluate((job) => films.render(job), {
    ...size,
    frameRate: 30,
    frameCount: 60,
    speed: 0.5,
    clips: [{ path: clip, startSec: 2, place: whole }],
  });
  assert.deepEqual(await numbers(film, [0, 1, 2, 3, 59]), [60, 60, 61, 61, 89]);
});
