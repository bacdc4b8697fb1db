import type { FilmCanvas } from '@/platform/video/videoEngine.types';
import { denormalize, keptOnPicture, labelAnchor, pointRadius } from '../model/annotationPixels';
import { angleBetween } from '../model/annotationTime';
import { annotationsAtTime } from '../model/exportTimeline';
import type { Annotation } from '../model/videoProject';

/** On wider pictures lines, dots and texts grow with them. */
export const PREVIEW_REFERENCE_WIDTH = 400;
const FONT_SIZE = 16;

/** What a clip shows at `t`, drawn onto a picture that is `width` by `height`. */
export function drawAnnotations(
  canvas: FilmCanvas,
  annotations: readonly Annotation[],
  t: number,
  width: number,
  height: number,
): void {
  const scale = Math.max(1, width / PREVIEW_REFERENCE_WIDTH);
  for (const { annotation, points } of annotationsAtTime(annotations, t)) {
    const { color, strokeWidth, label } = annotation.style;
    const pixels = points.map((point) => denormalize(point, width, height));
    const write = (text: string | undefined) => {
      const anchor = labelAnchor(points, width, height, 8 * scale);
      if (!text || !anchor) return;
      const wanted = { text, size: FONT_SIZE * scale };
      const { x, y, size } = keptOnPicture(anchor, wanted, width, height);
      canvas.text(text, x, y, size, color);
    };
    if (annotation.kind === 'text') write(label);
    else canvas.line(pixels, color, strokeWidth * scale);
    if (annotation.kind === 'polyline') {
      const radius = pointRadius(strokeWidth) * scale;
      for (const { x, y } of pixels) canvas.dot(x, y, radius, color);
    }
    if (annotation.kind === 'angle') {
      const [first, vertex, second] = pixels;
      if (first && vertex && second) {
        write(`${Math.round(angleBetween(first, vertex, second))}°`);
      }
    }
  }
}

interface CompositionItem {
  id: string;
  path: string;
  /** Seconds of the composition. */
  compositionStartTime: number;
  /** Seconds of the clip. */
  startTime: number;
  duration: number;
}

interface VideoComposition {
  duration: number;
  items: CompositionItem[];
}

export const MAIN_ITEM_ID = 'main';
export const COMPARE_ITEM_A = 'a';
export const COMPARE_ITEM_B = 'b';

const compose = (duration: number, clips: [id: string, path: string, startTime: number][]) => ({
  duration,
  items: clips.map(([id, path, startTime]) => ({
    id,
    path,
    compositionStartTime: 0,
    startTime,
    duration,
  })),
});

/** What players of compositions take; the engines here play clips as they are. */
export const buildSingleComposition = (
  path: string,
  duration: number,
  startTime = 0,
): VideoComposition => compose(duration, [[MAIN_ITEM_ID, path, startTime]]);

export const buildCompareComposition = (
  pathA: string,
  pathB: string,
  duration: number,
  startA = 0,
  startB = 0,
): VideoComposition =>
  compose(duration, [
    [COMPARE_ITEM_A, pathA, startA],
    [COMPARE_ITEM_B, pathB, startB],
  ]);
