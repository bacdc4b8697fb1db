import type { UseZoomWheel } from './zoomWheel.types';

/** Fingers pinch. */
export const useZoomWheel: UseZoomWheel = () => {};
