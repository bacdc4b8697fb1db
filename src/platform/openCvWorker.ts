import {
  type ContourExtraction,
  type ExtractOptions,
  type Foreground,
  failedExtraction,
} from '@/features/tools/shotdetection/model/extraction';
import type { OpenCvAnswer, OpenCvTask } from './openCvWorker.types';

// OpenCV makes functions from text, which the app's pages forbid. So it has a worker, whose file alone
// may do that: `backend/http/securityHeaders.ts`. `scripts/readerFiles.ts` makes that file of this one.

interface Mat {
  rows: number;
  cols: number;
  data: Uint8Array;
  data32S: Int32Array;
  delete(): void;
}

type Constant =
  | 'CV_8UC1'
  | 'COLOR_RGBA2GRAY'
  | 'COLOR_GRAY2RGBA'
  | 'THRESH_BINARY'
  | 'THRESH_BINARY_INV'
  | 'THRESH_OTSU'
  | 'ADAPTIVE_THRESH_GAUSSIAN_C'
  | 'RETR_CCOMP'
  | 'CHAIN_APPROX_SIMPLE';

interface Cv extends Record<Constant, number> {
  Mat: { new (): Mat; new (rows: number, cols: number, type: number): Mat };
  MatVector: new () => { size(): number; get(index: number): Mat; delete(): void };
  matFromImageData(image: ImageData): Mat;
  cvtColor(from: Mat, to: Mat, code: number): void;
  medianBlur(from: Mat, to: Mat, size: number): void;
  threshold(from: Mat, to: Mat, threshold: number, most: number, type: number): void;
  adaptiveThreshold(
    from: Mat,
    to: Mat,
    most: number,
    method: number,
    type: number,
    blockSize: number,
    c: number,
  ): void;
  findContours(
    mask: Mat,
    contours: InstanceType<Cv['MatVector']>,
    hierarchy: Mat,
    mode: number,
    method: number,
  ): void;
  readonly [
    constant: `${'CV' | 'COLOR' | 'THRESH' | 'ADAPTIVE' | 'RETR' | 'CHAIN'}_${string}`
  ]: number;
}

declare const self: {
  cv: () => Cv;
  importScripts(address: string): void;
  onmessage: (event: { data: OpenCvTask }) => void;
  postMessage(answer: OpenCvAnswer): void;
};

let cv: Cv | undefined;

/** Whoever awaits the library itself waits without end: it has a `then` that answers with itself. */
async function load(address: string): Promise<void> {
  if (!cv) {
    self.importScripts(address);
    cv = self.cv();
  }
  while (!cv.Mat) await new Promise((resolve) => setTimeout(resolve, 20));
}

/** Frees what the library holds for them. */
function withMats<Value>(
  work: (keep: <Held extends { delete(): void }>(held: Held) => Held) => Value,
) {
  const held: { delete(): void }[] = [];
  try {
    return work((made) => {
      held.push(made);
      return made;
    });
  } finally {
    for (const each of held) each.delete();
  }
}

function outerContours(cv: Cv, mask: Mat): ContourExtraction['contours'] {
  return withMats((keep) => {
    const found = keep(new cv.MatVector());
    const hierarchy = keep(new cv.Mat());
    cv.findContours(mask, found, hierarchy, cv.RETR_CCOMP, cv.CHAIN_APPROX_SIMPLE);
    const contours: ContourExtraction['contours'] = [];
    for (let index = 0; index < found.size(); index += 1) {
      // Four numbers each, the last one its parent: only the outlines of gaps have one.
      if (hierarchy.data32S[4 * index + 3] !== -1) continue;
      const { data32S, rows } = keep(found.get(index));
      contours.push(
        Array.from({ length: rows }, (_, corner) => ({
          x: data32S[2 * corner]!,
          y: data32S[2 * corner + 1]!,
        })),
      );
    }
    return contours;
  });
}

function extractContours(
  cv: Cv,
  image: ImageData,
  foreground: Foreground,
  { medianBlurKsize, adaptiveBlockSize, adaptiveC }: ExtractOptions,
) {
  return withMats((keep) => {
    const photo = keep(cv.matFromImageData(image));
    const [grey, smooth, mask] = [keep(new cv.Mat()), keep(new cv.Mat()), keep(new cv.Mat())];
    cv.cvtColor(photo, grey, cv.COLOR_RGBA2GRAY);
    cv.medianBlur(grey, smooth, medianBlurKsize);
    if (foreground === 'dark') {
      const [method, type] = [cv.ADAPTIVE_THRESH_GAUSSIAN_C, cv.THRESH_BINARY_INV];
      cv.adaptiveThreshold(smooth, mask, 255, method, type, adaptiveBlockSize, adaptiveC);
    } else {
      cv.threshold(smooth, mask, 0, 255, cv.THRESH_BINARY | cv.THRESH_OTSU);
    }
    const colored = keep(new cv.Mat());
    cv.cvtColor(mask, colored, cv.COLOR_GRAY2RGBA);
    return {
      contours: outerContours(cv, mask),
      mask: new ImageData(new Uint8ClampedArray(colored.data), mask.cols, mask.rows),
    };
  });
}

function probe(cv: Cv): OpenCvAnswer {
  return withMats((keep) => {
    const dot = keep(new cv.Mat(5, 5, cv.CV_8UC1));
    dot.data.fill(0);
    dot.data[12] = 255;
    const mask = keep(new cv.Mat());
    cv.threshold(dot, mask, 127, 255, cv.THRESH_BINARY);
    return { ok: true, contourCount: outerContours(cv, mask).length };
  });
}

async function pixelsOf(file: Blob): Promise<ImageData> {
  const picture = await createImageBitmap(file);
  const { width, height } = picture;
  const canvas = new OffscreenCanvas(width, height).getContext('2d')!;
  canvas.drawImage(picture, 0, 0);
  picture.close();
  return canvas.getImageData(0, 0, width, height);
}

async function pngOf(image: ImageData): Promise<string> {
  const canvas = new OffscreenCanvas(image.width, image.height);
  canvas.getContext('2d')!.putImageData(image, 0, 0);
  const bytes = new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
  let text = '';
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
}

async function work({ library, photo }: OpenCvTask): Promise<OpenCvAnswer> {
  await load(library);
  if (!photo) return probe(cv!);
  const image = await pixelsOf(photo.file);
  const { contours, mask } = extractContours(cv!, image, photo.foreground, photo.options);
  const { width: imageWidth, height: imageHeight } = image;
  return { imageWidth, imageHeight, contours, debugMaskBase64: await pngOf(mask) };
}

self.onmessage = async ({ data }) => {
  try {
    self.postMessage(await work(data));
  } catch (error) {
    const failed = failedExtraction(error);
    self.postMessage(data.photo ? failed : { ok: false, message: failed.error! });
  }
};
