import { z } from 'zod';
import { logger } from '@/app/shared/logger';
import { keyValueStore } from '@/platform/keyValueStore';

// Belongs to the device, as the display settings do.
const OFFSETS_KEY = '@kestrova:panel_offsets';

/** How far a panel was dragged from where the layout puts it. */
export interface PanelOffset {
  x: number;
  y: number;
}

const storedOffsets = z.record(z.string(), z.unknown()).catch({});
const storedOffset = z.object({ x: z.number(), y: z.number() }).nullable().catch(null);

/** All panels share one record, so a save waits for the one before it. */
let lastSave: Promise<void> = Promise.resolve();

async function readOffsets(): Promise<Record<string, unknown>> {
  try {
    return storedOffsets.parse(JSON.parse((await keyValueStore.getItem(OFFSETS_KEY)) ?? '{}'));
  } catch (error) {
    logger.warn('[panelOffsets] Could not read the stored panel offsets:', error);
    return {};
  }
}

async function writeOffset(panelId: string, { x, y }: PanelOffset): Promise<void> {
  try {
    const offsets = { ...(await readOffsets()), [panelId]: { x: Math.round(x), y: Math.round(y) } };
    await keyValueStore.setItem(OFFSETS_KEY, JSON.stringify(offsets));
  } catch (error) {
    logger.warn('[panelOffsets] Could not save the panel offset:', error);
  }
}

/** Neither fails towards its caller. */
export const panelOffsets = {
  async get(panelId: string): Promise<PanelOffset | null> {
    await lastSave;
    return storedOffset.parse((await readOffsets())[panelId] ?? null);
  },
  set(panelId: string, offset: PanelOffset): Promise<void> {
    lastSave = lastSave.then(() => writeOffset(panelId, offset));
    return lastSave;
  },
};
