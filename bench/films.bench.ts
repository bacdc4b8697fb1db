/*
 * Measures the video features in a browser: stepping and jumping through a film, exporting it,
 * slow motion, and adding a stroke to a project. The clips are encoded first and then shared by
 * the measurements, which run strictly one after another because they use the same page, decoder
 * and processor. Jumping and exporting are compared with the bare work of the media library. The
 * others count display frames, seen pictures or milliseconds, and hand these over in the same
 * `Result` form.
 */
import {
  BufferTarget,
  Mp4OutputFormat,
  Output,
  Quality,
  VideoSampleSink,
  VideoSampleSource,
} from 'mediabunny';
import { appStore } from '@/data/store/appStore';
import type { Annotation } from '@/features/video/model/videoProject';
import { openVideo, shareReader } from '@/platform/video/frameReader.web';
import { makeVideoProject } from '@/testing/factories';
import { films } from '../e2e/filmPage';
import { compare, median, type Result, watchTicks } from './timing';

/**
 * One more time than `count`, as both ends are included: `evenly(300, 30)` gives 301 times from 0
 * to 10 seconds.
 */
const evenly = (count: number, fps: number) =>
  Array.from({ length: count + 1 }, (_, index) => index / fps);
const nextFrame = () => new Promise(requestAnimationFrame);

/** Runs in the browser, on clips that it has encoded itself. */
export async function run(): Promise<Result[]> {
  const large = await films.make('large.mp4', {
    width: 1920,
    height: 1080,
    times: evenly(300, 30),
  });
  const fast = await films.make('fast.mp4', { width: 1280, height: 720, times: evenly(720, 240) });
  return [
    await stepping(large),
    await jumping(large),
    await exporting(large),
    await slowMotion(fast),
    await drawing(),
  ];
}

/** Display frames until the wanted picture stands there. */
async function framesUntilShown(path: string, index: number): Promise<number> {
  films.show({ path, fps: 30, index, live: false });
  // The count starts at 1 because a frame is awaited before the first look, so 1 is the best
  // possible value.
  for (let frames = 1; ; frames += 1) {
    await nextFrame();
    if (document.querySelector('main canvas') && films.shown() === index) return frames;
  }
}

async function stepping(path: string): Promise<Result> {
  const frames: number[] = [];
  // Opens the film and brings it to picture 100, which isn't counted. The 39 steps from 101 to 139
  // are.
  await framesUntilShown(path, 100);
  for (let index = 101; index < 140; index += 1) {
    await new Promise((resolve) => setTimeout(resolve, 60));
    frames.push(await framesUntilShown(path, index));
  }
  return {
    name: 'Display frames until a film shows its next picture',
    aim: 2,
    ratio: median(frames),
  };
}

async function jumping(path: string): Promise<Result> {
  const { reader, release } = await shareReader(path, 30, 640);
  const { input, track } = await openVideo(path);
  // The baseline has its own input and decoder, so it gains nothing from what the reader keeps.
  const sink = new VideoSampleSink(track);
  let frame = 0;
  const result = await compare({
    name: 'A random picture of a film in 1080p, against the bare decoder',
    aim: 1.3,
    rounds: 30,
    prepare: async () => {
      // 97 and 300 share no factor, so no picture comes back before all 300 have had their turn:
      // 97, 194, 291, then 88.
      frame = (frame + 97) % 300;
      // What is read ahead belongs to the jump before.
      await new Promise((resolve) => setTimeout(resolve, 150));
    },
    measured: () => reader.read(frame),
    // Asks for the middle of the picture, so that rounding can't land on its neighbour: picture 97
    // is sought at 97.5 / 30 = 3.25 seconds. A sample holds on to its decoded picture until it is
    // closed.
    baseline: async () => (await sink.getSample((frame + 0.5) / 30))?.close(),
  });
  release();
  input.dispose();
  return result;
}

async function exporting(path: string): Promise<Result> {
  const size = { width: 1920, height: 1080 };
  const video = {
    ...size,
    videoId: path,
    fps: 30,
    fingerprint: { durationMs: 10_000, sizeBytes: 0, frameCount: 300 },
  };
  const request = {
    ...size,
    video,
    annotations: drawings(5),
    frameRate: 30,
    speed: 1,
    trimEndFrame: 89,
  };
  return compare({
    name: 'Exporting a film in 1080p with drawings, against bare decoding and encoding',
    aim: 1.5,
    rounds: 3,
    measured: () => films.exportClip(request),
    // Does the export's work without drawings: it opens the film, decodes, encodes and finishes an
    // MP4 in memory. Opening and finishing are part of the time.
    baseline: async () => {
      const { input, track } = await openVideo(path);
      const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
      const source = new VideoSampleSource({ codec: 'avc', quality: new Quality('high') });
      output.addVideoTrack(source, { frameRate: 30 });
      await output.start();
      // The first three seconds at 30 pictures a second are 90 pictures. Counted from 0, the last
      // of them is 89, the `trimEndFrame` of the request.
      for await (const sample of new VideoSampleSink(track).samples(0, 3)) {
        // Waiting here keeps the decoder from running ahead of the encoder, and the sample may be
        // closed only once the source has taken it.
        await source.add(sample);
        sample.close();
      }
      await output.finalize();
      input.dispose();
    },
  });
}

/** At an eighth of its speed a film of 240 pictures a second shows 30 of them. */
async function slowMotion(path: string): Promise<Result> {
  const seconds = 4;
  const shown = new Set<number>();
  films.show({ path, fps: 240, index: 0, live: false });
  // Gives the film a second to open before the clock starts.
  await new Promise((resolve) => setTimeout(resolve, 1000));
  const start = performance.now();
  for (let index = 0; index < seconds * 30; ) {
    // The picture follows from the clock and not from a counter, so a slow display frame skips
    // pictures as real playback would. After 1.5 seconds picture 45 is due, whatever was shown
    // before.
    index = Math.floor(((performance.now() - start) / 1000) * 30);
    films.show({ path, fps: 240, index, live: false });
    await nextFrame();
    shown.add(films.shown());
  }
  // 120 pictures were due in four seconds. The set holds each seen picture once, so 100 different
  // ones would give 120 / 100 = 1.2.
  return {
    name: 'Pictures of slow motion, against those that were seen',
    aim: 1.11,
    ratio: (seconds * 30) / shown.size,
  };
}

/**
 * Each stroke has three keyframes of 60 points, so 180 in all, and lies flat at one of 20 heights;
 * stroke 20 falls on the height of stroke 0.
 */
const drawings = (count: number): Annotation[] =>
  Array.from({ length: count }, (_, index) => ({
    id: String(index),
    kind: 'freehand',
    keyframes: [0, 1, 2].map((t) => ({
      t,
      points: Array.from({ length: 60 }, (_, at) => ({ x: at / 60, y: (index % 20) / 20 })),
    })),
    style: { color: '#E6F54A', strokeWidth: 3 },
  }));

async function drawing(): Promise<Result> {
  const [slot] = makeVideoProject().slots;
  const videoProjects = Array.from({ length: 200 }, (_, index) =>
    makeVideoProject({ id: String(index), slots: [{ ...slot!, annotations: drawings(20) }] }),
  );
  appStore.getState().setVideoProjects(videoProjects);
  // The store has just taken 200 projects; what follows from that should be over before the first
  // stroke is timed.
  await new Promise((resolve) => setTimeout(resolve, 2000));
  const blocks: number[] = [];
  for (let round = 0; round < 9; round += 1) {
    // The projects begin with 20 strokes, and each round hands over one more than the last: 21 at
    // first, 29 in the ninth. They are made before the watch starts, so making them doesn't count.
    const annotations = drawings(21 + round);
    const end = performance.now() + 300;
    // The watch has to run before the store changes, or it would miss the block. It goes on for
    // the rest of the 300 milliseconds and so also sees work that is put off a little.
    const ticks = watchTicks(() => performance.now() < end);
    appStore.getState().updateVideoProject('7', { slots: [{ ...slot!, annotations }] });
    blocks.push(await ticks);
  }
  // Nothing is divided here: `ratio` carries plain milliseconds, and so does `aim`.
  return {
    name: 'Milliseconds for which a new stroke blocks the page, beside 200 analyses full of them',
    aim: 16,
    ratio: median(blocks),
  };
}
