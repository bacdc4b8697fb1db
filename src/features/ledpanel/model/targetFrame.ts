import type { Shot, Stance } from '@/features/shooting/model/shot';
import { PRONE_HIT_RADIUS } from '@/features/shooting/model/targetGeometry';
import { logger } from '@/shared/logger';
import type { PanelColor, PanelPixel } from './panelFrames';

const TARGET_RING: PanelColor = { r: 0, g: 40, b: 100 };
const SHOT: PanelColor = { r: 255, g: 255, b: 255 };
const BACKGROUND: PanelColor = { r: 0, g: 0, b: 0 };

type Placed = Pick<Shot, 'position_x' | 'position_y'>;

/** Shots beside the drawing light the nearest LED at its edge. */
export function mapShotToGrid(x: number, y: number, side: number): [column: number, row: number] {
  const ledOf = (position: number) =>
    Math.min(side - 1, Math.max(0, Math.round((position * side) / 100)));
  return [ledOf(x), ledOf(y)];
}

/** The target's edge and the ring that a hit lies in, on a dark square; row by row, every LED once. */
function renderTargetBackground(side: number): PanelPixel[] {
  const outer = Math.floor(side / 2) - 1;
  const rings = [outer, Math.round((outer * PRONE_HIT_RADIUS) / 50)].filter((ring) => ring >= 1);
  const center = Math.floor(side / 2) - 0.5;
  return Array.from({ length: side * side }, (_, place) => {
    const [x, y] = [place % side, Math.floor(place / side)];
    const distance = Math.hypot(x - center, y - center);
    const isRing = rings.some((ring) => Math.abs(distance - ring) < 0.7);
    return { x, y, color: isRing ? TARGET_RING : BACKGROUND };
  });
}

function renderShots(frame: PanelPixel[], shots: readonly Placed[], side: number): void {
  for (const { position_x, position_y } of shots) {
    const [column, row] = mapShotToGrid(position_x, position_y, side);
    frame[row * side + column]!.color = SHOT;
  }
}

export function renderTargetToPixels(
  shots: readonly Placed[],
  { resolution: side, stance }: { resolution: number; stance: Stance },
): PanelPixel[] {
  logger.debug('[LedPanelRenderer] Rendering target:', {
    shotCount: shots.length,
    resolution: side,
    stance,
  });
  const frame = renderTargetBackground(side);
  renderShots(frame, shots, side);
  return frame;
}
