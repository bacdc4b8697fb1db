import {
  BufferTarget,
  getFirstEncodableVideoCodec,
  Mp4OutputFormat,
  Output,
  Quality,
  type VideoCodec,
  VideoSample,
  VideoSampleSink,
  VideoSampleSource,
} from 'mediabunny';
import { files, writeFile } from '@/platform/files.web';
import { drawUnstretched } from './drawUnstretched.web';
import { filmCanvas } from './filmCanvas.web';
import { filmLayer, type Shown } from './filmLayer.web';
import { films } from './films';
import { openVideo } from './frameReader.web';
import type { FilmClip, FilmJob } from './videoEngine.types';

/** The pictures that a clip shows on the film, one after another. */
async function openClip({ path, startSec, waitSec = 0 }: FilmClip, job: FilmJob) {
  const { input, track } = await openVideo(path);
  const firstSec = await track.getFirstTimestamp();
  const times = Array.from(
    { length: job.frameCount },
    (_, j) => startSec + Math.max(0, ((j + 0.5) / job.frameRate) * job.speed - waitSec),
  );
  const samples = new VideoSampleSink(track).samplesAtTimestamps(
    times.map((time) => Math.max(time, firstSec)),
  );
  let shown: VideoSample | null = null;
  return {
    /** The next picture, and its time. */
    next: async (frame: number): Promise<Shown> => {
      const { value: sample } = await samples.next();
      // Past a clip's end its last picture stands.
      if (sample) {
        shown?.close();
        shown = sample;
      }
      return { picture: shown, shownSec: Math.min(times[frame]!, shown?.timestamp ?? 0) };
    },
    close: async () => {
      shown?.close();
      await samples.return();
      input.dispose();
    },
  };
}

/** Not every phone or messenger plays more than the first, or a larger film; some browsers write only the others. */
const codecChoices: VideoCodec[][] = [['avc'], ['vp9', 'av1']];
const LONGEST_EDGE = 4096;

/** No encoder takes odd sizes, and each has a largest one. */
async function fitEncoder({ width, height, frameRate }: FilmJob) {
  const quality = new Quality('high');
  const largest = Math.min(1, LONGEST_EDGE / Math.max(width, height));
  for (const codecs of codecChoices) {
    for (let scale = largest; Math.min(width, height) * scale >= 16; scale *= 0.8) {
      const size = { width: even(width * scale), height: even(height * scale) };
      const codec = await getFirstEncodableVideoCodec(codecs, { ...size, quality, frameRate });
      if (codec) return { ...size, codec, quality };
    }
  }
  throw new DOMException('This browser can’t write films', 'NotSupportedError');
}

const even = (pixels: number) => Math.max(2, 2 * Math.round(pixels / 2));

export async function writeFilm(
  job: FilmJob,
  onProgress: (share: number) => void,
  signal?: AbortSignal,
) {
  const encoder = job.isStill ? null : await fitEncoder(job);
  const { width, height } = encoder ?? job;
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { alpha: false })!;
  context.scale(width / job.width, height / job.height);
  const isCovered = job.clips.some(
    ({ place }) => place.width === job.width && place.height === job.height,
  );
  const clips: Awaited<ReturnType<typeof openClip>>[] = [];
  const show = (frame: number) => Promise.all(clips.map((clip) => clip.next(frame)));
  const draw = (shown: Shown[]) => {
    if (!isCovered) {
      context.fillStyle = '#000000';
      context.fillRect(0, 0, job.width, job.height);
    }
    for (const [index, { picture }] of shown.entries()) {
      if (!picture) continue;
      const { place } = job.clips[index]!;
      // Where a picture keeps its size, smoothing only costs time.
      context.imageSmoothingEnabled =
        picture.displayWidth !== place.width * context.getTransform().a;
      drawUnstretched(context, picture, place);
    }
    job.draw(
      filmCanvas(context),
      shown.map(({ shownSec }) => shownSec),
    );
  };
  try {
    for (const clip of job.clips) clips.push(await openClip(clip, job));
    if (!encoder) {
      draw(await show(0));
      return await keep(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 }), 'jpg');
    }
    const layer = filmLayer(job, encoder);
    const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
    const { codec, quality } = encoder;
    const source = new VideoSampleSource({ codec, quality });
    output.addVideoTrack(source, { frameRate: job.frameRate });
    await output.start();
    try {
      for (let frame = 0; frame < job.frameCount; frame += 1) {
        signal?.throwIfAborted();
        const shown = await show(frame);
        const timing = { timestamp: frame / job.frameRate, duration: 1 / job.frameRate };
        let picture = await layer.layOver(shown);
        if (!picture) {
          draw(shown);
          picture = new VideoFrame(canvas, { timestamp: 0 });
        }
        const sample = new VideoSample(picture, timing);
        await source.add(sample);
        sample.close();
        onProgress((frame + 1) / job.frameCount);
      }
      await output.finalize();
    } catch (error) {
      await output.cancel();
      throw error;
    }
    return await keep(new Blob([output.target.buffer!], { type: 'video/mp4' }), 'mp4');
  } finally {
    for (const clip of clips) await clip.close();
  }
}

async function keep(content: Blob, ending: 'mp4' | 'jpg'): Promise<string> {
  const path = films.newPath(ending);
  await writeFile(path, content);
  return files.documentsUri + path;
}
