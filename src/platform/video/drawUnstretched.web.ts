import type { VideoSample } from 'mediabunny';
import type { Place } from './videoEngine.types';

/** Encoders round sizes. */
const LEAST_DIFFERENCE = 0.05;

/** False for what a phone has filmed after it was turned: such pictures lie across the others. */
export const hasShapeOf = (
  { width, height }: Pick<Place, 'width' | 'height'>,
  { displayWidth, displayHeight }: VideoSample,
) => Math.abs((displayWidth * height) / (displayHeight * width) - 1) < LEAST_DIFFERENCE;

/** Fills the place, between black bars where the picture has another shape. */
export function drawUnstretched(
  context: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D,
  sample: VideoSample,
  place: Place,
): void {
  const { left, top, width, height } = place;
  if (hasShapeOf(place, sample)) {
    sample.draw(context, left, top, width, height);
    return;
  }
  const { displayWidth, displayHeight } = sample;
  const scale = Math.min(width / displayWidth, height / displayHeight);
  const [w, h] = [displayWidth * scale, displayHeight * scale];
  context.fillStyle = '#000000';
  context.fillRect(left, top, width, height);
  sample.draw(context, left + (width - w) / 2, top + (height - h) / 2, w, h);
}
