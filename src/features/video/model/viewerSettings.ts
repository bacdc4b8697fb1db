import { i18n } from '@/i18n';
import { type FrameRange, scrubToFrameInRange } from './frameClock';

/** 1 is real time. */
export const PLAYBACK_SPEEDS: readonly number[] = [1, 1 / 2, 1 / 4, 1 / 8, 1 / 16, 1 / 32, 1 / 64];
export const SLOWEST_SPEED = PLAYBACK_SPEEDS.at(-1)!;
export const OVERLAY_OPACITIES: readonly number[] = [0.5, 0.65, 0.35];

/** The first one for a value that isn't offered. */
const nextOf = (offered: readonly number[], value: number) =>
  offered[(offered.indexOf(value) + 1) % offered.length]!;

export const nextSpeed = (speed: number) => nextOf(PLAYBACK_SPEEDS, speed);
export const nextOverlayOpacity = (opacity: number) => nextOf(OVERLAY_OPACITIES, opacity);
export const overlayOpacityLabel = (opacity: number) => `${Math.round(opacity * 100)}%`;

export function speedLabel(speed: number): string {
  const signs: Record<number, string> = { 1: '1', 0.5: '½', 0.25: '¼' };
  const parts = Math.round(1 / speed);
  const isPart = speed > 0 && Number.isFinite(parts) && Math.abs(1 / parts - speed) < 1e-9;
  return `${signs[speed] ?? (isPart ? `1/${parts}` : speed)}×`;
}

/** The further the finger has moved down since the drag began, the finer it scrubs. */
const scrubTiers = [
  { from: 150, factor: 0.1, label: 'Fine', text: 'videoAnalyzer.scrubFine' },
  { from: 90, factor: 0.25, label: 'Quarter-speed', text: 'videoAnalyzer.scrubQuarter' },
  { from: 40, factor: 0.5, label: 'Half-speed', text: 'videoAnalyzer.scrubHalf' },
] as const;
const tierAt = (offsetY: number) => scrubTiers.find(({ from }) => offsetY >= from);

export const fineScrubFactor = (offsetY: number) => tierAt(offsetY)?.factor ?? 1;
export function fineScrubTierLabel(offsetY: number): string | null {
  const tier = tierAt(offsetY);
  return tier ? i18n.t(tier.text, tier.label) : null;
}

/** `dx` is the whole way since the drag began. */
export const dragToFrame = (
  startShare: number,
  dx: number,
  width: number,
  factor: number,
  range: FrameRange,
) => (width > 0 ? scrubToFrameInRange(startShare + (dx * factor) / width, range) : range.start);

export interface Trim {
  start?: number;
  end?: number;
}

/** An edge that the other one has crossed falls back to the end of the clip. */
export function applyTrimEdge(
  edge: 'start' | 'end',
  frame: number,
  trimStart?: number,
  trimEnd?: number,
): Trim {
  if (edge === 'start') {
    return { start: frame, end: trimEnd !== undefined && trimEnd < frame ? undefined : trimEnd };
  }
  return {
    start: trimStart !== undefined && trimStart > frame ? undefined : trimStart,
    end: frame,
  };
}
