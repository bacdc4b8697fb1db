import {
  BufferTarget,
  CanvasSource,
  Mp4OutputFormat,
  Output,
  Quality,
  VideoSample,
  VideoSampleSource,
} from 'mediabunny';
import { createRoot } from 'react-dom/client';
import { makeExporter } from '@/features/video/engine/exporter';
import type { CompareExportRequest, ExportRequest } from '@/features/video/engine/registry';
import { files, readFile, writeFile } from '@/platform/files.web';
import type { PictureProps } from '@/platform/video/videoEngine.types';
import { videoEngine } from '@/platform/video/videoEngine.web';

export interface ClipPlan {
  width: number;
  height: number;
  /** The time of each picture, in seconds, and of the end. */
  times: number[];
  rotation?: 0 | 90 | 180 | 270;
}

const BITS = 12;

/** Each picture shows its number, as twelve fields, black or white, from left to right. */
function drawNumber(context: OffscreenCanvasRenderingContext2D, number: number): void {
  const { width, height } = context.canvas;
  for (let bit = 0; bit < BITS; bit += 1) {
    context.fillStyle = number & (1 << bit) ? '#ffffff' : '#000000';
    context.fillRect((bit * width) / BITS, 0, width / BITS, height);
  }
}

type Pictured = HTMLCanvasElement | ImageBitmap;

/** A part of a picture, as shares of it. */
interface Part {
  left: number;
  top: number;
  width: number;
  height: number;
  /** The clip was turned by 90°: its fields lie one above the other. */
  isTurned?: boolean;
}

const all: Part = { left: 0, top: 0, width: 1, height: 1 };

function colorIn(picture: Pictured, part: Part) {
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(picture, 0, 0);
  return (x: number, y: number) => {
    const left = Math.floor((part.left + x * part.width) * picture.width);
    const top = Math.floor((part.top + y * part.height) * picture.height);
    const [red = 0, green = 0, blue = 0] = context.getImageData(left, top, 1, 1).data;
    return { red, green, blue };
  };
}

function readNumber(picture: Pictured, part = all): number {
  const colorAt = colorIn(picture, part);
  let number = 0;
  for (let bit = 0; bit < BITS; bit += 1) {
    const along = (bit + 0.5) / BITS;
    const { red } = part.isTurned ? colorAt(0.5, along) : colorAt(along, 0.5);
    if (red > 127) number += 1 << bit;
  }
  return number;
}

/** Whether there is a green line near the lower edge, where `greenLine` draws one. */
function hasLine(picture: Pictured, part: Part): boolean {
  const { red, green } = colorIn(picture, part)(0.6, 0.97);
  return green > 130 && red < 110;
}

const picturesOf = async (path: string, fps: number, frames: number[]) => {
  const clip = await videoEngine.openClip(path, fps);
  const read = async (frame: number) => {
    const { uri } = await clip.decodeFrame(frame);
    return createImageBitmap(await (await fetch(uri)).blob());
  };
  const pictures = await Promise.all(frames.map(read));
  clip.release();
  return { pictures, frameCount: clip.frameCount };
};

const exporter = makeExporter(videoEngine, async (videoId) => videoId);

export const films = {
  /** Encodes a clip into the app's own files. */
  make: async (path: string, { width, height, times, rotation = 0 }: ClipPlan) => {
    const canvas = new OffscreenCanvas(width, height);
    const context = canvas.getContext('2d', { alpha: false })!;
    const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
    const source = new CanvasSource(canvas, { codec: 'avc', quality: new Quality('high') });
    output.addVideoTrack(source, { rotation });
    await output.start();
    for (let number = 0; number < times.length - 1; number += 1) {
      drawNumber(context, number);
      await source.add(times[number]!, times[number + 1]! - times[number]!);
    }
    await output.finalize();
    await writeFile(path, new Blob([output.target.buffer!]));
    return files.documentsUri + path;
  },
  /** A clip of a single colour, given as a camera stores it. */
  makePlain: async (
    path: string,
    { width, height }: { width: number; height: number },
    [brightness, blueness, redness]: [number, number, number],
    colorSpace: VideoColorSpaceInit,
  ) => {
    const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() });
    const source = new VideoSampleSource({ codec: 'avc', quality: new Quality('high') });
    output.addVideoTrack(source);
    await output.start();
    const size = width * height;
    const planes = new Uint8Array(size * 1.5).fill(brightness, 0, size);
    planes.fill(blueness, size, size * 1.25).fill(redness, size * 1.25);
    const format = { format: 'I420', codedWidth: width, codedHeight: height } as const;
    for (let index = 0; index < 10; index += 1) {
      const timing = { timestamp: index / 30, duration: 1 / 30 };
      const picture = new VideoSample(planes, { ...format, ...timing, colorSpace });
      await source.add(picture);
      picture.close();
    }
    await output.finalize();
    await writeFile(path, new Blob([output.target.buffer!]));
    return files.documentsUri + path;
  },
  /** The colours at these places of a film's picture. */
  colors: async (path: string, frame: number, places: [x: number, y: number][]) => {
    const { pictures } = await picturesOf(path, 30, [frame]);
    const colorAt = colorIn(pictures[0]!, all);
    return places.map(([x, y]) => colorAt(x, y));
  },
  write: files.writeText,
  /** The file itself, as base64. */
  read: (path: string) => files.readBase64(path),
  probe: videoEngine.probe,
  /** The numbers of these frames, asked for at once. */
  numbers: async (path: string, fps: number, frames: number[]) => {
    const { pictures, frameCount } = await picturesOf(path, fps, frames);
    return { numbers: pictures.map((picture) => readNumber(picture)), frameCount };
  },
  /** What these frames of a film show in a part of it: the number, and after it a line if one is drawn there. */
  look: async (path: string, fps: number, frames: number[], part = all) => {
    const { pictures, frameCount } = await picturesOf(path, fps, frames);
    const seen = pictures.map(
      (picture) => `${readNumber(picture, part)}${hasLine(picture, part) ? ' line' : ''}`,
    );
    return { seen, frameCount };
  },
  lookAtImage: async (path: string, part = all) => {
    const picture = await createImageBitmap(await readFile(path));
    const { width, height } = picture;
    return { width, height, number: readNumber(picture, part), hasLine: hasLine(picture, part) };
  },
  exportClip: (request: ExportRequest) => exporter.export(request),
  /** Stops the film after its first pictures; tells whether that was heard. */
  stopExport: async (request: ExportRequest) => {
    const stopping = new AbortController();
    return exporter
      .export(request, () => stopping.abort(), stopping.signal)
      .then(
        () => false,
        () => true,
      );
  },
  exportFrame: exporter.snapshotFrame,
  exportBoth: (request: CompareExportRequest) => exporter.exportCompare(request),
  /** Shows a frame as screens do, or several; called again it changes the same pictures. */
  show: (...views: Omit<PictureProps, 'onFailure'>[]) => {
    screen ??= createRoot(document.body.appendChild(document.createElement('main')));
    screen.render(
      views.map((props, index) => (
        <videoEngine.Picture {...props} key={index} onFailure={(cause) => console.error(cause)} />
      )),
    );
  },
  /** Of several clips on the screen, the one with that index; -1 until it is there. */
  shown: (index = 0) => {
    const picture = document.querySelectorAll<HTMLCanvasElement>('main canvas')[index];
    return picture ? readNumber(picture) : -1;
  },
  /** The paths of the films that the app has written. */
  written: async () => {
    const folder = 'videoAnalyzer/films';
    return (await files.list(folder)).map((name) => `${folder}/${name}`);
  },
};
let screen: ReturnType<typeof createRoot> | undefined;

export type Films = typeof films;
Object.assign(globalThis, { films });
