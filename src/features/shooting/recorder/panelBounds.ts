import type { PanelOffset } from './panelOffsets';

export interface Size {
  width: number;
  height: number;
}

/** Where the layout puts a panel within its container. */
export interface PanelRect extends PanelOffset, Size {}

interface PanelBounds {
  min: PanelOffset;
  max: PanelOffset;
}

/** A panel always stays this far inside its container. */
const MARGIN = 8;

/** Where a panel is shown that was left there before the container became smaller. */
export function keptWithin({ x, y }: PanelOffset, { min, max }: PanelBounds): PanelOffset {
  'worklet';
  return {
    x: Math.min(max.x, Math.max(min.x, x)),
    y: Math.min(max.y, Math.max(min.y, y)),
  };
}

/** How far a panel may be dragged. One that is larger than its container keeps to the top left. */
export function panelBounds(panel: PanelRect | null, container: Size, window: Size): PanelBounds {
  if (!panel || container.width <= 0) {
    return {
      min: { x: -window.width, y: -window.height },
      max: { x: window.width, y: window.height },
    };
  }
  const min = { x: MARGIN - panel.x, y: MARGIN - panel.y };
  return {
    min,
    max: {
      x: Math.max(min.x, container.width - panel.x - panel.width - MARGIN),
      y: Math.max(min.y, container.height - panel.y - panel.height - MARGIN),
    },
  };
}
