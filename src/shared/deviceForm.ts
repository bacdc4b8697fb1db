import { windowSize } from '@/platform/windowSize';

/** Density-independent pixels. The window counts, not the hardware: a split screen can be a phone. */
export const TABLET_MIN_SHORTEST_SIDE_DP = 600;

type DeviceForm = 'phone' | 'tablet';

export function isTabletSize(width: number, height: number): boolean {
  return Math.min(width, height) >= TABLET_MIN_SHORTEST_SIDE_DP;
}

export function deviceFormFor(width: number, height: number): DeviceForm {
  return isTabletSize(width, height) ? 'tablet' : 'phone';
}

/** Null while the window has no size. */
export function currentDeviceForm(): DeviceForm | null {
  try {
    const { width, height } = windowSize();
    const isSized = [width, height].every((side) => Number.isFinite(side) && side > 0);
    return isSized ? deviceFormFor(width, height) : null;
  } catch {
    return null;
  }
}
