export type Pattern = 'circle' | 'figure8' | 'figure8Vertical' | 'linear' | 'horizontalLinear';

/** In the order of their buttons; the ranges, in percent, are set with the pattern. */
export const patterns = [
  { key: 'circle', label: 'training.patternCircle', ranges: { x: 80, y: 80 } },
  { key: 'figure8', label: 'training.patternFigure8', ranges: { x: 90, y: 60 } },
  { key: 'figure8Vertical', label: 'training.patternFigure8Vertical', ranges: { x: 60, y: 90 } },
  { key: 'linear', label: 'training.patternLinear', ranges: { x: 0, y: 90 } },
  { key: 'horizontalLinear', label: 'training.patternHorizontalLinear', ranges: { x: 100, y: 0 } },
] as const satisfies { key: Pattern; label: string; ranges: { x: number; y: number } }[];

/** Where a pattern lies: its middle, and how far it goes from there. */
export interface PatternPlace {
  cx: number;
  cy: number;
  ax: number;
  ay: number;
}

/** Runs with each frame. The phase is an angle: a lap takes two pi of it. */
export function calculatePosition(
  pattern: Pattern,
  phase: number,
  cx: number,
  cy: number,
  ax: number,
  ay: number,
): { x: number; y: number } {
  'worklet';
  switch (pattern) {
    case 'circle':
      return { x: cx + Math.cos(phase) * ax, y: cy + Math.sin(phase) * ay };
    case 'figure8':
      return { x: cx + Math.sin(phase) * ax, y: cy + Math.sin(2 * phase) * ay * 0.5 };
    case 'figure8Vertical':
      return { x: cx + Math.sin(2 * phase) * ax * 0.5, y: cy + Math.sin(phase) * ay };
    case 'linear':
      return { x: cx, y: cy + Math.sin(phase) * ay };
    case 'horizontalLinear':
      return { x: cx + Math.sin(phase) * ax, y: cy };
    default:
      return { x: cx, y: cy };
  }
}

const STEPS = 100;

/** The whole way, as a path to draw. */
export function trajectoryOf(pattern: Pattern, { cx, cy, ax, ay }: PatternPlace): string {
  const points = Array.from({ length: STEPS + 1 }, (_, step) => {
    const { x, y } = calculatePosition(pattern, (step / STEPS) * 2 * Math.PI, cx, cy, ax, ay);
    return `${step === 0 ? 'M' : 'L'} ${x} ${y}`;
  });
  const isClosed = pattern === 'circle' || pattern === 'figure8';
  return points.join(' ') + (isClosed ? ' Z' : '');
}

/** The target stays inside of the room, however large it is. */
export function placeIn(
  { width, height }: { width: number; height: number },
  ranges: { x: number; y: number },
  targetSize: number,
): PatternPlace {
  const least = Math.min(width, height);
  const reach = Math.max(0, Math.min(0.45 * least, least / 2 - targetSize));
  return {
    cx: width / 2,
    cy: height / 2,
    ax: (reach * ranges.x) / 100,
    ay: (reach * ranges.y) / 100,
  };
}
