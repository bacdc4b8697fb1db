import {
  BufferTarget,
  CanvasSource,
  getFirstEncodableVideoCodec,
  Mp4OutputFormat,
  Output,
  Quality,
  type VideoSample,
  VideoSampleSink,
} from 'mediabunny';
import { files, writeFile } from './files.web';
import { films } from './films';
import { openVideo } from './frameReader.web';
import type { FilmCanvas, FilmClip, FilmJob } from './videoEngine.types';

type Context = OffscreenCanvasRenderingContext2D;

function filmCanvas(context: Context): FilmCanvas {
  const paint = (color: string) => {
    context.fillStyle = color;
    context.strokeStyle = color;
  };
  return {
    save: () => context.save(),
    restore: () => context.restore(),
    translate: (x, y) => context.translate(x, y),
    line: (points, color, width) => {
      paint(color);
      context.lineWidth = width;
      context.lineCap = 'round';
      context.lineJoin = 'round';
      context.beginPath();
      for (const { x, y } of points) context.lineTo(x, y);
      context.stroke();
    },
    dot: (x, y, radius, color) => {
      paint(color);
      context.beginPath();
      context.arc(x, y, radius, 0, 2 * Math.PI);
      context.fill();
    },
    text: (text, x, y, size, color) => {
      paint(color);
      context.font = `bold ${size}px sans-serif`;
      // A dark edge: films of this sport are full of snow.
      context.strokeStyle = 'rgba(0,0,0,0.7)';
      context.lineWidth = size / 5;
      context.strokeText(text, x, y);
      context.fillText(text, x, y);
    },
  };
}

/** The pictures that a clip shows on the film, one after another. */
async function openClip({ path, place, startSec, waitSec = 0 }: FilmClip, job: FilmJob) {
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
    /** Draws the next picture and tells its time. */
    draw: async (context: Context, frame: number): Promise<number> => {
      const { value: sample } = await samples.next();
      // Past a clip's end its last picture stands.
      if (sample) {
        shown?.close();
        shown = sample;
      }
      if (shown) {
        // Where a picture keeps its size, smoothing only costs time.
        const scale = context.getTransform().a;
        context.imageSmoothingEnabled = shown.displayWidth !== place.width * scale;
        shown.draw(context, place.left, place.top, place.width, place.height);
      }
      return Math.min(times[frame]!, shown?.timestamp ?? 0);
    },
    close: async () => {
      shown?.close();
      await samples.return();
      input.dispose();
    },
  };
}

/** No encoder takes odd sizes, and each has a largest one. */
async function fitEncoder({ width, height, frameRate }: FilmJob) {
  const quality = new Quality('high');
  for (let scale = 1; Math.min(width, height) * scale >= 16; scale *= 0.8) {
    const size = { width: even(width * scale), height: even(height * scale) };
    const codec = await getFirstEncodableVideoCodec(['avc', 'vp9', 'av1'], {
      ...size,
      quality,
      frameRate,
    });
    if (codec) return { ...size, codec, quality };
  }
  throw new DOMException('This browser can’t write films', 'NotSupportedError');
}

const even = (pixels: number) => Math.max(2, 2 * Math.round(pixels / 2));

export async function writeFilm(job: FilmJob, onProgress: (share: number) => void) {
  const encoder = job.isStill ? null : await fitEncoder(job);
  const { width, height } = encoder ?? job;
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d', { alpha: false })!;
  context.scale(width / job.width, height / job.height);
  const isCovered = job.clips.some(
    ({ place }) => place.width === job.width && place.height === job.height,
  );
  const clips: Awaited<ReturnType<typeof openClip>>[] = [];
  const drawFrame = async (frame: number) => {
    if (!isCovered) {
      context.fillStyle = '#000000';
      context.fillRect(0, 0, job.width, job.height);
    }
    const shownSec: number[] = [];
    for (const clip of clips) shownSec.push(await clip.draw(context, frame));
    job.draw(filmCanvas(context), shownSec);
  };
  try {
    for (const clip of job.clips) clips.push(await openClip(clip, job));
    if (!encoder) {
      await drawFrame(0);
      return await keep(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.92 }), 'jpg');
    }
    const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
    const { codec, quality } = encoder;
    const source = new CanvasSource(canvas, { codec, quality });
    output.addVideoTrack(source, { frameRate: job.frameRate });
    await output.start();
    try {
      for (let frame = 0; frame < job.frameCount; frame += 1) {
        await drawFrame(frame);
        await source.add(frame / job.frameRate, 1 / job.frameRate);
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
