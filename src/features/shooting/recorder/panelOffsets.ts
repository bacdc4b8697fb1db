import { z } from 'zod';
import { deviceMap } from '@/data/storage/deviceMap';

/** How far a panel was dragged from where the layout puts it. */
export interface PanelOffset {
  x: number;
  y: number;
}

const stored = deviceMap('@kestrova:panel_offsets', z.object({ x: z.number(), y: z.number() }));

export const panelOffsets = {
  get: stored.get,
  set: (panelId: string, { x, y }: PanelOffset): Promise<void> =>
    stored.set(panelId, { x: Math.round(x), y: Math.round(y) }),
};
