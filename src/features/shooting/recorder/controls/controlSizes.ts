/** The four arrangements of the recorder; each draws the same controls in sizes of its own. */
export type RecorderLayout = 'phone' | 'phoneLandscape' | 'tablet' | 'tabletLandscape';

interface ControlSizes {
  /** Sight corrections. */
  correction: { width: number; height: number; glyph: number; label: number; value: number };
  timer: { button: number; text: number; sum: number };
  /** The round button that records a shot, and the one that stops the timer in its place. */
  shotButton: { size: number; ring: number; dot: number; square: number };
  addTarget: number;
  avatar: { size: number; text: number };
}

export const controlSizes: Record<RecorderLayout, ControlSizes> = {
  phone: {
    correction: { width: 28, height: 28, glyph: 14, label: 9, value: 12 },
    timer: { button: 28, text: 20, sum: 10 },
    shotButton: { size: 44, ring: 24, dot: 8, square: 16 },
    addTarget: 28,
    avatar: { size: 28, text: 10 },
  },
  phoneLandscape: {
    correction: { width: 20, height: 20, glyph: 10, label: 9, value: 10 },
    timer: { button: 28, text: 16, sum: 10 },
    shotButton: { size: 48, ring: 28, dot: 10, square: 16 },
    addTarget: 24,
    avatar: { size: 28, text: 10 },
  },
  tablet: {
    correction: { width: 34, height: 30, glyph: 14, label: 12, value: 14 },
    timer: { button: 36, text: 24, sum: 12 },
    shotButton: { size: 48, ring: 28, dot: 10, square: 16 },
    addTarget: 40,
    avatar: { size: 28, text: 11 },
  },
  tabletLandscape: {
    correction: { width: 36, height: 32, glyph: 16, label: 12, value: 14 },
    timer: { button: 32, text: 24, sum: 12 },
    shotButton: { size: 48, ring: 28, dot: 10, square: 16 },
    addTarget: 36,
    avatar: { size: 28, text: 11 },
  },
};
