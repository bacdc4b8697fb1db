import assert from 'node:assert/strict';
import type { Annotation } from '@/features/video/model/videoProject';
import { bundleForPage } from './bundleForPage';
import type { ClipPlan, Films } from './filmPage';
import { journey } from './journey';

declare const films: Films;

const size = { width: 640, height: 360 };
const evenly = (count: number, fps: number, from = 0) =>
  Array.from({ length: count + 1 }, (_, index) => from + index / fps);

journey('frames are the pictures that a clip shows at their time', async (kestrova) => {
  const { page } = await kestrova.openDevice();
  await page.addInitScript({ content: await bundleForPage("import './e2e/filmPage';") });
  await page.reload();
  const make = (name: string, times: number[], rotation?: ClipPlan['rotation']) =>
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

  // The first field is white, and lies where the turned clip has its beginning.
  const edges: [number, number][] = [
    [0.04, 0.5],
    [0.5, 0.04],
    [0.96, 0.5],
    [0.5, 0.96],
  ];
  for (const [index, rotation] of ([0, 90, 180, 270] as const).entries()) {
    const path = await make(`edge${rotation}.mp4`, evenly(2, 30), rotation);
    const colors = await page.evaluate(([path, edges]) => films.colors(path, 1, edges), [
      path,
      edges,
    ] as const);
    assert.equal(
      colors.findIndex(({ red }) => red > 200),
      index,
    );
  }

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

  // Two shots in one film, side by side.
  const decoders = await page.evaluate(async (path) => {
    const { configure } = VideoDecoder.prototype;
    let count = 0;
    VideoDecoder.prototype.configure = function (config) {
      count += 1;
      configure.call(this, config);
    };
    for (let index = 0; index < 60; index += 1) {
      const view = { path, fps: 30, live: false };
      films.show({ ...view, index }, { ...view, index: index + 200 });
      await new Promise((resolve) => setTimeout(resolve, 30));
    }
    return count;
  }, clip);
  assert.ok(decoders < 5, `${decoders} decoders were begun`);

  // On a slow device each picture of slow motion comes when the next one is wanted already.
  const seen = await page.evaluate(async (path) => {
    const { copyTo } = VideoFrame.prototype;
    VideoFrame.prototype.copyTo = async function (...place) {
      await new Promise((resolve) => setTimeout(resolve, 50));
      return copyTo.apply(this, place);
    };
    const seen = new Set<number>();
    for (let index = 100; index < 200; index += 1) {
      films.show({ path, fps: 30, index, live: false });
      await new Promise(requestAnimationFrame);
      seen.add(films.shown());
    }
    return [...seen];
  }, clip);
  const onTheWay = seen.filter((number) => number > 100 && number < 180);
  assert.ok(onTheWay.length > 1, `Only ${seen} were shown`);
  await seeNumber(199);
});

const annotation = (from: number, to: number): Annotation => ({
  id: 'line',
  kind: 'freehand',
  keyframes: [
    {
      t: 0,
      points: [
        { x: 0, y: 0.97 },
        { x: 1, y: 0.97 },
      ],
    },
  ],
  visibleFrom: from,
  visibleTo: to,
  style: { color: '#00CC00', strokeWidth: 12 },
});

journey('films show the right pictures, each with its own drawings', async (kestrova) => {
  const { page } = await kestrova.openDevice();
  await page.addInitScript({ content: await bundleForPage("import './e2e/filmPage';") });
  await page.reload();
  /** The line is drawn on the pictures that begin in these seconds. */
  const makeSlot = async (plan: ClipPlan, fps: number, [from, to]: [number, number]) => {
    const videoId = await page.evaluate((plan) => films.make(`${Math.random()}.mp4`, plan), plan);
    const durationMs = plan.times.at(-1)! * 1000;
    const [width, height] = plan.rotation ? [plan.height, plan.width] : [plan.width, plan.height];
    const frameCount = Math.round((durationMs / 1000) * fps);
    const fingerprint = { durationMs, sizeBytes: 0, frameCount };
    return {
      video: { videoId, fps, width, height, fingerprint },
      annotations: [annotation(from, to)],
    };
  };
  const look = (path: string, frames: number[], part?: Parameters<Films['look']>[3]) =>
    page.evaluate(([path, frames, part]) => films.look(path, 30, frames, part), [
      path,
      frames,
      part,
    ] as const);

  const even = await makeSlot({ ...size, times: evenly(90, 30) }, 30, [1.32, 1.65]);
  const slow = {
    ...even,
    ...size,
    trimStartFrame: 30,
    trimEndFrame: 59,
    frameRate: 30,
    speed: 0.5,
  };
  const slowFilm = await page.evaluate((request) => films.exportClip(request), slow);
  assert.deepEqual(await look(slowFilm, [0, 1, 2, 19, 20, 39, 40, 59]), {
    seen: ['30', '30', '31', '39', '40 line', '49 line', '50', '59'],
    frameCount: 60,
  });

  const written = await page.evaluate(() => films.written());
  assert.ok(await page.evaluate((request) => films.stopExport(request), slow));
  assert.deepEqual(await page.evaluate(() => films.written()), written);

  const times = [0, 0.03, 0.1, 0.11, 0.2, 0.25, 0.3];
  const uneven = await makeSlot({ ...size, times }, 30, [0.105, 0.22]);
  const whole = { ...uneven, ...size, frameRate: 30, speed: 1 };
  const unevenFilm = await page.evaluate((request) => films.exportClip(request), whole);
  assert.deepEqual((await look(unevenFilm, [0, 1, 2, 3, 5, 6, 7])).seen, [
    ...['0', '1', '1', '3 line', '3 line', '4 line', '5'],
  ]);

  // As two 4K clips side by side are: not every phone plays such a size, or another codec.
  const large = { ...whole, width: 7680, height: 2160 };
  const [largeFilm, largeSize] = await page.evaluate(async (request) => {
    const path = await films.exportClip(request);
    return [await films.read(path), await films.probe(path)] as const;
  }, large);
  assert.ok(Buffer.from(largeFilm, 'base64').includes('avc1'));
  assert.equal(largeSize.width, 4096);

  const late = { ...size, times: evenly(120, 60, 0.26), rotation: 90 as const };
  const turned = await makeSlot(late, 60, [0.5, 0.75]);
  const still = await page.evaluate(([request, frame]) => films.exportFrame(request, frame), [
    { ...turned, width: 360, height: 640 },
    36,
  ] as const);
  assert.deepEqual(
    await page.evaluate(([path, part]) => films.lookAtImage(path, part), [
      still,
      { left: 0, top: 0, width: 1, height: 1, isTurned: true },
    ] as const),
    { width: 360, height: 640, number: 20, hasLine: true },
  );

  // Clip B shows the same moment a sixth of a second earlier, and waits so long on its first picture.
  const both = await page.evaluate((request) => films.exportBoth(request), {
    a: { ...even, referenceFrame: 20 },
    b: { ...turned, referenceFrame: 30 },
    width: 1280,
    height: 360,
    frameRate: 30,
  });
  const frames = [0, 4, 12, 13, 20, 27, 28, 45, 60];
  const left = { left: 0, top: 0, width: 0.5, height: 1 };
  assert.deepEqual(await look(both, frames, left), {
    seen: ['0', '4', '12', '13', '20', '27', '28', '45 line', '60'],
    frameCount: 73,
  });
  const width = (360 * 360) / 640 / 1280;
  const right = { left: 0.75 - width / 2, top: 0, width, height: 1, isTurned: true };
  assert.deepEqual((await look(both, frames, right)).seen, [
    ...['0', '0', '0', '1', '15 line', '29 line', '31', '65', '95'],
  ]);
});

journey('a film keeps the colours of its clip and of what is drawn on it', async (kestrova) => {
  const { page } = await kestrova.openDevice();
  await page.addInitScript({ content: await bundleForPage("import './e2e/filmPage';") });
  await page.reload();
  const sd = { matrix: 'smpte170m', primaries: 'smpte170m', transfer: 'smpte170m' } as const;
  const hd = { matrix: 'bt709', primaries: 'bt709', transfer: 'bt709' } as const;
  const clip = await page.evaluate(
    ([size, spaces]) =>
      Promise.all(
        spaces.map((space, index) =>
          films.makePlain(`plain${index}.mp4`, size, [120, 80, 195], space),
        ),
      ),
    [
      size,
      [
        { ...hd, fullRange: false },
        { ...sd, fullRange: true },
      ],
    ] as const,
  );
  for (const videoId of clip) {
    for (const share of [1, 0.5]) {
      const [before, background, line] = await page.evaluate(
        async ([videoId, size, share, annotations]) => {
          const fingerprint = { durationMs: 333, sizeBytes: 0, frameCount: 10 };
          const film = await films.exportClip({
            video: { ...size, videoId, fps: 30, fingerprint },
            annotations,
            width: size.width * share,
            height: size.height * share,
            frameRate: 30,
            speed: 1,
          });
          const middle: [number, number] = [0.5, 0.5];
          const [before] = await films.colors(videoId, 4, [middle]);
          return [before!, ...(await films.colors(film, 4, [middle, [0.5, 0.97]]))];
        },
        [videoId, size, share, [annotation(0, 1)]] as const,
      );
      assertColor(background!, before!);
      assertColor(line!, { red: 0, green: 204, blue: 0 });
    }
  }
});

type Color = Record<'red' | 'green' | 'blue', number>;

/** Encoders are not exact. */
function assertColor(seen: Color, wanted: Color): void {
  const parts = ['red', 'green', 'blue'] as const;
  const isNear = parts.every((part) => Math.abs(seen[part] - wanted[part]) < 12);
  assert.ok(isNear, `${JSON.stringify(seen)} instead of ${JSON.stringify(wanted)}`);
}
