import { type LineSlopes, levelHeight } from '@/features/events/startlist/model/lineSlopes';

/** The photo with its printed lines level. */
export function levelPhoto(
  photo: ImageBitmap | OffscreenCanvas,
  slopes: LineSlopes,
): OffscreenCanvas {
  const { width, height } = photo;
  const reachOf = (x: number) =>
    [levelHeight(slopes, x, 0), levelHeight(slopes, x, height)] as const;
  const ends = [...reachOf(0), ...reachOf(width)];
  const top = Math.min(...ends);
  const canvas = new OffscreenCanvas(width, Math.ceil(Math.max(...ends) - top));
  const context = canvas.getContext('2d')!;
  for (let x = 0; x < width; x++) {
    const [from, to] = reachOf(x);
    context.drawImage(photo, x, 0, 1, height, x, from - top, 1, to - from);
  }
  return canvas;
}
