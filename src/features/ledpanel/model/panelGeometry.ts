import type { PanelGeometry } from './ledPanelDevice';

/** Of a panel that hasn't told its size. */
export const DEFAULT_GEOMETRY: PanelGeometry = { width: 32, height: 32 };

export const describeGeometry = ({ width, height }: PanelGeometry) => `${width}x${height}`;

/** The square for a target: in the middle of a wide panel, from its upper edge. */
export function targetViewport({ width, height }: PanelGeometry) {
  const side = Math.min(width, height);
  return { side, offsetX: Math.floor((width - side) / 2) };
}
