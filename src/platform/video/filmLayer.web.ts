import type { VideoSample } from 'mediabunny';
import { type ColorPlanes, colorPlanesOf } from './colorPlanes.web';
import { filmCanvas } from './filmCanvas.web';
import { recordCalls } from './filmDrawing';
import type { FilmJob } from './videoEngine.types';

/** What a clip shows at a moment of the film. */
export interface Shown {
  picture: VideoSample | null;
  shownSec: number;
}

interface Size {
  width: number;
  height: number;
}

/** The rows that hold a drawing, from an even one on. */
interface DrawnRows {
  top: number;
  image: ImageData;
}

/**
 * Lays a film's drawings over pictures that a decoder has left in memory, brightness and colours apart. To draw such a
 * picture on a canvas and to take it back costs more than to decode and encode it.
 */
export function filmLayer(job: FilmJob, size: Size) {
  const { width, height } = size;
  const readDrawing = drawingReader(job, size);
  const planes = new Uint8ClampedArray(width * height * 1.5);
  return {
    /** Null for a picture that has to go over a canvas. */
    layOver: async ([shown, other]: Shown[]): Promise<VideoFrame | null> => {
      const sample = shown?.picture;
      if (!sample || other) return null;
      const isWhole = sample.displayWidth === width && sample.displayHeight === height;
      const isAsStored = sample.codedWidth === width && sample.codedHeight === height;
      const layout = colorPlanesOf(sample);
      if (!layout || !isWhole || !isAsStored || sample.rotation) return null;
      const drawing = readDrawing(shown.shownSec);
      if (!drawing) return sample.toVideoFrame();
      await sample.copyTo(planes);
      blend(planes, width, drawing, layout);
      return new VideoFrame(planes, {
        format: 'I420',
        codedWidth: width,
        codedHeight: height,
        timestamp: 0,
        colorSpace: sample.colorSpace.toJSON(),
      });
    },
  };
}

/** Reading a canvas costs by its size: a small sketch tells which rows are worth it. */
const SKETCH = 1 / 16;

/** Most pictures of a film share their drawing. */
function drawingReader(job: FilmJob, { width, height }: Size) {
  const openCanvas = (scale: number) => {
    const canvas = new OffscreenCanvas(Math.ceil(width * scale), Math.ceil(height * scale));
    const context = canvas.getContext('2d', { willReadFrequently: true })!;
    context.scale((width / job.width) * scale, (height / job.height) * scale);
    return context;
  };
  const sketch = openCanvas(SKETCH);
  const context = openCanvas(1);
  let calls = '[]';
  let drawing: DrawnRows | null = null;

  const draw = (shownSec: number): DrawnRows | null => {
    for (const each of [sketch, context]) {
      each.clearRect(0, 0, job.width, job.height);
      job.draw(filmCanvas(each), [shownSec]);
    }
    const { canvas } = sketch;
    const { data } = sketch.getImageData(0, 0, canvas.width, canvas.height);
    const rowOf = (at: number) => Math.floor(at / 4 / canvas.width);
    const first = data.findIndex(Boolean);
    if (first < 0) return null;
    const top = Math.max(0, rowOf(first) - 1) / SKETCH;
    const bottom = Math.min(height, (rowOf(data.findLastIndex(Boolean)) + 2) / SKETCH);
    return { top, image: context.getImageData(0, top, width, bottom - top) };
  };

  return (shownSec: number) => {
    const wanted = JSON.stringify(recordCalls((canvas) => job.draw(canvas, [shownSec])));
    if (wanted !== calls) drawing = draw(shownSec);
    calls = wanted;
    return drawing;
  };
}

function blend(
  planes: Uint8ClampedArray,
  width: number,
  { top, image }: DrawnRows,
  layout: ColorPlanes,
): void {
  const { data } = image;
  const pixels = new Uint32Array(data.buffer);
  const mix = (place: number, opacity: number, added: number) => {
    planes[place] = planes[place]! * (1 - opacity) + added;
  };
  const contrast = layout.contrast / 255;
  const bluer = layout.colorfulness / 255 / (2 - 2 * layout.blue);
  const redder = layout.colorfulness / 255 / (2 - 2 * layout.red);
  for (let row = 0; row < image.height; row += 2) {
    for (let left = 0; left < width; left += 2) {
      const first = row * width + left;
      const below = first + width;
      if (!(pixels[first]! | pixels[first + 1]! | pixels[below]! | pixels[below + 1]!)) continue;
      let opacity = 0;
      let blueness = 0;
      let redness = 0;
      for (let corner = 0; corner < 4; corner += 1) {
        const pixel = (corner < 2 ? first : below) + (corner % 2);
        const red = data[pixel * 4]!;
        const green = data[pixel * 4 + 1]!;
        const blue = data[pixel * 4 + 2]!;
        const share = data[pixel * 4 + 3]! / 255;
        const light = layout.red * red + layout.green * green + layout.blue * blue;
        mix(top * width + pixel, share, share * (layout.black + light * contrast));
        opacity += share / 4;
        blueness += (share / 4) * (128 + (blue - light) * bluer);
        redness += (share / 4) * (128 + (red - light) * redder);
      }
      const color = ((top + row) / 2) * layout.colorWidth + left / 2;
      mix(layout.bluenessAt + color, opacity, blueness);
      mix(layout.rednessAt + color, opacity, redness);
    }
  }
}
