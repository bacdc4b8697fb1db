import { BufferTarget, CanvasSource, Mp4OutputFormat, Output, Quality } from 'mediabunny';
import { createRoot } from 'react-dom/client';
import { files, readFile, writeFile } from '@/platform/files.web';
import type { PictureProps } from '@/platform/videoEngine.types';
import { videoEngine } from '@/platform/videoEngine.web';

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

function readNumber(picture: Pictured, place = { left: 0, width: picture.width }): number {
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.drawImage(picture, 0, 0);
  let number = 0;
  for (let bit = 0; bit < BITS; bit += 1) {
    const x = place.left + ((bit + 0.5) * place.width) / BITS;
    const [light] = context.getImageData(Math.floor(x), Math.floor(picture.height / 2), 1, 1).data;
    if (light! > 127) number += 1 << bit;
  }
  return number;
}

const films = {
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
  write: files.writeText,
  /** The file itself, as base64. */
  read: (path: string) => files.readBase64(path),
  probe: videoEngine.probe,
  /** The numbers of these frames, asked for at once. */
  numbers: async (path: string, fps: number, frames: number[]) => {
    const clip = await videoEngine.openClip(path, fps);
    const read = async (frame: number) => {
      const { uri } = await clip.decodeFrame(frame);
      return readNumber(await createImageBitmap(await (await fetch(uri)).blob()));
    };
    const numbers = await Promise.all(frames.map(read));
    clip.release();
    return { numbers, frameCount: clip.frameCount };
  },
  /** Shows a frame as screens do; called again it changes the same picture. */
  show: (props: Omit<PictureProps, 'onFailure'>) => {
    screen ??= createRoot(document.body.appendChild(document.createElement('main')));
    screen.render(<videoEngine.Picture {...props} onFailure={(cause) => console.error(cause)} />);
  },
  shown: () => readNumber(document.querySelector<HTMLCanvasElement>('main canvas')!),
  render: (job: Omit<Parameters<typeof videoEngine.render>[0], 'draw'>) =>
    videoEngine.render({ ...job, draw: () => {} }, () => {}),
  /** The number that the left or the right half of an image file shows. */
  numberOfImage: async (path: string) => readNumber(await createImageBitmap(await readFile(path))),
};
let screen: ReturnType<typeof createRoot> | undefined;

export type Films = typeof films;
Object.assign(globalThis, { films });
