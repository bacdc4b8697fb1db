import type { VideoSample } from 'mediabunny';
import { colorPlanesOf } from './colorPlanes.web';

/**
 * Draws a clip's pictures in the size of the canvas. Those that a decoder has left in memory are made smaller here:
 * browsers without a graphics card take three times as long, and keep half a gigabyte of them in full size.
 */
export function smallPictures() {
  let planes = new Uint8Array();

  return async (canvas: HTMLCanvasElement, sample: VideoSample): Promise<boolean> => {
    const { width, height } = canvas;
    const { codedWidth, codedHeight, rotation } = sample;
    const layout = colorPlanesOf(sample);
    if (!layout) return false;
    const size = sample.allocationSize();
    if (planes.length !== size) planes = new Uint8Array(size);
    await sample.copyTo(planes);

    const { red, green, blue, black, colorWidth, bluenessAt, rednessAt } = layout;
    const isLying = rotation % 180 !== 0;
    const columns = pairs(isLying ? height : width, codedWidth, rotation >= 180);
    const rows = pairs(isLying ? width : height, codedHeight, rotation === 90 || rotation === 180);
    const contrast = 255 / layout.contrast;
    const redStep = ((2 - 2 * red) * 255) / layout.colorfulness;
    const blueStep = ((2 - 2 * blue) * 255) / layout.colorfulness;

    const context = canvas.getContext('2d')!;
    const image = context.createImageData(width, height);
    const { data } = image;
    for (let y = 0, at = 0; y < height; y += 1) {
      for (let x = 0; x < width; x += 1, at += 4) {
        const column = 2 * (isLying ? y : x);
        const row = 2 * (isLying ? x : y);
        const left = columns[column]!;
        const right = columns[column + 1]!;
        const top = rows[row]! * codedWidth;
        const bottom = rows[row + 1]! * codedWidth;
        const sum =
          planes[top + left]! +
          planes[top + right]! +
          planes[bottom + left]! +
          planes[bottom + right]!;
        const light = (sum / 4 - black) * contrast;
        const color = (rows[row]! >> 1) * colorWidth + (left >> 1);
        const bluer = (planes[bluenessAt + color]! - 128) * blueStep;
        const redder = (planes[rednessAt + color]! - 128) * redStep;
        data[at] = light + redder;
        data[at + 1] = light - (red * redder + blue * bluer) / green;
        data[at + 2] = light + bluer;
        data[at + 3] = 255;
      }
    }
    context.putImageData(image, 0, 0);
    return true;
  };
}

/** For each of `count` pixels the two of `length` whose mean it shows; in full size it is the same one twice. */
function pairs(count: number, length: number, isBackwards: boolean): Int32Array {
  const scale = length / count;
  return Int32Array.from({ length: 2 * count }, (_, index) => {
    const at = index >> 1;
    const middle = (isBackwards ? count - 1 - at : at) + 0.5;
    return Math.floor((middle + (index % 2 ? 0.25 : -0.25)) * scale);
  });
}
